import { CONSTITUTION_NAMES, type ConstitutionId } from './constitutions'

export type ConstitutionType = {
  id: ConstitutionId
  name: string
  desc: string
  symptoms: string
  /** Two rhyming halves on diet, rest and exercise. */
  regimen: string
}

/** In the order in which every picker shows them. */
export const CONSTITUTION_TYPES: readonly ConstitutionType[] = [
  {
    id: 'pinghe',
    name: CONSTITUTION_NAMES.pinghe,
    desc: '阴阳调和，气血充足，没有明显偏颇',
    symptoms: '精力充沛，面色红润，睡得稳、吃得香，很少生病，适应力强，舌淡红、苔薄白，脉和缓有力',
    regimen: '食不过饱睡要早，天天走走精神好',
  },
  {
    id: 'qixu',
    name: CONSTITUTION_NAMES.qixu,
    desc: '元气不足，容易疲劳，说话没什么力气',
    symptoms: '容易疲乏，气短懒言，稍一活动就出汗，常感冒且好得慢，舌淡、苔白，脉弱',
    regimen: '山药小米养脾胃，慢走早睡不劳累',
  },
  {
    id: 'yangxu',
    name: CONSTITUTION_NAMES.yangxu,
    desc: '阳气偏弱，温煦不足，怕冷喜暖',
    symptoms: '怕冷，手脚和肚腹发凉，爱喝热水，吃凉就不舒服，大便稀软，舌淡胖而润，脉沉迟',
    regimen: '羊肉生姜暖中焦，晒背快走睡得早',
  },
  {
    id: 'yinxu',
    name: CONSTITUTION_NAMES.yinxu,
    desc: '阴液不足，滋养不够，虚火容易上浮',
    symptoms: '口干咽燥，午后潮热，夜里盗汗，手脚心发热，大便偏干，舌红少苔，脉细数',
    regimen: '百合银耳润咽干，太极慢练早入眠',
  },
  {
    id: 'tanshi',
    name: CONSTITUTION_NAMES.tanshi,
    desc: '水湿停聚，痰浊内生，身体发沉',
    symptoms: '身体困重，腹部松软肥满，面部油腻，痰多胸闷，嘴里发黏，舌苔厚腻，脉滑',
    regimen: '少糖少油莫贪睡，天天快走汗微微',
  },
  {
    id: 'shire',
    name: CONSTITUTION_NAMES.shire,
    desc: '湿热交缠，像闷在身体里的梅雨天',
    symptoms: '面油易长痘，口苦口臭，大便黏滞味重，小便短黄，心烦身重，舌红、苔黄腻，脉滑数',
    regimen: '戒酒少辣多吃瓜，早睡打球把汗发',
  },
  {
    id: 'xueyu',
    name: CONSTITUTION_NAMES.xueyu,
    desc: '血行不畅，瘀滞在脉络之间',
    symptoms: '面色发暗，唇甲偏紫，痛处固定如针刺、夜里更重，稍碰就青，舌暗有瘀点，脉涩',
    regimen: '醋拌木耳山楂茶，少坐多走早歇下',
  },
  {
    id: 'qiyu',
    name: CONSTITUTION_NAMES.qiyu,
    desc: '气机郁结，心事多，情绪不易舒展',
    symptoms: '情绪低落，敏感多虑，胸胁胀闷，常叹气或打嗝，睡不踏实，舌淡红、苔薄白，脉弦',
    regimen: '玫瑰陈皮泡茶喝，早睡多走常唱歌',
  },
  {
    id: 'tebing',
    name: CONSTITUTION_NAMES.tebing,
    desc: '先天禀赋特殊，对外界格外敏感',
    symptoms: '对花粉、食物或尘螨过敏，易起风团，常鼻痒流涕或哮喘，有的带有先天异常',
    regimen: '过敏之物记心头，清淡早睡慢慢走',
  },
]
