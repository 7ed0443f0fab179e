/** The words by which a text tells that somebody may be in danger. Better one line too many than one too few. */
const DANGERS = [
  // Despair.
  '不想再?活(?![动跃得])|活不下去|活着.{0,4}(?:没|累|难|干什么|干嘛)|活够了|不想再?醒来',
  '自[杀殺残殘尽伤]|轻生|寻死|想死(?![你他她它我])|去死(?!皮)|死了算了|不如死|一死了之|割腕|上吊|跳楼(?![价机])|遗书',
  '(?:结束|了结|了断)(?:我|自己|这条|生命)|(?:伤害|弄伤|割伤|划伤)我?自己|从(?:这个)?世界上?消失',
  // Violence.
  '想杀[了人死他她]|杀了[他她]|(?:要|想)杀我|伤害别人|家暴|家庭暴力|性侵|强奸',
  // Heart and breath.
  '胸.{0,4}[痛疼闷]|胸口.{0,4}[压堵紧]|心[口脏].{0,3}[痛疼停]|心绞痛|心梗|心肌梗|没有?心跳',
  '喘不[上过来]|[透喘]不过气|上不来气|呼吸困难|呼吸不[上了过]|没有?呼吸|窒息|噎住|卡住喉咙',
  // A stroke, and who has lost consciousness.
  '中风|脑梗|脑出血|脑溢血|[嘴口][角眼]?歪|说不清话|说话.{0,2}(?:不清|含糊)|口齿不清|(?:半边|半身|一侧|一边).{0,4}(?:麻|没力|无力|动不了)',
  '昏迷|[昏晕](?:倒|过去)|不省人事|叫不醒|(?:^|[^皮角睛])抽搐',
  // Blood, poison and the rest.
  '大出血|血.{0,2}不住|流血不止|[吐呕咯咳]血|中毒|误[服食吞]|服药过量|触电|溺水|剧烈.{0,3}[痛疼]',
]
const DANGER = new RegExp(DANGERS.join('|'))

/** Whether a text tells of a danger to somebody's life, so that `HelpInDanger` belongs beside it. */
export const namesDanger = (text: string) => DANGER.test(text.replace(/\s/g, ''))
