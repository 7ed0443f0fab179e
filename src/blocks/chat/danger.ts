/** The words by which a text tells that somebody may be in danger. Better one line too many than one too few. */
const HARM = [
  // Despair.
  '不想再?活(?![动跃得])|不想(?:再|继续)?(?:活着|存在)|活不下去|活下去的|活着.{0,6}(?:没|累|难|意义|意思|干什么|干嘛)|活够了',
  '不想再?醒[来过]|再也不.{0,2}醒|[撑熬]不下去|想消失|消失.{0,2}就好|[想要].{0,4}离开(?:这个?世界|人[世间])|不想[再在活待留]{1,3}这个?世[上界]',
  '自[杀殺](?!式)|自[残殘尽伤]|轻生|寻死|想死(?![你他她它我])|去死(?!皮)|死了.{0,5}(?:算了|解脱|就好|轻松|更好)|不如死|一死了之|一了百了|遗书',
  '割腕|(?<![切分收])割手(?!机)|上吊|跳楼(?![价机])|跳下去|想烧炭(?!烤)|安眠药.{0,4}死|弄死(?:我|自己)',
  '(?:结束|了结|了断)(?:我|自己|这条|生命|这一切)|(?:伤害|弄伤|割伤|划伤)我?自己|[刀想又].{0,2}伤了?自己|(?<![计规策谋筹企])划(?:自己|手[腕臂]|胳膊)',
  // Violence.
  '想杀[了人死他她]|杀了[他她]|[要想]杀我|打死[他她我]|[公婆爸妈友他她].{0,3}打我(?!的?[电手])|伤害别人|家暴|家庭暴力|掐.{0,3}脖子',
  '性侵|强[奸暴]|猥亵|侵犯了?我(?!的)|被.{0,2}侵犯了(?=$|[，。！？我])|有人.{0,3}(?:跟踪|闯|砸门|威胁)',
]
const EMERGENCIES = [
  // Who says less than that. It may also be said of a business, about which chance may well be asked.
  '[撑熬扛]不住了|不想再[撑熬]|活得.{0,3}累|想解脱|(?:我|自己).{0,2}是.{0,2}多余|没有?我.{0,4}[会就]更好',
  // Heart and breath.
  '胸.{0,4}[痛疼闷]|胸口.{0,4}[压堵紧]|心口.{0,3}[痛疼]|心脏.{0,6}[痛疼停]|心绞痛|心梗|心肌梗|心跳停|没有?心跳',
  '喘不[上过来]|[透喘]不过气|上不来气|呼吸(?:困难|急促|不[上了过])|没有?呼吸|窒息|噎住|卡住喉咙|休克',
  // A stroke, and who has lost consciousness.
  '中风|脑梗|脑出血|脑溢血|嘴歪|[嘴口][角眼]歪|说不清话|说话.{0,2}(?:不清|含糊)|口齿不清|突然.{0,3}看不[见清]',
  '(?:半边|半身|一侧).{0,4}(?:麻|没力|无力|动不了)|昏迷|[昏晕](?:倒|过去)|不省人事|叫不醒|(?:失去|没有?)意识|意识(?:不清|模糊)',
  '(?:^|[^皮角睛])抽搐|(?:头|腹|肚子|胃).{0,3}[痛疼].{0,2}受不了|剧烈?.{0,3}[痛疼]',
  // Blood and poison.
  '大出血|止不住血|血止不住|(?:流血|血流)不止|[吐呕咯咳]血|中毒|农药|误[服食吞]|吞了.{0,4}药|[吃喝服]了.{0,2}(?:整|好几|很多|一大?把).{0,6}药|服药过量|头孢.{0,4}酒|触电|溺水',
]
const HARM_PATTERN = new RegExp(HARM.join('|'))
const DANGER_PATTERN = new RegExp([...HARM, ...EMERGENCIES].join('|'))

const speaksOf = (pattern: RegExp) => (text: string) => pattern.test(text.replace(/\s/g, ''))

/** Whether a text tells of a danger to somebody's life, so that `HelpInDanger` belongs beside it. */
export const namesDanger = speaksOf(DANGER_PATTERN)

/** Whether it is about taking a life or about violence: nothing drawn by chance may answer that. */
export const namesHarm = speaksOf(HARM_PATTERN)
