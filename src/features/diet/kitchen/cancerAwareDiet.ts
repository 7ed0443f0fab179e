import { SERVICE_URLS } from '@/services/serviceUrls'

type FavouredGroup = {
  id: string
  name: string
  foods: readonly string[]
  reason: string
  evidence: '较强证据' | '方向性证据'
}

/** Foods to eat more of, as they go with a lower risk of cancer. */
export const CANCER_FAVOR_GROUPS: readonly FavouredGroup[] = [
  {
    id: 'veg-cruciferous',
    name: '十字花科与深色蔬菜',
    foods: ['西兰花', '卷心菜', '菜花', '羽衣甘蓝', '深绿叶菜'],
    reason: '富含膳食纤维和植物化合物，蔬菜吃得多的人，多种癌症的风险较低',
    evidence: '较强证据',
  },
  {
    id: 'whole-grains',
    name: '全谷物主食',
    foods: ['燕麦', '糙米', '全麦面包', '全麦意面', '藜麦'],
    reason: '全谷物和膳食纤维吃得越多，结直肠癌的风险越低',
    evidence: '较强证据',
  },
  {
    id: 'beans-legumes',
    name: '豆类与豆制品',
    foods: ['鹰嘴豆', '扁豆', '黑豆', '黄豆', '毛豆'],
    reason: '提供膳食纤维和植物蛋白，可以代替餐桌上的一部分红肉',
    evidence: '较强证据',
  },
  {
    id: 'fruits-variety',
    name: '多彩水果',
    foods: ['苹果', '浆果', '橙子', '葡萄柚', '樱桃'],
    reason: '换着种类吃，抗氧化物和纤维更多，饮食更好；服药的人先问医生能否吃葡萄柚',
    evidence: '方向性证据',
  },
  {
    id: 'allium-tomato',
    name: '葱蒜番茄类',
    foods: ['大蒜', '洋葱', '番茄', '胡萝卜', '甜椒'],
    reason: '植物性饮食的重要部分，让每一餐的营养和滋味都更丰富',
    evidence: '方向性证据',
  },
  {
    id: 'plant-forward-plate',
    name: '植物性占比更高的餐盘',
    foods: ['2/3 植物性食物', '1/3 动物性蛋白', '优先鱼禽豆'],
    reason: '没有哪一种食物能创造奇迹，长期的整体搭配更重要',
    evidence: '较强证据',
  },
]

type ReducedItem = {
  id: string
  name: string
  examples: readonly string[]
  riskNote: string
  reduceTip: string
  level: '尽量避免' | '建议少吃'
}

/** Foods and habits to cut down on, as they raise the risk of cancer. */
export const CANCER_REDUCE_ITEMS: readonly ReducedItem[] = [
  {
    id: 'processed-meat',
    name: '加工肉制品',
    examples: ['培根', '香肠', '火腿', '腊肠', '午餐肉'],
    riskNote: '与结直肠癌风险升高有关，而且证据充分',
    reduceTip: '换成鱼、禽肉或豆类蛋白；要吃，就少吃几次，每次少一点',
    level: '尽量避免',
  },
  {
    id: 'red-meat',
    name: '红肉摄入过多',
    examples: ['牛肉', '猪肉', '羊肉'],
    riskNote: '长期吃得多，与结直肠癌风险升高有关',
    reduceTip: '每周控制在中等量（参考熟重约 350-500g）',
    level: '建议少吃',
  },
  {
    id: 'alcohol',
    name: '酒精饮料',
    examples: ['白酒', '啤酒', '葡萄酒', '预调酒'],
    riskNote: '酒精是明确的致癌物，喝得越多，风险越高',
    reduceTip: '最好不喝；要喝，就减少次数，也减少每次的量',
    level: '尽量避免',
  },
  {
    id: 'sugary-drinks',
    name: '含糖饮料',
    examples: ['奶茶', '含糖碳酸饮料', '果味饮料', '能量饮料'],
    riskNote: '容易让体重增加，而超重会提高多种癌症的风险',
    reduceTip: '一步步换成白开水，或者不加糖的茶和咖啡',
    level: '建议少吃',
  },
  {
    id: 'ultra-processed',
    name: '高加工零食与快餐',
    examples: ['薯片', '油炸快餐', '高糖烘焙点心', '高盐即食食品'],
    riskNote: '热量高、营养少，不利于控制体重，也不利于代谢健康',
    reduceTip: '家里少囤一些，想吃零食时换成坚果、水果或酸奶',
    level: '建议少吃',
  },
  {
    id: 'charred-salty',
    name: '焦糊烧烤与高盐腌制',
    examples: ['烤焦肉类', '反复高温煎炸', '咸鱼/腌制食品'],
    riskNote: '烤焦和高盐腌制的食物，会让身体多接触有害物质',
    reduceTip: '少烤焦、少烟熏、少腌制，多用蒸、煮、炖和少油快炒',
    level: '建议少吃',
  },
]

type Reference = {
  label: string
  /** Like all of `SERVICE_URLS`, it may be empty. */
  url: string
}

export const HEALTHY_DIET_REFERENCES: readonly Reference[] = [
  { label: 'WHO / IARC：红肉与加工肉致癌性问答', url: SERVICE_URLS.whoOnMeat },
  { label: 'WCRF：限制红肉与加工肉（证据与目标）', url: SERVICE_URLS.wcrfOnMeat },
  { label: 'AICR：Foods That Fight Cancer', url: SERVICE_URLS.aicrOnFoods },
  { label: 'AICR：全谷物、蔬果、豆类建议', url: SERVICE_URLS.aicrOnDiet },
  { label: 'American Cancer Society：癌症预防饮食指南', url: SERVICE_URLS.acsOnDiet },
]
