/** The effects of emotions on the body, and health plans for each stage of life. */

import { type Gradient, hueGradient } from '@/utils/hues'
import { clamp } from '@/utils/numbers'

export type ImpactedOrgan = {
  organ: string
  summary: string
  signals: readonly string[]
  care: readonly string[]
}

export type EmotionBodyImpact = {
  id: string
  mood: string
  /** A cause and its effect, separated by " → ". */
  tcmTheory: string
  modernMedicine: string
  signals: string
  gradient: Gradient
  /** The name of an icon in `MoodBodyScreen`. */
  icon: string
  impactedOrgans: readonly [ImpactedOrgan, ImpactedOrgan]
}

/** The first ones are also shown where there is room for only a few. */
export const EMOTION_BODY_IMPACTS: readonly EmotionBodyImpact[] = [
  {
    id: 'anger_irritability',
    mood: '愤怒、烦躁',
    tcmTheory: '怒伤肝 → 肝气郁结',
    modernMedicine: '血压升高、紧张性头痛、心跳过快、胃酸反流',
    signals: '面红耳热、太阳穴发胀、牙关收紧、两胁发紧',
    gradient: hueGradient('orange', 'red'),
    icon: 'Flame',
    impactedOrgans: [
      {
        organ: '肝胆',
        summary: '中医说肝主疏泄，火气压着不散，两胁和口中最先有感觉。',
        signals: ['两胁发胀', '口苦口干', '眼睛干涩', '爱发脾气'],
        care: [
          '开口之前，先慢慢呼气十次',
          '手掌从腋下轻推到腰，左右各三十下',
          '晚饭不喝酒，今晚十一点前躺下',
          '右肋下疼痛不退或眼白发黄，马上就医',
        ],
      },
      {
        organ: '血管与头部',
        summary: '发怒时血管收紧，血压一时升高，头上容易发胀发热。',
        signals: ['太阳穴跳痛', '脸上发热', '后颈发硬'],
        care: [
          '坐下来，等心跳平稳了再说话',
          '静坐五分钟后量血压，多次到140/90就去看医生',
          '突然剧烈头痛、手脚无力或说话不清，立即拨打120',
        ],
      },
    ],
  },
  {
    id: 'sadness_depression',
    mood: '悲伤、抑郁',
    tcmTheory: '忧伤肺 → 肺气耗损',
    modernMedicine: '情绪低落、睡眠障碍、食欲减退、抵抗力下降',
    signals: '胸口发闷、气短、常常叹气、提不起劲',
    gradient: hueGradient('sky', 'indigo'),
    icon: 'Cloud',
    impactedOrgans: [
      {
        organ: '肺',
        summary: '中医说肺主气，悲伤久了，呼吸会变浅，说话也没力气。',
        signals: ['呼吸变浅', '胸口发闷', '声音低弱', '常叹气'],
        care: [
          '挺直背，吸气四拍、呼气六拍，做五分钟',
          '白天到户外慢走一刻钟',
          '胸口疼就去看医生，疼或气短不缓解立即拨打120',
        ],
      },
      {
        organ: '免疫系统',
        summary: '长期低落会扰乱睡眠和压力激素，抵抗力也跟着走低。',
        signals: ['反复感冒', '睡醒仍累', '没有食欲'],
        care: [
          '今晚按平时的钟点上床，不补看手机',
          '约一位信得过的人说说话',
          '低落满两周就去看医生，有轻生念头马上告诉身边的人并求助',
        ],
      },
    ],
  },
  {
    id: 'anxiety_fear',
    mood: '焦虑、恐惧',
    tcmTheory: '恐伤肾 → 肾气不固',
    modernMedicine: '焦虑症状、心悸、失眠、尿频',
    signals: '心慌、手心出汗、腿脚发软、总想上厕所',
    gradient: hueGradient('slate', 'slate'),
    icon: 'Snowflake',
    impactedOrgans: [
      {
        organ: '肾与内分泌',
        summary: '中医说恐则气下，惊怕久了，腰腿和小便常常先有反应。',
        signals: ['腰膝发软', '夜尿增多', '手脚发凉', '容易疲乏'],
        care: ['午后不再喝咖啡和浓茶', '双手搓热，捂住后腰三分钟', '口渴、尿多又消瘦，去医院查血糖'],
      },
      {
        organ: '耳与神经系统',
        summary: '神经一直绷着，对声音格外敏感，夜里也难放松。',
        signals: ['耳鸣', '一惊就醒', '双手发抖'],
        care: ['说出眼前五样东西的名字，回到当下', '睡前一小时调暗灯光', '突然听不清，当天去看耳鼻喉科'],
      },
    ],
  },
  {
    id: 'overthinking',
    mood: '思虑过度',
    tcmTheory: '思伤脾 → 脾胃虚弱',
    modernMedicine: '功能性消化不良、肠易激综合征、紧张性头痛、入睡困难',
    signals: '没胃口、饭后腹胀、头脑发沉、躺下还在想事',
    gradient: hueGradient('amber', 'yellow'),
    icon: 'Brain',
    impactedOrgans: [
      {
        organ: '脾胃',
        summary: '中医说思则气结，想得太多，胃口和消化就慢下来。',
        signals: ['没胃口', '饭后腹胀', '常打嗝', '身体发沉'],
        care: ['吃饭时收起手机，每口多嚼几下', '饭后慢走十分钟', '胃痛反复、黑便或消瘦，去看消化科'],
      },
      {
        organ: '肠道',
        summary: '大脑和肠道彼此相通，心事放不下时，肠道也会忽快忽慢。',
        signals: ['大便时干时稀', '肚子咕咕响', '腹部隐痛'],
        care: ['把担心的事写下来，圈出今天能做的一件', '手掌搓热，顺时针揉腹三分钟', '便血或腹痛不止，马上就医'],
      },
    ],
  },
  {
    id: 'overjoy_excited',
    mood: '过度喜悦/兴奋',
    tcmTheory: '喜伤心 → 心气涣散',
    modernMedicine: '心跳过快、血压波动、睡眠不足、注意力分散',
    signals: '心跳加快、话停不下来、脸颊发热、毫无睡意',
    gradient: hueGradient('pink', 'rose'),
    icon: 'Zap',
    impactedOrgans: [
      {
        organ: '心',
        summary: '中医说喜则气缓，兴奋过了头，心神松散，不易收回。',
        signals: ['心跳加快', '胸口发热', '梦多', '容易走神'],
        care: [
          '坐下来，手放胸口，数二十次呼气',
          '今晚不喝酒，也不喝浓茶和咖啡',
          '胸痛、心慌不退或眼前发黑，立即拨打120',
        ],
      },
      {
        organ: '神经系统',
        summary: '亢奋久了，神经来不及休息，疲惫会一下子涌上来。',
        signals: ['毫无睡意', '坐立不安', '兴奋后乏力'],
        care: ['今晚早半小时关灯', '挑一件慢的事做，浇花、叠衣或写字都行', '连着几天几乎不睡仍很亢奋，去看医生'],
      },
    ],
  },
  {
    id: 'guilt_shame',
    mood: '愧疚、羞耻',
    tcmTheory: '情志内耗 → 气血瘀滞',
    modernMedicine: '慢性压力、皮肤瘙痒、口腔溃疡、睡眠变浅',
    signals: '脸红发烫、不敢抬头、吃不下饭、反复回想',
    gradient: hueGradient('violet', 'purple'),
    icon: 'Fog',
    impactedOrgans: [
      {
        organ: '皮肤',
        summary: '羞愧时脸上最藏不住，压力久了，发痒和痘痘也容易加重。',
        signals: ['脸红发烫', '皮肤发痒', '冒痘'],
        care: ['温水洗脸，只涂一层保湿霜', '想抓的时候，用凉毛巾敷五分钟', '红疹扩散或两周不退，去看皮肤科'],
      },
      {
        organ: '口腔与黏膜',
        summary: '自责的日子常常睡少吃乱，口腔黏膜容易破，也好得慢。',
        signals: ['口腔溃疡', '嘴唇干裂', '喉咙发干'],
        care: ['温水分几次慢慢喝，今天不吃辣', '把会对好友说的那句话，说给自己听', '溃疡两周不愈，去看口腔科'],
      },
    ],
  },
  {
    id: 'suppressed_grievance',
    mood: '压抑、委屈',
    tcmTheory: '肝气郁结 → 气血不畅',
    modernMedicine: '咽部异物感、肌筋膜疼痛、紧张性头痛、情绪低落',
    signals: '喉咙发堵、肩颈僵硬、胸口发紧、想哭哭不出',
    gradient: hueGradient('emerald', 'cyan'),
    icon: 'Leaf',
    impactedOrgans: [
      {
        organ: '咽喉',
        summary: '话咽下去多了，喉咙会发紧，像有东西吞不下也吐不出。',
        signals: ['喉咙发堵', '声音发紧', '总想清嗓子'],
        care: [
          '把没说出口的话写下来，读给自己听',
          '哼一首熟悉的歌，让喉咙松开',
          '吞咽困难或声音哑满两周，去看耳鼻喉科',
        ],
      },
      {
        organ: '肩颈与肌筋膜',
        summary: '委屈时肩膀会不自觉地耸起，肌肉绷久了就酸痛。',
        signals: ['肩膀僵硬', '脖子转不动', '背部酸痛'],
        care: [
          '双肩耸到最高，停五秒再放下，做五次',
          '温毛巾敷肩颈十分钟',
          '手臂常常发麻，去看骨科；突然没有力气，立即拨打120',
        ],
      },
    ],
  },
]

