import { getConstitutionName } from '../wellness/constitutions'
import { ask } from './answers'
import { buildTimeContextHeader } from './timeContext'

export type MenuRequest = {
  diners: number
  /** The constitution's id or its name; may be empty. */
  bodyType?: string
  /** The dishes to choose from. */
  dishes: readonly { name: string; hasMeat: boolean; difficulty: number }[]
}

/** A menu for today. Rejects if the request fails. */
export const generateHomeCookingMenu = (request: MenuRequest): Promise<string> =>
  ask({ prompt: buildMenuPrompt(request), label: 'AI Recommendation Error:' })

function buildMenuPrompt({ diners, bodyType, dishes }: MenuRequest) {
  // The rule of thumb for a meal at home: one dish more than diners, and at least half of the dishes with meat.
  const dishCount = diners + 1
  const meatCount = Math.ceil(dishCount / 2)
  const vegetableCount = dishCount - meatCount
  const library = dishes.map(({ name, hasMeat, difficulty }) => `${name} (${hasMeat ? '荤' : '素'}, 难度${difficulty})`)
  return `你是一位精通家常菜的烹饪大师和营养专家。请根据以下信息，推荐今天的家常菜。

${buildTimeContextHeader()}

【用户信息】
人数：${diners}人
建议菜量：${dishCount}道菜 (${meatCount}荤 ${vegetableCount}素)
用户体质：${getConstitutionName(bodyType) || '未知'}

【参考菜库摘要】
${library.join(', ')}

【参考原则 (来自《如何选择现在吃什么》)】
1. 荤菜和素菜一样多，或者比素菜多一道。
2. 荤菜要有变化，不要都用同一种动物的肉。
3. 超过8人用餐时，加一道鱼。
4. 有孩子一起吃时，加甜口的菜。

【禁忌注意 (来自《食材相克与禁忌》)】
避免菠菜+豆腐 (建议菠菜先焯水)
避免胡萝卜+白萝卜 (维C损耗)
避免柿子+螃蟹 (肠胃不适)
避免羊肉+西瓜 (寒热冲突)
避免猪肉+浓茶 (影响吸收)

【任务】
1. 推荐组合：列出具体的菜单，${meatCount}道荤菜、${vegetableCount}道素菜。
2. 推荐理由：从季节、体质或身体节律出发，简短说明。
3. 主打菜详情：从菜单里选一道，写出详细步骤、食材、口味等级和难度。

【输出要求】
语气温暖而专业，层次分明；主打菜的步骤详细，照着就能做出来；豆角、肉、蛋和水产都要熟透。

【输出格式示例】
### 🍽️ 今日美味推荐组合 (${diners}人份)
- **荤菜**：菜名、菜名
- **素菜**：菜名

### 💡 大师推荐理由
推荐理由

### 🍳 主打菜：菜名
- **口味**：🌶️ 或 🍬，一个到多个
- **难度**：⭐⭐⭐
- **所需食材**：食材和用量
- **详细做法**：
  1. 第一步
  2. 第二步
- **温馨提示**：要避开的相克食物，或者一条烹饪技巧`
}

export type RecipeRequest = { name: string; category: string; taste: string; difficulty: number }

/** Rejects if the request fails. */
export const generateDishRecipe = (dish: RecipeRequest): Promise<string> =>
  ask({ prompt: buildRecipePrompt(dish), label: 'Dish Detail Error:' })

const buildRecipePrompt = ({ name, category, taste, difficulty }: RecipeRequest) =>
  `你是一位精通家常菜的烹饪大师。请详细介绍“${name}”的做法。

【基本信息】
分类：${category}
口味：${taste}
难度：${difficulty}/5

【输出要求】
1. 【所需食材】：主料和调料，附建议用量。
2. 【烹饪步骤】：逐步说明，突出火候和关键手法；豆角、肉、蛋和水产都要熟透。
3. 【大师贴士】：2 到 3 条让这道菜更好吃的窍门。
4. 【禁忌提醒】：按《食材相克与禁忌》，说明这道菜的食材有哪些饮食禁忌。

请用清晰的 Markdown 排版。`
