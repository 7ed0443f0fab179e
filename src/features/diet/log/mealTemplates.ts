import {
  DEFAULT_NUTRITION_BY_FOOD_CATEGORY,
  type FoodCategory,
  type MealCategory,
  type Nutrients,
} from '@/services/wellness/dietLog'

export type MealOption = {
  name: string
  foodCategory: FoodCategory
  grams: number
  caloriesPer100g: number
  icon: string
  /** Per 100 g; only for dishes that differ much from their category. */
  nutrients?: Omit<Nutrients, 'calories'>
}
export type MealTemplateSlot = {
  /** Unique among all templates: replaced dishes are remembered by it. */
  id: string
  label: string
  options: readonly MealOption[]
}
type MealTemplate = {
  id: string
  /** The best time to eat it. */
  mealWindow: string
  tip: string
  slots: readonly MealTemplateSlot[]
}

export const SUGGESTED_MEALS = ['breakfast', 'lunch', 'dinner'] as const satisfies MealCategory[]
export type SuggestedMeal = (typeof SUGGESTED_MEALS)[number]

/** Suggested meals. Each dish starts with its first option. */
export const MEAL_TEMPLATES: Readonly<Record<SuggestedMeal, readonly MealTemplate[]>> = {
  breakfast: [
    {
      id: 'bf-balanced-1',
      mealWindow: '07:00-09:00',
      tip: '早餐补充优质碳水与蛋白质，提升上午专注力。',
      slots: [
        {
          id: 'bf-main',
          label: '主食',
          options: [
            { name: '燕麦牛奶粥', foodCategory: 'staple', grams: 250, caloriesPer100g: 86, icon: '🥣' },
            { name: '全麦三明治', foodCategory: 'staple', grams: 180, caloriesPer100g: 210, icon: '🥪' },
            { name: '玉米红薯双拼', foodCategory: 'staple', grams: 220, caloriesPer100g: 115, icon: '🌽' },
          ],
        },
        {
          id: 'bf-protein',
          label: '蛋白',
          options: [
            { name: '水煮蛋', foodCategory: 'meat_egg_dairy', grams: 100, caloriesPer100g: 144, icon: '🥚' },
            { name: '无糖酸奶', foodCategory: 'meat_egg_dairy', grams: 180, caloriesPer100g: 70, icon: '🥛' },
            { name: '低脂奶酪', foodCategory: 'meat_egg_dairy', grams: 70, caloriesPer100g: 180, icon: '🧀' },
          ],
        },
        {
          id: 'bf-fruit',
          label: '水果',
          options: [
            { name: '蓝莓香蕉拼盘', foodCategory: 'fruit', grams: 150, caloriesPer100g: 72, icon: '🫐' },
            { name: '苹果', foodCategory: 'fruit', grams: 160, caloriesPer100g: 52, icon: '🍎' },
            { name: '橙子', foodCategory: 'fruit', grams: 160, caloriesPer100g: 47, icon: '🍊' },
          ],
        },
      ],
    },
    {
      id: 'bf-balanced-2',
      mealWindow: '07:00-09:00',
      tip: '低油高纤维早餐，有助于控制上午饥饿波动。',
      slots: [
        {
          id: 'bf-main-2',
          label: '主食',
          options: [
            { name: '杂粮饭团', foodCategory: 'staple', grams: 180, caloriesPer100g: 165, icon: '🍙' },
            { name: '全麦吐司', foodCategory: 'staple', grams: 120, caloriesPer100g: 245, icon: '🍞' },
            { name: '南瓜粥', foodCategory: 'staple', grams: 280, caloriesPer100g: 48, icon: '🎃' },
          ],
        },
        {
          id: 'bf-protein-2',
          label: '蛋白',
          options: [
            { name: '鸡胸火腿卷', foodCategory: 'meat_egg_dairy', grams: 120, caloriesPer100g: 165, icon: '🍗' },
            { name: '嫩豆腐', foodCategory: 'meat_egg_dairy', grams: 180, caloriesPer100g: 81, icon: '🧈' },
            { name: '溏心蛋', foodCategory: 'meat_egg_dairy', grams: 90, caloriesPer100g: 155, icon: '🥚' },
          ],
        },
        {
          id: 'bf-fruit-2',
          label: '水果',
          options: [
            { name: '猕猴桃', foodCategory: 'fruit', grams: 140, caloriesPer100g: 61, icon: '🥝' },
            { name: '草莓', foodCategory: 'fruit', grams: 180, caloriesPer100g: 32, icon: '🍓' },
            { name: '葡萄柚', foodCategory: 'fruit', grams: 180, caloriesPer100g: 42, icon: '🍈' },
          ],
        },
      ],
    },
  ],
  lunch: [
    {
      id: 'ln-balanced-1',
      mealWindow: '11:30-13:00',
      tip: '午餐补足主食和蛋白质，维持下午体力与脑力稳定。',
      slots: [
        {
          id: 'ln-main',
          label: '主食',
          options: [
            { name: '燕麦二米饭', foodCategory: 'staple', grams: 300, caloriesPer100g: 154, icon: '🍚' },
            { name: '糙米饭', foodCategory: 'staple', grams: 280, caloriesPer100g: 116, icon: '🍛' },
            { name: '藜麦饭', foodCategory: 'staple', grams: 260, caloriesPer100g: 120, icon: '🥣' },
          ],
        },
        {
          id: 'ln-veggie',
          label: '蔬菜',
          options: [
            {
              name: '菌香煎口蘑',
              foodCategory: 'vegetable',
              grams: 280,
              caloriesPer100g: 122,
              icon: '🍄',
              nutrients: { protein: 4, fat: 8.5, carbs: 7 },
            },
            { name: '清炒西兰花', foodCategory: 'vegetable', grams: 260, caloriesPer100g: 48, icon: '🥦' },
            { name: '蒜蓉生菜', foodCategory: 'vegetable', grams: 250, caloriesPer100g: 41, icon: '🥬' },
          ],
        },
        {
          id: 'ln-soup',
          label: '汤品',
          options: [
            { name: '冬瓜海带汤', foodCategory: 'vegetable', grams: 150, caloriesPer100g: 4, icon: '🍲' },
            { name: '番茄蛋花汤', foodCategory: 'vegetable', grams: 220, caloriesPer100g: 29, icon: '🥣' },
            { name: '紫菜豆腐汤', foodCategory: 'vegetable', grams: 220, caloriesPer100g: 22, icon: '🍵' },
          ],
        },
      ],
    },
    {
      id: 'ln-balanced-2',
      mealWindow: '11:30-13:00',
      tip: '午餐建议 50% 蔬菜 + 25% 主食 + 25% 蛋白质。',
      slots: [
        {
          id: 'ln-main-2',
          label: '主食',
          options: [
            { name: '全麦意面', foodCategory: 'staple', grams: 220, caloriesPer100g: 136, icon: '🍝' },
            { name: '土豆泥', foodCategory: 'staple', grams: 220, caloriesPer100g: 88, icon: '🥔' },
            { name: '荞麦面', foodCategory: 'staple', grams: 220, caloriesPer100g: 99, icon: '🍜' },
          ],
        },
        {
          id: 'ln-protein-2',
          label: '蛋白',
          options: [
            { name: '黑椒鸡胸', foodCategory: 'meat_egg_dairy', grams: 180, caloriesPer100g: 167, icon: '🍗' },
            { name: '清蒸鳕鱼', foodCategory: 'meat_egg_dairy', grams: 180, caloriesPer100g: 105, icon: '🐟' },
            { name: '番茄牛腩', foodCategory: 'meat_egg_dairy', grams: 180, caloriesPer100g: 168, icon: '🥩' },
          ],
        },
        {
          id: 'ln-vegetable-2',
          label: '蔬菜',
          options: [
            { name: '凉拌菠菜', foodCategory: 'vegetable', grams: 220, caloriesPer100g: 35, icon: '🥗' },
            { name: '青椒木耳', foodCategory: 'vegetable', grams: 220, caloriesPer100g: 46, icon: '🫑' },
            { name: '番茄生菜沙拉', foodCategory: 'vegetable', grams: 230, caloriesPer100g: 33, icon: '🥬' },
          ],
        },
      ],
    },
  ],
  dinner: [
    {
      id: 'dn-light-1',
      mealWindow: '18:00-19:30',
      tip: '晚餐适度减主食，避免高糖高脂影响夜间代谢。',
      slots: [
        {
          id: 'dn-main',
          label: '主食',
          options: [
            { name: '红薯', foodCategory: 'staple', grams: 220, caloriesPer100g: 86, icon: '🍠' },
            { name: '杂豆饭', foodCategory: 'staple', grams: 180, caloriesPer100g: 124, icon: '🍚' },
            { name: '南瓜', foodCategory: 'staple', grams: 230, caloriesPer100g: 45, icon: '🎃' },
          ],
        },
        {
          id: 'dn-protein',
          label: '蛋白',
          options: [
            { name: '清蒸虾仁', foodCategory: 'meat_egg_dairy', grams: 160, caloriesPer100g: 98, icon: '🦐' },
            { name: '香煎豆腐', foodCategory: 'meat_egg_dairy', grams: 180, caloriesPer100g: 110, icon: '🧈' },
            { name: '煎三文鱼', foodCategory: 'meat_egg_dairy', grams: 160, caloriesPer100g: 206, icon: '🐟' },
          ],
        },
        {
          id: 'dn-veggie',
          label: '蔬菜',
          options: [
            { name: '蒜蓉西蓝花', foodCategory: 'vegetable', grams: 220, caloriesPer100g: 43, icon: '🥦' },
            { name: '清炒娃娃菜', foodCategory: 'vegetable', grams: 220, caloriesPer100g: 38, icon: '🥬' },
            { name: '彩椒蘑菇', foodCategory: 'vegetable', grams: 210, caloriesPer100g: 49, icon: '🍄' },
          ],
        },
      ],
    },
    {
      id: 'dn-light-2',
      mealWindow: '18:00-19:30',
      tip: '晚餐以清淡易消化为主，减少油炸和重口调味。',
      slots: [
        {
          id: 'dn-main-2',
          label: '主食',
          options: [
            { name: '小米粥', foodCategory: 'staple', grams: 260, caloriesPer100g: 46, icon: '🥣' },
            { name: '玉米', foodCategory: 'staple', grams: 180, caloriesPer100g: 106, icon: '🌽' },
            { name: '山药', foodCategory: 'staple', grams: 220, caloriesPer100g: 57, icon: '🥔' },
          ],
        },
        {
          id: 'dn-protein-2',
          label: '蛋白',
          options: [
            { name: '白灼鸡胸', foodCategory: 'meat_egg_dairy', grams: 150, caloriesPer100g: 142, icon: '🍗' },
            { name: '蒸蛋羹', foodCategory: 'meat_egg_dairy', grams: 180, caloriesPer100g: 72, icon: '🥚' },
            { name: '牛奶', foodCategory: 'meat_egg_dairy', grams: 220, caloriesPer100g: 62, icon: '🥛' },
          ],
        },
        {
          id: 'dn-veggie-2',
          label: '蔬菜',
          options: [
            { name: '凉拌黄瓜', foodCategory: 'vegetable', grams: 230, caloriesPer100g: 27, icon: '🥒' },
            { name: '菠菜豆芽', foodCategory: 'vegetable', grams: 220, caloriesPer100g: 33, icon: '🥗' },
            { name: '西红柿木耳', foodCategory: 'vegetable', grams: 230, caloriesPer100g: 36, icon: '🍅' },
          ],
        },
      ],
    },
  ],
}

/** The nutrition of 100 g: by default that of the category, scaled to the dish's calories. */
export function getDishNutrition({ foodCategory, caloriesPer100g, nutrients }: MealOption): Nutrients {
  const { calories, protein, fat, carbs } = DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]
  const factor = caloriesPer100g / calories
  const scaled = { protein: protein * factor, fat: fat * factor, carbs: carbs * factor }
  return { calories: caloriesPer100g, ...(nutrients ?? scaled) }
}
