export const RECIPE_CATEGORY_LABELS = {
  aquatic: '水产',
  breakfast: '早餐',
  condiment: '调料',
  dessert: '甜点',
  drink: '饮品',
  meat_dish: '荤菜',
  'semi-finished': '半成品',
  staple: '主食',
  soup: '汤',
  vegetable_dish: '素菜',
} as const
export type RecipeCategory = keyof typeof RECIPE_CATEGORY_LABELS

export type HomeDish = {
  name: string
  category: RecipeCategory
  /** From 1 to 5. */
  difficulty: number
  taste: string
  tags: readonly string[]
}

type MenuDish = HomeDish & {
  /** Whether it contains meat or fish. Only set in categories that leave this open. */
  meat?: boolean
}

/** The dishes that the AI can choose for a menu. */
const MENU_CHOICES: readonly MenuDish[] = [
  { name: '回锅肉', category: 'meat_dish', difficulty: 4, taste: '咸鲜', tags: ['川菜', '猪肉', '经典'] },
  { name: '农家一碗香', category: 'meat_dish', difficulty: 3, taste: '香辣', tags: ['湘菜', '鸡蛋', '下饭'] },
  { name: '宫保鸡丁', category: 'meat_dish', difficulty: 3, taste: '酸甜', tags: ['川菜', '鸡肉', '经典'] },
  { name: '小炒黄牛肉', category: 'meat_dish', difficulty: 3, taste: '香辣', tags: ['湘菜', '牛肉', '下饭'] },
  { name: '可乐鸡翅', category: 'meat_dish', difficulty: 2, taste: '甜口', tags: ['鸡肉', '甜口', '入门'] },
  { name: '台式卤肉饭', category: 'meat_dish', difficulty: 3, taste: '酱香', tags: ['台湾菜', '猪肉', '主食'] },
  { name: '土豆炖排骨', category: 'meat_dish', difficulty: 3, taste: '咸鲜', tags: ['炖菜', '猪肉', '家常'] },
  { name: '新疆大盘鸡', category: 'meat_dish', difficulty: 4, taste: '香辣', tags: ['西北菜', '鸡肉', '硬菜'] },
  { name: '水煮牛肉', category: 'meat_dish', difficulty: 4, taste: '麻辣', tags: ['川菜', '牛肉', '香辣'] },
  { name: '西红柿炒鸡蛋', category: 'vegetable_dish', difficulty: 2, taste: '酸甜', tags: ['入门', '经典', '酸甜'] },
  { name: '手撕包菜', category: 'vegetable_dish', difficulty: 3, taste: '咸鲜', tags: ['湘菜', '脆嫩', '下饭'] },
  { name: '虎皮青椒', category: 'vegetable_dish', difficulty: 3, taste: '香辣', tags: ['川菜', '香辣', '下饭'] },
  { name: '酸辣土豆丝', category: 'vegetable_dish', difficulty: 2, taste: '酸辣', tags: ['经典', '脆爽', '入门'] },
  { name: '红烧茄子', category: 'vegetable_dish', difficulty: 4, taste: '咸鲜', tags: ['家常', '软糯', '下饭'] },
  { name: '地三鲜', category: 'vegetable_dish', difficulty: 3, taste: '咸鲜', tags: ['东北菜', '土豆', '经典'] },
  { name: '上汤娃娃菜', category: 'vegetable_dish', difficulty: 3, taste: '清淡', tags: ['清淡', '鲜美', '粤菜'] },
  { name: '清蒸鲈鱼', category: 'aquatic', difficulty: 3, taste: '清淡', tags: ['鲜美', '健康', '粤菜'] },
  { name: '油焖大虾', category: 'aquatic', difficulty: 3, taste: '甜咸', tags: ['鲁菜', '经典', '甜咸'] },
  { name: '蒜蓉虾', category: 'aquatic', difficulty: 3, taste: '蒜香', tags: ['蒜香', '海鲜', '简单'] },
  { name: '红烧鱼', category: 'aquatic', difficulty: 3, taste: '咸鲜', tags: ['经典', '家常', '硬菜'] },
  { name: '玉米排骨汤', category: 'soup', difficulty: 2, taste: '清甜', tags: ['清甜', '滋补', '家常'], meat: true },
  { name: '昂刺鱼豆腐汤', category: 'soup', difficulty: 3, taste: '鲜美', tags: ['鲜美', '健康', '汤'], meat: true },
  { name: '皮蛋瘦肉粥', category: 'soup', difficulty: 2, taste: '咸鲜', tags: ['早餐', '经典', '暖胃'], meat: true },
  { name: '陕西油泼面', category: 'staple', difficulty: 3, taste: '香辣', tags: ['面食', '香辣', '西北风味'] },
  { name: '扬州炒饭', category: 'staple', difficulty: 3, taste: '咸鲜', tags: ['经典', '丰富', '主食'], meat: true },
  { name: '意式肉酱面', category: 'staple', difficulty: 3, taste: '酱香', tags: ['西餐', '入门', '主食'], meat: true },
  { name: '豆角焖面', category: 'staple', difficulty: 3, taste: '咸鲜', tags: ['面食', '北方菜', '家常'] },
  { name: '鸡蛋三明治', category: 'breakfast', difficulty: 1, taste: '清淡', tags: ['简单', '营养', '西式'] },
  { name: '煎饺', category: 'breakfast', difficulty: 2, taste: '咸鲜', tags: ['中式', '经典', '香脆'], meat: true },
  { name: '蒸水蛋', category: 'breakfast', difficulty: 2, taste: '清淡', tags: ['嫩滑', '营养', '简单'] },
]

