import { hueText } from '@/utils/hues'

/** A tea or coffee in the drink guide. The diary uses `DRINK_CATALOG` instead. */
export type TeaGuideDrink = {
  id: string
  category: DrinkKind
  categoryLabel: string
  /** Compared with the terms of `ConstitutionDrinkAdvice`. */
  name: string
  description: string
  servingSize: string
  /** Per serving. The numbers in these two texts are parsed to rate the drink. */
  calories: string
  caffeine: string
  healthBenefits: string
  bestTime: string
  cautions: string
  icon: string
  color: string
}

export type DrinkKind = 'tea' | 'coffee'

export const TEA_GUIDE_CATALOG: readonly TeaGuideDrink[] = [
  {
    id: 'green-tea',
    category: 'tea',
    categoryLabel: '茶饮',
    name: '绿茶',
    description: '不经发酵，清香鲜爽，略带苦涩',
    servingSize: '一杯 (240ml)',
    calories: '2-5 kcal',
    caffeine: '20-45 mg',
    healthBenefits: '含有茶多酚和茶氨酸，提神比咖啡柔和。用它代替含糖饮料，一天能少喝不少糖。',
    bestTime: '上午、午后',
    cautions: '空腹喝容易胃不舒服，先吃点东西。睡前几小时不喝。贫血或正在补铁的人，和饭菜、铁剂错开一小时。',
    icon: '🍃',
    color: hueText('green'),
  },
  {
    id: 'oolong-tea',
    category: 'tea',
    categoryLabel: '茶饮',
    name: '乌龙茶',
    description: '半发酵，有花果香，回甘明显',
    servingSize: '一杯 (240ml)',
    calories: '2-5 kcal',
    caffeine: '25-50 mg',
    healthBenefits: '香气足，不加糖也好喝，适合想戒甜饮的人。饭后来一小杯，嘴里清爽。',
    bestTime: '午后、餐后',
    cautions:
      '泡得浓时咖啡因不低，心慌就冲淡些。傍晚以后少喝，空腹不喝浓的。贫血或正在补铁的人，和饭菜、铁剂错开一小时。',
    icon: '🍂',
    color: hueText('amber'),
  },
  {
    id: 'black-tea',
    category: 'tea',
    categoryLabel: '茶饮',
    name: '红茶',
    description: '全发酵，汤色红亮，醇厚微甜',
    servingSize: '一杯 (240ml)',
    calories: '2-5 kcal',
    caffeine: '40-70 mg',
    healthBenefits: '口感温和，早晨喝一杯能提神。传统上把它归为温性的茶，怕冷的人多爱喝。',
    bestTime: '上午、早餐',
    cautions: '加糖加奶后，热量会明显上升。贫血或正在补铁的人，和饭菜、铁剂错开一小时。晚上不喝浓茶。',
    icon: '🍁',
    color: hueText('red'),
  },
  {
    id: 'puer-tea',
    category: 'tea',
    categoryLabel: '茶饮',
    name: '普洱茶',
    description: '生茶清冽，熟茶醇滑、带陈香',
    servingSize: '一杯 (240ml)',
    calories: '0-2 kcal',
    caffeine: '30-60 mg',
    healthBenefits: '熟茶喝起来柔和，适合饭后慢慢喝。几乎没有热量，可以代替餐后的甜饮。',
    bestTime: '餐后',
    cautions: '受潮发霉的茶要整块扔掉。咖啡因和别的茶差不多，睡前不喝。贫血或正在补铁的人，和饭菜、铁剂错开一小时。',
    icon: '🪵',
    color: hueText('orange'),
  },
  {
    id: 'herbal-tea',
    category: 'tea',
    categoryLabel: '茶饮',
    name: '花草茶',
    description: '无咖啡因，如洋甘菊、薄荷、玫瑰花等',
    servingSize: '一杯 (240ml)',
    calories: '0-5 kcal',
    caffeine: '0 mg',
    healthBenefits: '不含咖啡因，晚上也能喝。热热的一杯带着花香，让人放松，也能多喝些水。',
    bestTime: '任何时间，尤其睡前',
    cautions: '对菊科花粉过敏的人，不喝洋甘菊和菊花。孕期、哺乳期或正在服药时，先问过医生。',
    icon: '🌸',
    color: hueText('pink'),
  },
  {
    id: 'milk-tea',
    category: 'tea',
    categoryLabel: '茶饮',
    name: '奶茶',
    description: '茶加奶和糖，香浓顺滑',
    servingSize: '一杯 (240ml)',
    calories: '150-300+ kcal',
    caffeine: '取决于茶底',
    healthBenefits: '用鲜奶来做，能补充一些蛋白质和钙。偶尔一杯是享受，小杯、少糖更轻松。',
    bestTime: '作为零食或早餐的一部分',
    cautions: '一杯全糖奶茶的糖，常常超过一天该有的量。茶底浓的奶茶咖啡因也不少，下午以后选淡的。',
    icon: '🧋',
    color: hueText('yellow'),
  },
  {
    id: 'americano',
    category: 'coffee',
    categoryLabel: '咖啡',
    name: '美式咖啡',
    description: '浓缩咖啡加热水，苦香干净',
    servingSize: '一杯 (240ml)',
    calories: '5-10 kcal',
    caffeine: '60-120 mg',
    healthBenefits: '咖啡因让人清醒，短时间里更容易专注。不加糖和奶时，几乎没有热量。',
    bestTime: '上午、需要专注时',
    cautions: '健康成人一天的咖啡因不超过400mg，孕期不超过200mg。心慌、反酸或睡不好的人减量，下午两点后不喝。',
    icon: '☕️',
    color: hueText('slate'),
  },
  {
    id: 'latte',
    category: 'coffee',
    categoryLabel: '咖啡',
    name: '拿铁',
    description: '浓缩咖啡加大量热牛奶，柔和顺滑',
    servingSize: '一杯 (240ml)',
    calories: '120-200 kcal',
    caffeine: '60-120 mg',
    healthBenefits: '奶量多，能带来一些蛋白质和钙。口感柔和，适合配早餐。',
    bestTime: '上午、早餐',
    cautions: '加了奶，咖啡因并不会变少。乳糖不耐受的人换成无乳糖牛奶或无糖燕麦奶。风味糖浆尽量不加。',
    icon: '🥛',
    color: hueText('sky'),
  },
  {
    id: 'cappuccino',
    category: 'coffee',
    categoryLabel: '咖啡',
    name: '卡布奇诺',
    description: '浓缩咖啡、牛奶和厚奶泡，咖啡味足',
    servingSize: '一杯 (240ml)',
    calories: '80-120 kcal',
    caffeine: '60-120 mg',
    healthBenefits: '奶比拿铁少，热量也低一些，咖啡香更明显。奶泡绵密微甜，可以不加糖。',
    bestTime: '上午',
    cautions: '喝得快，容易不知不觉多要一杯，记得算进当天的咖啡因。睡眠浅的人只在早上喝。',
    icon: '☕️',
    color: hueText('orange'),
  },
  {
    id: 'cold-brew',
    category: 'coffee',
    categoryLabel: '咖啡',
    name: '冷萃咖啡',
    description: '冷水浸泡十几小时，顺口不酸',
    servingSize: '一杯 (240ml)',
    calories: '5-10 kcal',
    caffeine: '100-200 mg',
    healthBenefits: '酸味和苦味都轻，不加糖也容易入口。前一晚泡好放冰箱，早晨就能喝。',
    bestTime: '上午、午后',
    cautions: '入口温和，咖啡因却往往比美式高，一次别喝大杯。泡好后冷藏，两三天内喝完。',
    icon: '🧊',
    color: hueText('cyan'),
  },
  {
    id: 'mocha',
    category: 'coffee',
    categoryLabel: '咖啡',
    name: '摩卡',
    description: '浓缩咖啡加牛奶和巧克力，像甜点',
    servingSize: '一杯 (240ml)',
    calories: '250-400+ kcal',
    caffeine: '60-120 mg',
    healthBenefits: '可可和咖啡的香味叠在一起，很有满足感。想吃甜点的日子，可以用一小杯来代替。',
    bestTime: '作为偶尔的甜点替代',
    cautions: '糖和热量在咖啡里数一数二，不适合天天喝。巧克力本身也带一点咖啡因。点的时候可以少糖浆、不加奶油。',
    icon: '🍫',
    color: hueText('purple'),
  },
]

export const getTeaGuideByCategory = (category: DrinkKind): TeaGuideDrink[] =>
  TEA_GUIDE_CATALOG.filter((drink) => drink.category === category)
