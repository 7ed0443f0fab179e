import type { ChakraId } from '@/services/profile/userProfile'
import { CHAKRAS, type ChakraState, getChakraState } from '@/services/wellness/chakras'
import type { MoodType } from '@/services/wellness/moodDiary'
import { FLOWER_CHAKRAS, FLOWERS, type Flower } from './flowerCatalogue'

export const CHAKRA_NAMES_ZH = Object.fromEntries(CHAKRAS.map(({ id, name }) => [id, name])) as Record<ChakraId, string>

export function flowerMatchesMood(mood: string, { moodMatch }: Pick<Flower, 'moodMatch'>) {
  const query = mood.trim().toLowerCase()
  return moodMatch
    .map((phrase) => phrase.trim().toLowerCase())
    .some((phrase) => phrase.includes(query) || query.includes(phrase))
}

/** For the prompt. */
const STATE_WORDS: Readonly<Record<ChakraState, string>> = {
  underactive: '偏弱',
  balanced: '波动',
  overactive: '偏强',
}

/** The two chakras with the most extreme scores, and a summary of the first three for AI. Ignores invalid scores. */
export function describeChakraFocus(scores: unknown) {
  const entries = typeof scores === 'object' && scores !== null ? Object.entries(scores) : []
  const strongest = entries
    .filter((entry): entry is [ChakraId, number] => Number.isFinite(entry[1]))
    .map(([id, value]) => ({ id, score: Math.round(value) }))
    .sort((a, b) => Math.abs(b.score) - Math.abs(a.score))
  return {
    focus: strongest.slice(0, 2).map(({ id }) => id),
    summary: strongest
      .slice(0, 3)
      .map(({ id, score }) => `${CHAKRA_NAMES_ZH[id]} ${STATE_WORDS[getChakraState(score)]}(${score})`)
      .join('，'),
    hasStatus: strongest.length > 0,
  }
}

/** The fields of a `FlowerRecord` that the choice depends on. */
type EarlierFlower = { mood: string; flower: { id: string }; timestamp: number }

const RECENT_LIMIT = 6
/** Subtracted from a flower's weight if it was the last, second last … flower for the same mood. */
const RECENT_COSTS = [2.6, 1.4, 1.4, 0.7, 0.7, 0.7]
/** Also subtracted if the last three for the mood, or all if there are fewer, were this flower. */
const STREAK_COST = 4
const STREAK_LENGTH = 3
const MOOD_BONUS = 4
const CHAKRA_BONUS = 1.6
const SUGGESTION_BONUS = 0.8
const MAX_RANDOM_BONUS = 0.9
/** Flowers with a lower weight are never picked. */
const MIN_WEIGHT = 0.15

/** Picks a flower at random, but prefers those that suit the mood and the chakras, and avoids recent ones. */
export function chooseFlower(
  mood: string,
  suggestedId: string,
  chakraScores: unknown,
  records: readonly EarlierFlower[],
): Flower {
  const { focus } = describeChakraFocus(chakraScores)
  const recent = records
    .filter((record) => record.mood === mood)
    .toSorted((a, b) => b.timestamp - a.timestamp)
    .slice(0, RECENT_LIMIT)
    .map(({ flower }) => flower.id)
  // True even after a single flower, so that the second one for a mood is rarely the same.
  const isStreak = recent.slice(0, STREAK_LENGTH).every((id) => id === recent[0])

  const weigh = (flower: Flower) => {
    const matchingChakras = focus.filter((chakra) => FLOWER_CHAKRAS[flower.id]?.includes(chakra))
    const bonus =
      (flowerMatchesMood(mood, flower) ? MOOD_BONUS : 0) +
      matchingChakras.length * CHAKRA_BONUS +
      (flower.id === suggestedId ? SUGGESTION_BONUS : 0)
    const recentCost = RECENT_COSTS[recent.indexOf(flower.id)] ?? 0
    const streakCost = isStreak && flower.id === recent[0] ? STREAK_COST : 0
    return 1 + bonus - (recentCost + streakCost) + Math.random() * MAX_RANDOM_BONUS
  }
  const weighted = FLOWERS.map((flower): [Flower, number] => [flower, weigh(flower)])
  return pickWeightedFlower(weighted.filter(([, weight]) => weight > MIN_WEIGHT))
}

/** Picks at random; a flower with twice the weight is twice as likely. */
export function pickWeightedFlower(weighted: readonly (readonly [Flower, number])[]): Flower {
  let remaining = Math.random() * weighted.reduce((sum, [, weight]) => sum + weight, 0)
  for (const [flower, weight] of weighted) {
    remaining -= weight
    if (remaining <= 0) return flower
  }
  return weighted.at(-1)![0]
}

const MOOD_WORDS: readonly [MoodType, RegExp][] = [
  ['anxious', /焦灼|焦虑|不安|紧绷|担心/],
  ['sad', /低落|悲伤|孤独|释怀|失落|怀念/],
  ['tired', /压力|疲惫|乏力|倦怠|累/],
  ['angry', /生气|愤怒|烦躁/],
  ['excited', /期待|转机|勇气|振作/],
  ['happy', /喜悦|开心|轻松|平静|安定/],
]

/** Guesses the type of a mood from its text, for the mood diary. */
export const moodTypeFromText = (text: string): MoodType =>
  MOOD_WORDS.find(([, words]) => words.test(text))?.[0] ?? 'calm'
