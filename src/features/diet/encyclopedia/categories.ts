import { Blend, HeartPulse, type LucideIcon, Salad } from 'lucide-react'
import type { FoodEncyclopediaType } from '@/services/prompts/foodEncyclopedia'

/** The only category whose foods depend on the month. */
const OF_THE_MONTH = '当月果蔬'

const FOOD_CLASSIFICATIONS = `${OF_THE_MONTH} 春季宜吃 水果 蔬菜 豆类 杂粮 干果 肉类 蛋奶 水产 调料 油类`.split(' ')
const FOOD_EFFICACIES = '降血压 降血糖 降血脂 生津止渴 护眼明目 补气益血 润肺止咳 清热解毒 延缓衰老 健脾养胃'.split(' ')
const FOOD_PAIRING_GROUPS = '水果 蔬菜 豆类 肉类 水产 调料'.split(' ')

export const FOOD_ENCYCLOPEDIA_TABS: readonly {
  id: FoodEncyclopediaType
  name: string
  icon: LucideIcon
  categories: readonly string[]
}[] = [
  { id: 'classification', name: '分类', icon: Salad, categories: FOOD_CLASSIFICATIONS },
  { id: 'efficacy', name: '功效', icon: HeartPulse, categories: FOOD_EFFICACIES },
  { id: 'pairing', name: '搭配', icon: Blend, categories: FOOD_PAIRING_GROUPS },
]

export const listCategories = (type: FoodEncyclopediaType) =>
  FOOD_ENCYCLOPEDIA_TABS.find(({ id }) => id === type)!.categories

/** The category's name in the prompt and the cache key, such as 当月果蔬（12月）. */
export const nameForMonth = (category: string, month: number) =>
  category === OF_THE_MONTH ? `${category}（${month}月）` : category
