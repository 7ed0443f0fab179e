import { type Gradient, hueGradient } from '@/utils/hues'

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