export const HOME_DISHES: readonly HomeDish[] = [
  ...MENU_CHOICES,
  { name: '手抓饼', category: 'breakfast', difficulty: 1, taste: '咸香', tags: ['简单', '香脆', '快捷'] },
  { name: '茶叶蛋', category: 'breakfast', difficulty: 2, taste: '酱香', tags: ['经典', '营养', '中式'] },
  { name: '炸鲜奶', category: 'dessert', difficulty: 3, taste: '甜口', tags: ['甜口', '脆嫩', '经典'] },
  { name: '提拉米苏', category: 'dessert', difficulty: 4, taste: '甜口', tags: ['西式', '经典', '甜点'] },
  { name: '烤蛋挞', category: 'dessert', difficulty: 2, taste: '甜口', tags: ['甜口', '香酥', '入门'] },
  { name: '雪花酥', category: 'dessert', difficulty: 3, taste: '甜口', tags: ['甜口', '软糯', '零食'] },
  { name: '柠檬水', category: 'drink', difficulty: 1, taste: '酸甜', tags: ['清爽', '简单', '解腻'] },
  { name: '杨枝甘露', category: 'drink', difficulty: 3, taste: '甜口', tags: ['甜品', '经典', '果味'] },
  { name: '奶茶', category: 'drink', difficulty: 2, taste: '甜口', tags: ['经典', '自制', '休闲'] },
  { name: '小炒肉', category: 'meat_dish', difficulty: 3, taste: '香辣', tags: ['湘菜', '猪肉', '下饭'] },
  { name: '孜然牛肉', category: 'meat_dish', difficulty: 3, taste: '香辣', tags: ['香辣', '牛肉', '烧烤风味'] },
  { name: '口水鸡', category: 'meat_dish', difficulty: 4, taste: '麻辣', tags: ['川菜', '鸡肉', '凉菜'] },
  { name: '啤酒鸭', category: 'meat_dish', difficulty: 4, taste: '咸鲜', tags: ['经典', '鸭肉', '硬菜'] },
  { name: '梅菜扣肉', category: 'meat_dish', difficulty: 5, taste: '咸甜', tags: ['客家菜', '猪肉', '经典'] },
  { name: '麻婆豆腐', category: 'vegetable_dish', difficulty: 3, taste: '麻辣', tags: ['川菜', '麻辣', '经典'] },
  { name: '干煸豆角', category: 'vegetable_dish', difficulty: 3, taste: '咸鲜', tags: ['川菜', '干香', '下饭'] },
  { name: '凉拌黄瓜', category: 'vegetable_dish', difficulty: 1, taste: '酸辣', tags: ['简单', '清爽', '凉菜'] },
  { name: '荷塘小炒', category: 'vegetable_dish', difficulty: 3, taste: '清淡', tags: ['清淡', '爽口', '粤菜'] },
  { name: '干锅花菜', category: 'vegetable_dish', difficulty: 3, taste: '咸鲜', tags: ['家常', '脆嫩', '下饭'] },
  { name: '拔丝土豆', category: 'vegetable_dish', difficulty: 4, taste: '甜口', tags: ['甜品', '经典', '挑战'] },
  { name: '西葫芦炒鸡蛋', category: 'vegetable_dish', difficulty: 2, taste: '清淡', tags: ['家常', '简单', '营养'] },
  { name: '小龙虾', category: 'aquatic', difficulty: 4, taste: '香辣', tags: ['热门', '宵夜', '硬菜'] },
  { name: '水煮鱼', category: 'aquatic', difficulty: 5, taste: '麻辣', tags: ['川菜', '经典', '麻辣'] },
  { name: '红烧鲤鱼', category: 'aquatic', difficulty: 4, taste: '咸鲜', tags: ['家常', '经典', '硬菜'] },
  { name: '响油鳝丝', category: 'aquatic', difficulty: 4, taste: '咸甜', tags: ['苏帮菜', '鲜美', '经典'] },
  { name: '日式咖喱饭', category: 'staple', difficulty: 2, taste: '咖喱', tags: ['异国风味', '简单', '营养'] },
  { name: '炸酱面', category: 'staple', difficulty: 3, taste: '酱香', tags: ['北京特色', '经典', '面食'] },
  { name: '蛋炒饭', category: 'staple', difficulty: 2, taste: '咸鲜', tags: ['万能', '入门', '经典'] },
  { name: '螺蛳粉', category: 'staple', difficulty: 2, taste: '酸辣', tags: ['广西特色', '重口味', '热门'] },
]

const MEAT_CATEGORIES: readonly RecipeCategory[] = ['meat_dish', 'aquatic']

/** `MENU_CHOICES`, as the prompt describes them. */
export const MENU_DISHES = MENU_CHOICES.map(({ name, category, difficulty, meat = false }) => ({
  name,
  difficulty,
  hasMeat: MEAT_CATEGORIES.includes(category) || meat,
}))

/** Searches names and tags. */
export function findDishes(search: string, category: RecipeCategory | 'all'): readonly HomeDish[] {
  const query = search.toLowerCase()
  return HOME_DISHES.filter((dish) => {
    const isInCategory = category === 'all' || dish.category === category
    return isInCategory && [dish.name, ...dish.tags].some((text) => text.toLowerCase().includes(query))
  })
}
