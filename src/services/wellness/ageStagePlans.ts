import { clamp } from '@/utils/numbers'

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
