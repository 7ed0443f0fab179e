import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { analyzeFoodNutrition } from '@/services/prompts/foodTools'
import {
  DEFAULT_NUTRITION_BY_FOOD_CATEGORY,
  dietLogStore,
  FOOD_CATEGORY_LABELS,
  type FoodCategory,
  type Nutrients,
} from '@/services/wellness/dietLog'
import { useDebounced } from '@/ui/hooks/useDebounced'

const MIN_NAME_LENGTH = 2
const DEBOUNCE_MS = 800
/** How long a slow AI may delay adding the food. */
const MAX_DELAY_MS = 5000

/** The nutrition of 100 g. An AI answer with little confidence has the source `estimate`. */
type FoodFacts = { nutrition: Nutrients; source: 'ai' | 'estimate'; notes: string }

/** The latest result, for a reopened sheet: the cache has only the nutrition, not the notes or the confidence. */
let lastLookup: { question: string; facts: FoodFacts } | undefined
export const clearLookup = () => {
  lastLookup = undefined
}

type Food = { name: string; foodCategory: FoodCategory; bodyType: string }

/**
 * Looks up a food when the user pauses while typing its name: first in the cache, then with the AI. Waits for an input
 * method that is still composing. Without a result, `nutrition` has the default values of the category.
 */
export function useFoodLookup({ name, foodCategory, bodyType }: Food, isComposing: boolean) {
  const question = isComposing || name.trim().length < MIN_NAME_LENGTH ? '' : `${foodCategory}|${name}`
  const isAsked = useDebounced(question, DEBOUNCE_MS) === question && question !== ''
  const { answer, status } = useAiAnswer<FoodFacts>({
    id: isAsked ? `food_nutrition|${question}` : 'food_nutrition',
    auto: isAsked,
    read: () => {
      if (isAsked && lastLookup?.question === question) return lastLookup.facts
      const cached = isAsked && dietLogStore.getNutritionFromCache(name, foodCategory)
      return cached ? { nutrition: cached, source: cached.source, notes: '' } : undefined
    },
    ask: async () => {
      const facts = await analyzeFoodNutrition({ name, foodCategory: FOOD_CATEGORY_LABELS[foodCategory], bodyType })
      return (
        facts && {
          nutrition: {
            calories: facts.caloriesPer100g,
            protein: facts.proteinPer100g,
            fat: facts.fatPer100g,
            carbs: facts.carbsPer100g,
          },
          source: facts.confidence === 'high' ? 'ai' : 'estimate',
          notes: facts.notes,
        }
      )
    },
    keep: (facts) => {
      lastLookup = { question, facts }
      // The cache doesn't record the confidence: the source is always `ai`.
      dietLogStore.saveNutritionCache(name, foodCategory, { ...facts.nutrition, source: 'ai' })
    },
  })
  const isRunning = isAsked && status === 'waiting'
  // Becomes the running question once it has been running for this long.
  const slowQuestion = useDebounced(isRunning ? question : '', MAX_DELAY_MS)
  return {
    isRunning,
    /** Whether adding the food must wait for the AI. */
    delaysSaving: isRunning && slowQuestion !== question,
    found: isAsked ? answer : undefined,
    nutrition:
      isAsked && !isRunning ? (answer?.nutrition ?? DEFAULT_NUTRITION_BY_FOOD_CATEGORY[foodCategory]) : undefined,
  }
}
