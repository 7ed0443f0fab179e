import {
  clampTotemScore,
  findSharedTags,
  TOTEM_ANIMALS,
  TOTEM_CRYSTALS,
  TOTEM_PLANTS,
} from '@/services/catalogue/totems'
import type { TotemGuardianResult } from '@/services/profile/userProfile'
import { sum } from '@/utils/numbers'
import { type AnimalId, type PlantId, TOTEM_QUESTIONS, type TotemDimension } from './totemQuestions'

/** The ids of the chosen options, by question id. */
type TotemAnswers = Record<number, string>

/** The most that an option adds to the score of its dimension. */
const MAX_OPTION_POINTS = 3
const MAX_CRYSTALS = 2

/** Determines the totems with the most points. Ignores answers that are not options of their question. */
export function scoreTotemTest(answers: TotemAnswers): TotemGuardianResult {
  const chosen = TOTEM_QUESTIONS.flatMap(({ id, dimension, options }) =>
    options.filter((option) => option.id === answers[id]).map((option) => ({ ...option, dimension })),
  )
  const animal = findHighest(TOTEM_ANIMALS, (id) => sum(chosen.map((option) => option.animal[id] ?? 0)))
  const plant = findHighest(TOTEM_PLANTS, (id) => sum(chosen.map((option) => option.plant[id] ?? 0)))
  const scoreDimension = (dimension: TotemDimension) => {
    const isOfDimension = (each: { dimension: TotemDimension }) => each.dimension === dimension
    const maxPoints = TOTEM_QUESTIONS.filter(isOfDimension).length * MAX_OPTION_POINTS
    const reached = sum(chosen.filter(isOfDimension).map(({ points }) => points))
    return clampTotemScore((reached / maxPoints) * 100)
  }
  const crystals = TOTEM_CRYSTALS.map((crystal) => ({
    id: crystal.id,
    fit: findSharedTags(crystal, animal, plant).length,
  }))
    .filter(({ fit }) => fit > 0)
    .sort((a, b) => b.fit - a.fit)
    .slice(0, MAX_CRYSTALS)
  return {
    version: 1,
    animalId: animal.id,
    plantId: plant.id,
    dimensionScores: {
      traits: scoreDimension('traits'),
      emotions: scoreDimension('emotions'),
      expectations: scoreDimension('expectations'),
    },
    recommendedCrystals: crystals.length > 0 ? crystals.map(({ id }) => id) : ['clearQuartz'],
    symbolId: SYMBOL_OF_ANIMAL[animal.id] ?? SYMBOL_OF_PLANT[plant.id] ?? 'seedOfLife',
    answers,
    lastUpdated: new Date().toISOString(),
  }
}

const SYMBOL_OF_ANIMAL: Partial<Record<AnimalId, string>> = { eagle: 'hexagram', dolphin: 'spiral' }
const SYMBOL_OF_PLANT: Partial<Record<PlantId, string>> = { bamboo: 'triskelion', rose: 'ankh' }

const findHighest = <Item extends { id: string }>(items: readonly Item[], score: (id: Item['id']) => number) =>
  items.reduce((best, item) => (score(item.id) > score(best.id) ? item : best))
