import { boolean, fallback, type InferOutput, minLength, number, object, optional, pipe } from 'valibot'
import { DAY_MS } from '@/utils/days'
import { readCached, writeCached } from '../cachedValue'
import { LooseText, LooseTextOrEmpty, listOrEmpty, texts } from './answerFields'
import { askAndParse, parseJsonAs } from './answers'

export type FoodEncyclopediaType = 'classification' | 'efficacy' | 'pairing'

/**
 * The type `pairing` has `pairings`, the others have `items`. Drops entries that can't be shown: foods without a name,
 * and pairings of fewer than two foods.
 */
const FoodEncyclopediaSchema = object({
  items: listOrEmpty(object({ name: LooseText, tags: texts(), desc: LooseTextOrEmpty })),
  pairings: listOrEmpty(
    object({
      foods: pipe(texts(), minLength(2)),
      benefit: LooseTextOrEmpty,
      isHarmful: fallback(optional(boolean()), undefined),
    }),
  ),
})

export type FoodEncyclopediaData = InferOutput<typeof FoodEncyclopediaSchema>

export const FOOD_ENCYCLOPEDIA_CACHE_PREFIX = 'solvane_food_encyclopedia_cache_'
const CACHE_TTL_MS = 7 * DAY_MS

const CacheSchema = object({ timestamp: number(), data: FoodEncyclopediaSchema })

export type FoodEncyclopediaRequest = { type: FoodEncyclopediaType; category: string }

const getCacheKey = ({ type, category }: FoodEncyclopediaRequest) =>
  `${FOOD_ENCYCLOPEDIA_CACHE_PREFIX}${type}_${category}`

/** The cached answer for a category; `undefined` after a week. */
export function readFoodEncyclopedia(request: FoodEncyclopediaRequest): FoodEncyclopediaData | undefined {
  const cached = readCached(getCacheKey(request), CacheSchema)
  return cached && Date.now() - cached.timestamp < CACHE_TTL_MS ? cached.data : undefined
}

/** The foods or pairings of a category; `null` if there is no valid answer. */
export async function generateFoodEncyclopedia(request: FoodEncyclopediaRequest): Promise<FoodEncyclopediaData | null> {
  const cached = readFoodEncyclopedia(request)
  if (cached) return cached

  const { type, category } = request
  const prompt = type === 'pairing' ? buildPairingPrompt(category) : buildFoodsPrompt(category)
  const data = await askAndParse({ prompt, label: 'AI Food Encyclopedia Error:' }, parseJsonAs(FoodEncyclopediaSchema))
  const entries = type === 'pairing' ? data?.pairings : data?.items
  // An empty answer is not cached: the category would be empty for a week.
  if (entries?.length) writeCached(getCacheKey(request), { timestamp: Date.now(), data })
  return data
}

const buildFoodsPrompt = (category: string) =>
  `你是一位专业的食物百科专家。请列出“${category}”类别下常见的 10 到 15 种食物。

只输出严格的 JSON，格式如下：
{
  "items": [{ "id": "唯一标识", "name": "食物名称", "tags": ["宜高血压", "忌高血糖", "高蛋白"], "desc": "核心功效" }]
}
- tags：宜忌人群或营养特点的短标签
- desc：用 15 到 20 字概括核心功效
- 信息务必准确`

const buildPairingPrompt = (category: string) =>
  `你是一位专业的食物搭配专家。请列出“${category}”类别下 8 到 12 组经典的食物搭配。

只输出严格的 JSON，格式如下：
{
  "pairings": [{ "id": "唯一标识", "foods": ["食物一", "食物二"], "benefit": "搭配效果", "isHarmful": false }]
}
- benefit：用 15 到 20 字说明搭配的效果
- isHarmful：相克或不宜同食的搭配为 true
- 以有益的搭配为主，包含 1 到 2 组不宜的搭配`
