/** A milk drink to make at home. */
export type DrinkRecipe = {
  id: string
  name: string
  /** The main ingredients, such as 牛奶 + 红茶. */
  subtitle: string
  ingredients: readonly string[]
  steps: readonly string[]
  /** Its taste, and when it suits. */
  profile: string
  tags: readonly string[]
}

export const DRINK_RECIPES: readonly DrinkRecipe[] = [
  {
    id: 'milk-black-tea',
    name: '奶茶',
    subtitle: '牛奶 + 红茶',
    ingredients: ['牛奶 220ml', '红茶 120ml', '可选糖浆 5-10ml'],
    steps: [
      '红茶用沸水焖泡四分钟，滤出茶汤，晾到约65°C。',
      '杯里先倒牛奶，再慢慢倒入红茶。',
      '搅匀后尝一口，不够甜再加糖浆；想喝冰的，加几块冰。',
    ],
    profile: '茶香和奶香各占一半，冷热都好喝，第一次做就选它。',
    tags: ['经典', '可热饮', '新手友好'],
  },
  {
    id: 'milk-green-tea',
    name: '奶绿',
    subtitle: '牛奶 + 绿茶',
    ingredients: ['牛奶 220ml', '绿茶 100ml', '蜂蜜 5ml'],
    steps: [
      '绿茶用80°C的水泡两到三分钟，滤出晾到温热。',
      '杯里先倒牛奶，再沿杯壁倒入绿茶。',
      '最后加蜂蜜搅匀，喜欢清淡的可以不加。',
    ],
    profile: '清爽里带一点茶的微苦，适合午后。',
    tags: ['清爽', '低甜', '茶香'],
  },
  {
    id: 'milk-coffee',
    name: '拿铁',
    subtitle: '牛奶 + 咖啡液',
    ingredients: ['牛奶 220ml', '浓缩咖啡 30-45ml'],
    steps: [
      '萃取一份浓缩咖啡，没有机器就用摩卡壶或胶囊。',
      '牛奶加热到60-65°C，打出细奶泡。',
      '把牛奶慢慢倒进咖啡，最后铺上奶泡。',
    ],
    profile: '奶香顺滑，咖啡味温和，适合配早餐。',
    tags: ['咖啡系', '早晨', '顺滑'],
  },
  {
    id: 'milk-matcha',
    name: '抹茶拿铁',
    subtitle: '牛奶 + 抹茶液',
    ingredients: ['牛奶 220ml', '抹茶粉 2g', '热水 40ml'],
    steps: [
      '抹茶粉过筛，加约80°C的热水，用茶筅打到没有颗粒。',
      '杯里先倒牛奶，想喝热的就先温到60°C。',
      '把抹茶液慢慢倒在牛奶上，看过分层，搅匀再喝。',
    ],
    profile: '微苦回甘，颜色好看，适合慢慢喝的上午。',
    tags: ['抹茶', '颜值高', '轻苦'],
  },
  {
    id: 'milk-cocoa',
    name: '热可可',
    subtitle: '牛奶 + 可可',
    ingredients: ['牛奶 250ml', '可可粉 8g', '可选代糖 3g'],
    steps: [
      '可可粉先用少量热牛奶调成糊，免得结块。',
      '其余牛奶小火加热到60°C左右，倒入可可糊搅匀。',
      '尝过再决定加不加代糖，趁温热喝。',
    ],
    profile: '暖和香浓，咖啡因很少，适合冬天的晚上。',
    tags: ['暖饮', '甜香', '夜间友好'],
  },
  {
    id: 'boya-juexian',
    name: '伯牙绝弦',
    subtitle: '牛奶 + 茉莉花茶 + 旺仔',
    ingredients: ['牛奶 180ml', '茉莉花茶 90ml', '旺仔 60ml'],
    steps: [
      '茉莉花茶用85°C的水泡三分钟，滤出晾到温热。',
      '杯里先倒牛奶和旺仔，轻轻搅匀。',
      '再倒入茉莉花茶，搅两下就好；旺仔已经够甜，不用加糖。',
    ],
    profile: '花香轻盈，奶味带甜，适合想喝奶茶又不想出门的时候。',
    tags: ['创意', '花香', '网感'],
  },
  {
    id: 'huatian-oolong',
    name: '花田乌龙',
    subtitle: '牛奶 + 乌龙茶 + 旺仔',
    ingredients: ['牛奶 180ml', '乌龙茶 90ml', '旺仔 60ml'],
    steps: [
      '乌龙茶用95°C的水焖泡三分钟，滤出放凉。',
      '杯里先倒牛奶和旺仔，再慢慢倒入乌龙茶。',
      '搅匀即可，想喝冰的加几块冰，不用另外加糖。',
    ],
    profile: '乌龙的焙香压住甜味，顺口不腻，适合下午和朋友分着喝。',
    tags: ['创意', '乌龙香', '顺口'],
  },
  {
    id: 'grape-jasmine-ice-milk',
    name: '葡萄茉莉冰奶',
    subtitle: '牛奶 + 茉莉花茶 + 葡萄汁 + 冰块',
    ingredients: ['牛奶 160ml', '茉莉花茶 90ml', '葡萄汁 40ml', '冰块 6-8块'],
    steps: [
      '茉莉花茶泡浓一些，滤出后放进冰箱冷透。',
      '杯里放好冰块，先倒牛奶，再倒入茉莉花茶。',
      '最后沿杯壁加葡萄汁，做好就喝；放久了，果汁的酸会让牛奶起絮。',
    ],
    profile: '果香和花香都很清楚，冰凉爽口，适合热天。',
    tags: ['冰饮', '果香', '清爽'],
  },
  {
    id: 'guifu-lanxiang',
    name: '桂馥兰香',
    subtitle: '牛奶 + 桂花乌龙',
    ingredients: ['牛奶 220ml', '桂花乌龙 110ml'],
    steps: [
      '桂花乌龙用95°C的水焖泡三到四分钟，滤出茶汤。',
      '牛奶温到60°C，先倒进杯里，再冲入热茶。',
      '轻轻搅匀，不加糖也有一点甜香，趁热喝。',
    ],
    profile: '桂花香很高，奶味托得住，适合秋天的下午。',
    tags: ['桂花香', '高香型', '轻甜'],
  },
]
