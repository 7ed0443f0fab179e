/** Organ care by season, when organs begin to age, and advice by age. */

export const SEASON_ORGAN_FOCUS: readonly { season: string; focus: string; tips: readonly string[] }[] = [
  { season: '春季', focus: '肝胆', tips: ['23:00前入睡，保护肝血', '晨起拉伸，舒展筋脉', '少怒少郁，保持情绪流动'] },
  { season: '夏季', focus: '心与小肠', tips: ['午间小憩15-30分钟', '补水并控制高糖冷饮', '晚间放松，减轻心火'] },
  { season: '秋季', focus: '肺与大肠', tips: ['注意润燥，多温水', '晨起呼吸训练', '饮食少辛燥，护肺阴'] },
  { season: '冬季', focus: '肾与膀胱', tips: ['保暖腰背与足部', '减少过度透支', '晚间规律作息，固肾气'] },
]

export const ORGAN_AGEING_HINTS: readonly { organ: string; ageHint: string; note: string }[] = [
  {
    organ: '大脑',
    ageHint: '35岁开始衰退',
    note: '注意力和反应速度会慢慢下降，常学新东西、每晚睡足七小时，有助于延缓。',
  },
  {
    organ: '皮肤',
    ageHint: '20多岁开始衰老',
    note: '胶原蛋白逐年流失，皮肤变薄变干；每天防晒、按时入睡，有助于留住弹性。',
  },
  {
    organ: '骨骼',
    ageHint: '35岁左右开始衰老',
    note: '骨量缓慢流失；坚持力量训练，吃够钙和维生素D，有助于减少老来骨折的风险。',
  },
  {
    organ: '心脏',
    ageHint: '40多岁后变得疾病高发',
    note: '血管渐渐变硬，心血管风险随之上升；管好血压和血脂，坚持耐力运动。',
  },
  {
    organ: '肺部',
    ageHint: '40岁后加速衰老',
    note: '肺活量逐年减少，爬楼更容易喘；快走、游泳和腹式呼吸能让呼吸更有力。',
  },
  {
    organ: '肌肉',
    ageHint: '30岁后开始流失',
    note: '不锻炼的人每十年约流失3%到8%的肌肉；每周做两次抗阻训练，每餐吃些蛋白质。',
  },
  { organ: '肝脏', ageHint: '45岁后开始变老', note: '代谢和修复都会变慢，少熬夜、不喝酒或少喝酒，肝脏才有余力恢复。' },
  {
    organ: '肾脏',
    ageHint: '30岁后开始慢慢衰老',
    note: '肾脏过滤血液的能力缓慢下降；控制好血压，喝够水，作息规律，能减轻它的负担。',
  },
]

const STAGE_GUIDANCE: readonly { below: number; lines: readonly [string, string] }[] = [
  {
    below: 30,
    lines: [
      '现在重在打好底子：睡够觉，练出心肺耐力，三餐定时养好肠胃。',
      '别长期熬夜，平日欠下的睡眠，周末补觉也补不全。',
    ],
  },
  {
    below: 45,
    lines: [
      '现在重在稳住代谢：照顾好肝、肾、肌肉和脊柱，久坐每小时起来活动几分钟。',
      '每周做两次抗阻训练，每年查一次血压、血脂和血糖。',
    ],
  },
  {
    below: 60,
    lines: [
      '现在先护好心肺和骨骼：每天吃盐不超过5克，少喝含糖饮料，少吃甜点。',
      '每周累计150分钟中等强度的有氧运动，再加两次力量训练。',
    ],
  },
  {
    below: Number.POSITIVE_INFINITY,
    lines: [
      '现在重在保持功能和恢复力：防跌倒，防肌肉流失，长期睡不好就去看医生。',
      '常和家人朋友来往，每天出门走走，自己能做的事坚持自己做。',
    ],
  },
]

export const getStageGuidance = (age: number) => STAGE_GUIDANCE.find(({ below }) => age < below)!.lines
