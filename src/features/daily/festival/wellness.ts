/** What to do (`yi`) and avoid (`ji`) on a day, health facts and care tips: three of each. */
export type Wellness = {
  yi: readonly string[]
  ji: readonly string[]
  wellnessFacts: readonly string[]
  dailyCare: readonly string[]
}

const FESTIVAL_WELLNESS: Readonly<Record<string, Wellness>> = {
  春节: {
    yi: ['宜与家人慢慢吃饭', '宜饭后散步半小时', '宜给自己留一段独处'],
    ji: ['忌连日熬夜打牌', '忌空腹饮酒', '忌剩菜反复加热'],
    wellnessFacts: [
      '一顿大餐后，清淡两餐比饿一天更合适。',
      '糖果和饮料里的糖，加起来常常超过一天的量。',
      '坐着聊一下午，小腿容易发胀，起来走几步就松快。',
    ],
    dailyCare: ['早餐喝一碗小米粥。', '午后喝一杯山楂陈皮水。', '睡前开窗十分钟，散掉一屋油烟。'],
  },
  端午节: {
    yi: ['宜挂艾草、通风祛湿', '宜清淡早餐', '宜清晨或傍晚活动'],
    ji: ['忌粽子当三餐', '忌饮雄黄酒', '忌烈日下久站'],
    wellnessFacts: [
      '糯米消化慢，老人和孩子一次半个就够。',
      '艾草的气味能驱赶一部分蚊虫，不能代替纱窗。',
      '出汗多时，少量多次喝水最舒服。',
    ],
    dailyCare: ['粽子配一碗青菜汤。', '中午小睡二十分钟。', '晚上用温水洗澡，擦干再吹风。'],
  },
  中秋节: {
    yi: ['宜赏月时披一件外套', '宜月饼分着吃', '宜给远方的人打电话'],
    ji: ['忌月饼代替正餐', '忌蟹与冷饮同食', '忌深夜仍在吃甜'],
    wellnessFacts: [
      '一个普通月饼的热量接近两碗米饭。',
      '秋天早晚温差大，咽喉最先觉得干。',
      '月光下散步，比躺着刷手机更容易入睡。',
    ],
    dailyCare: ['吃月饼前先喝几口热茶。', '晚饭少一半主食。', '睡前半小时调暗灯光。'],
  },
  重阳节: {
    yi: ['宜登高慢行', '宜陪长辈说话', '宜饮一杯菊花茶'],
    ji: ['忌清晨空腹爬山', '忌下山走得太快', '忌出汗后迎风久坐'],
    wellnessFacts: [
      '下山时膝盖承受的力比上山更大，手杖能分担。',
      '重阳糕多用糯米，吃两块就歇一歇。',
      '常有人说话的老人，精神往往更好。',
    ],
    dailyCare: ['出门前活动脚踝一分钟。', '回家后热敷膝盖十分钟。', '晚上早些休息。'],
  },
}

const GENERAL: Wellness = {
  yi: ['宜按时吃饭', '宜见想见的人', '宜早些休息'],
  ji: ['忌通宵不眠', '忌暴饮暴食', '忌勉强应酬'],
  wellnessFacts: [
    '节日里最容易乱的是睡眠，先守住起床的时间。',
    '吃饭慢一点，饱的感觉才来得及。',
    '热闹之后需要安静，这很正常。',
  ],
  dailyCare: ['起床喝一杯温水。', '饭后走动十分钟。', '睡前做三次慢呼吸。'],
}

export const getFestivalWellness = (name: string) => FESTIVAL_WELLNESS[name] ?? GENERAL

const SPRING_TO_AUTUMN: readonly { terms: string; wellness: Wellness }[] = [
  {
    terms: '立春 雨水 惊蛰 春分 清明 谷雨',
    wellness: {
      yi: ['宜早起舒展', '宜多吃时令青菜', '宜到户外走走'],
      ji: ['忌过早脱去厚衣', '忌郁怒憋在心里', '忌贪酸贪辣'],
      wellnessFacts: [
        '中医说春气通于肝，心情舒展，胃口也会好。',
        '春天早晚温差大，上衣可以先减，裤子晚些再换。',
        '春困多半是睡眠在换季，午间小睡就能缓解。',
      ],
      dailyCare: ['早晨向两侧伸展手臂十次。', '午后喝一杯茉莉或玫瑰花茶。', '晚上十一点前躺下。'],
    },
  },
  {
    terms: '立夏 小满 芒种 夏至 小暑 大暑',
    wellness: {
      yi: ['宜午间小憩', '宜清淡补水', '宜静心慢语'],
      ji: ['忌贪凉饮冷', '忌烈日下运动', '忌汗后直吹空调'],
      wellnessFacts: [
        '夏天夜短，缺的觉午后补一刻钟，心也跟着静。',
        '口渴时身体已经缺水，提前喝更好。',
        '一杯冰饮带来的凉快，往往只有十分钟。',
      ],
      dailyCare: ['上午喝完一大杯温水。', '中午闭目十五分钟。', '傍晚慢走，微微出汗就停。'],
    },
  },
  {
    terms: '立秋 处暑 白露 秋分 寒露 霜降',
    wellness: {
      yi: ['宜早卧早起', '宜吃梨藕百合', '宜收拾旧物'],
      ji: ['忌辛辣烧烤', '忌悲秋独处太久', '忌赤脚受凉'],
      wellnessFacts: [
        '秋燥先伤肺，咽喉和皮肤最先觉得干。',
        '喝水之外，粥和汤也能润燥。',
        '秋天日照变短，白天多见光，夜里更好睡。',
      ],
      dailyCare: ['早晨喝一杯温蜂蜜水，血糖高的人换成白水。', '午后晒太阳十五分钟。', '睡前泡脚，再穿上袜子。'],
    },
  },
]

const WINTER: Wellness = {
  yi: ['宜早睡晚起', '宜温热饮食', '宜晒背取暖'],
  ji: ['忌大汗淋漓', '忌熬夜耗神', '忌生冷寒凉'],
  wellnessFacts: [
    '古人把冬天叫作闭藏，睡得足就是在收藏。',
    '头和脖子散热快，一顶帽子很有用。',
    '暖气房里空气干，放一盆水比多喝饮料有效。',
  ],
  dailyCare: ['早餐吃热的。', '中午到太阳底下站十五分钟。', '睡前温水泡脚，水温先用手试。'],
}

/** The lists for the season of a solar term; all terms that `SPRING_TO_AUTUMN` lacks belong to winter. */
export const getTermWellness = (name: string) =>
  SPRING_TO_AUTUMN.find(({ terms }) => terms.split(' ').includes(name))?.wellness ?? WINTER