export const EMOTION_BODY_TIPS: readonly string[] = [
  '当你出现某种情绪后，留意身体是否立刻或在一两天内出现对应不适。',
  '若某个身体问题反复发作且检查不出明确原因，可能与长期情绪积压相关。',
  '当身体发出信号时，回溯最近一周的情绪触发点，寻找可替代的应对方式。',
]

export type AgeStageAction = { id: string; title: string; desc: string }

/** `minAge` and `maxAge` are inclusive. */
export type AgeStageHealthPlan = {
  minAge: number
  maxAge: number
  title: string
  focus: string
  coreGoal: string
  actions: readonly AgeStageAction[]
}

/** Sorted by age. */
export const AGE_STAGE_HEALTH_PLANS: readonly AgeStageHealthPlan[] = [
  {
    minAge: 20,
    maxAge: 29,
    title: '20+ 筑基期',
    focus: '守护皮肤和身体底子，留意晒伤、熬夜和高糖',
    coreGoal: '趁身体恢复得快，把防晒、睡眠和运动养成习惯。',
    actions: [
      { id: '20_skin_1', title: '全波段防晒', desc: '出门前涂足SPF30以上、防UVA的防晒霜，在户外每2小时补一次' },
      { id: '20_skin_2', title: '拒绝熬夜', desc: '每晚11点前放下手机躺好，睡足7到8小时' },
      { id: '20_diet_1', title: '抗糖化饮食', desc: '每天添加糖不超过25克，甜饮料换成白水或淡茶' },
      { id: '20_diet_2', title: '基础营养补充', desc: '每天一杯奶、一个鸡蛋、一斤蔬菜，蔬菜有一半是深色的' },
      { id: '20_ex_1', title: '有氧燃脂', desc: '每周5天，每次快走、慢跑或骑车30分钟，以还能说话为度' },
    ],
  },
  {
    minAge: 30,
    maxAge: 34,
    title: '30+ 稳固期',
    focus: '守护肌肉和肾脏，留意代谢变慢、腰围变粗',
    coreGoal: '留住肌肉，稳住代谢，让体力跟得上每天的生活。',
    actions: [
      { id: '30_muscle_1', title: '抗阻训练', desc: '每周2到3次，深蹲、俯卧撑、平板划船各3组，每组10下' },
      { id: '30_diet_1', title: '优质蛋白', desc: '每餐一掌心大的鱼、蛋、豆腐或瘦肉，有肾病的先问医生' },
      { id: '30_kidney_1', title: '足量饮水', desc: '每天7到8杯水，约1600毫升，有心肾疾病的按医生说的量' },
      { id: '30_kidney_2', title: '低盐饮食', desc: '每天盐不超过5克，酱油和咸菜也算在内' },
      { id: '30_life_1', title: '拒绝久坐', desc: '每坐45分钟起身走3分钟，顺便转转肩、伸伸腰' },
    ],
  },
  {
    minAge: 35,
    maxAge: 39,
    title: '35+ 养护期',
    focus: '守护大脑和骨骼，留意记忆变慢、骨量流失',
    coreGoal: '常动脑，常晒太阳，常做承重运动，为大脑和骨骼存下本钱。',
    actions: [
      { id: '35_brain_1', title: '新技能学习', desc: '每天用20分钟学一样新东西，乐器、外语或手艺都行' },
      { id: '35_brain_2', title: '深度阅读', desc: '每天读书30分钟，合上书后用三句话说出内容' },
      { id: '35_bone_1', title: '补钙维D', desc: '每天一杯奶、一块豆腐，晒太阳15分钟，要吃补充剂先问医生' },
      { id: '35_ex_1', title: '跳跃运动', desc: '每周3次，每次原地小跳50下，膝盖不适就改成快走' },
      { id: '35_diet_1', title: '补脑饮食', desc: '每周吃两次鱼，每天一小把原味坚果，约10克' },
    ],
  },
  {
    minAge: 40,
    maxAge: 44,
    title: '40+ 强心期',
    focus: '守护心脏和肺，留意血压、血脂和血糖',
    coreGoal: '稳住血压、血脂和血糖，给心肺留出余力。',
    actions: [
      {
        id: '40_heart_1',
        title: '护心有氧',
        desc: '每周5天，每次快走或游泳30分钟，胸闷胸痛就停下并就医，不缓解拨打120',
      },
      { id: '40_diet_1', title: '三低饮食', desc: '每天盐5克、油25克、添加糖25克以内，下锅前先量一量' },
      { id: '40_lung_1', title: '腹式呼吸', desc: '每天早晚各5分钟，吸气时鼓起肚子，呼气比吸气长一倍' },
      { id: '40_life_1', title: '情绪冥想', desc: '每天静坐10分钟，只数呼吸，走神了就从一数起' },
      { id: '40_diet_2', title: '护心豆饮', desc: '每天一杯无糖豆浆，约250毫升，代替一杯甜饮料' },
    ],
  },
  {
    minAge: 45,
    maxAge: 120,
    title: '45+ 综合保养期',
    focus: '守护肝、心和肺，留意代谢变慢、血液循环变弱',
    coreGoal: '吃得清淡，动得温和，每年体检，让身体稳稳当当。',
    actions: [
      { id: '45_liver_1', title: '严格戒酒', desc: '每天滴酒不沾，聚会以茶代酒，长年喝酒的先问医生怎么停' },
      { id: '45_diet_1', title: '护肝饮食', desc: '每天一斤蔬菜，油炸食品一周不超过一次，不乱吃保健品' },
      { id: '45_ex_1', title: '温和抗阻', desc: '每周2次，弹力带划船和靠墙俯卧撑各2组，每组10下' },
      { id: '45_ex_2', title: '每日慢走', desc: '每天饭后慢走20到30分钟，走到微微发热就好' },
      { id: '45_diet_2', title: '高纤饮食', desc: '每天主食有三分之一是粗粮，再加一小把豆子，配足水' },
    ],
  },
]

/** The plan for an age; the first one for users under 20, the last and gentlest one if the age is unknown (0). */
export function getAgeStagePlan(age: number | undefined): AgeStageHealthPlan {
  const [first, last] = [AGE_STAGE_HEALTH_PLANS[0]!, AGE_STAGE_HEALTH_PLANS.at(-1)!]
  if (!age) return last
  const years = clamp(Math.floor(age), first.minAge, last.maxAge)
  return AGE_STAGE_HEALTH_PLANS.find(({ minAge, maxAge }) => years >= minAge && years <= maxAge)!
}
