import type { ConstitutionId } from './constitutions'
import { CONSTITUTION_TYPES } from './constitutionTypes'

/** The constitution questionnaire: five signs of each type. Users answer how often each applies. */
export type ConstitutionQuestion = { id: string; typeId: ConstitutionId; text: string }

const SIGNS: Readonly<Record<ConstitutionId, readonly string[]>> = {
  pinghe: [
    '精力充沛，不易疲劳',
    '三餐作息规律，消化良好',
    '很少生病，冷热都能适应',
    '情绪平稳，不大起大落',
    '舌色脉象正常，没有不适',
  ],
  qixu: ['容易疲乏，懒得说话', '稍一活动就出汗/气喘', '反复感冒，抵抗力差', '胃口不好，大便稀软', '舌淡苔白，四肢发软'],
  yangxu: [
    '畏寒怕冷，手脚冰凉',
    '爱喝热的，吃凉就拉肚子',
    '没精打采，总想睡觉',
    '大便稀溏，小便清长',
    '舌头胖而色淡，脉沉而慢',
  ],
  yinxu: [
    '口干咽燥，喝水也不解渴',
    '潮热/盗汗，手脚心发烫',
    '大便干结，小便又少又黄',
    '失眠多梦，头晕/耳鸣',
    '舌红苔少，脉细而快',
  ],
  tanshi: [
    '身子发沉，肚子松软肥满',
    '嘴里黏腻，舌苔又厚又腻',
    '大便粘马桶，皮肤爱出油',
    '痰多，胸口发闷/腹部发胀',
    '吃了甜食/油腻，更不舒服',
  ],
  shire: [
    '脸油长痘，口苦/口臭',
    '大便黏臭，小便黄而灼热',
    '阴部常感潮湿，不清爽',
    '身重犯困，又烦又热',
    '舌红苔黄腻，脉滑而快',
  ],
  xueyu: [
    '面色晦暗，唇甲发紫',
    '固定部位刺痛，夜里加重',
    '容易瘀青，舌下青筋粗胀',
    '痛经，经血色暗有血块',
    '舌质紫暗，脉来不流畅',
  ],
  qiyu: [
    '情绪低落，容易伤感',
    '胸胁胀闷，常嗳气/叹气',
    '入睡难，易醒/多梦',
    '喉中像有异物，咽不下吐不出',
    '舌色淡红，脉绷如琴弦',
  ],
  tebing: [
    '对花粉/食物/尘螨过敏',
    '起风团，鼻炎/哮喘反复',
    '换季/碰到过敏原就难受',
    '皮肤发痒，遇风打喷嚏',
    '有先天/遗传性的身体异常',
  ],
}

export const CONSTITUTION_QUESTIONS: readonly ConstitutionQuestion[] = CONSTITUTION_TYPES.flatMap(({ id: typeId }) =>
  SIGNS[typeId].map((text, index) => ({ id: `${typeId}-${index + 1}`, typeId, text })),
)
