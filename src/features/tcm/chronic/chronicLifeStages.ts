export type ChronicLifeStage = {
  /** The last age of the stage. */
  max: number
  title: string
  focus: string
  keyDiseases: readonly string[]
  advice: string
}

/** Sorted by age. */
export const CHRONIC_LIFE_STAGES: readonly ChronicLifeStage[] = [
  {
    max: 30,
    title: '青年期 (30岁以下)',
    focus: '基础预防与姿势管理',
    keyDiseases: ['颈椎病', '慢性咽炎', '干眼症', '慢性疲劳综合征'],
    advice:
      '身体恢复得快，小毛病就容易被放过。久坐和低头最伤颈椎与眼睛，每45分钟起身活动、看看远处，每晚睡够7小时。每年量一次血压；休息后仍然疲劳、超过一个月，就去查血常规、血糖和甲状腺功能。',
  },
  {
    max: 50,
    title: '中坚期 (30-50岁)',
    focus: '代谢监测与风险管控',
    keyDiseases: ['高血压', '高血脂症', '脂肪肝', '腰椎间盘突出症', '痛风'],
    advice:
      '工作忙、活动少，血压、血糖、血脂和尿酸常在没有感觉时升高。建议每年做一次全面体检，包括血糖、血脂、尿酸和腹部超声。腰围男性到了90厘米、女性到了85厘米，就从减重开始。',
  },
  {
    max: 150,
    title: '长青期 (50岁以上)',
    focus: '综合管理与功能维持',
    keyDiseases: ['冠心病', '脑卒中', '骨质疏松症', '阿尔茨海默病', '白内障'],
    advice:
      '血管、骨骼和记忆的变化渐渐多起来，已有的慢病要长期管好，按时服药、按时复查。每年体检时加查心电图、视力和眼底，女性65岁、男性70岁起再查骨密度。每周练两三次力量和平衡，既防跌倒，也保住自己做事的能力。',
  },
]

/** For an unknown age, which is saved as 0: selects the middle stage. */
const DEFAULT_AGE = 34

export function getChronicLifeStage(age: number): ChronicLifeStage {
  const years = age || DEFAULT_AGE
  return CHRONIC_LIFE_STAGES.find(({ max }) => years <= max) ?? CHRONIC_LIFE_STAGES.at(-1)!
}
