/** Stores the card collection and the remaining draws of the day, and migrates both from an older version. */

import {
  array,
  fallback,
  type InferOutput,
  integer,
  maxValue,
  minValue,
  nullable,
  number,
  object,
  parse,
  pipe,
  safeParse,
  string,
  unknown,
} from 'valibot'
import { readText, removeText, writeDefaultText, writeText } from '@/platform/keyValueStore'
import { parseJsonOrThrow, saveValue, storedList, storedValue } from '@/platform/storedValue'
import { type CardDrawResult, type CardPityData, DAILY_DRAW_LIMIT } from './cardDraw'
import type { CollectibleCard } from './collectibleCard'
import { HEXAGRAM_CARDS } from './hexagramCards'
import { TRADITIONAL_CARDS } from './traditionalCards'

export const CARD_STORAGE_KEYS = {
  COLLECTION: 'solvane_card_collection_v2',
  PITY: 'solvane_card_pity_v2',
  DRAWS: 'solvane_card_draws_v2',
  LAST_DATE: 'solvane_last_draw_date_v2',
}
export const LEGACY_CARD_STORAGE_KEYS = {
  COLLECTION: 'solvane_card_collection',
  LAST_DATE: 'solvane_last_draw_date',
  DRAWS: 'solvane_remaining_draws',
}
const MIGRATED_KEY = 'solvane_migration_v2_completed'

const LEGACY_HEXAGRAM_CARD_IDS = new Map([
  ['h1', 'qian'],
  ['h2', 'kun'],
  ['h3', 'zhen'],
  ['h4', 'xun'],
  ['h5', 'xikan'],
  ['h6', 'xili'],
])

const Count = pipe(number(), integer(), minValue(0))
/** The older version saved cards without some of the fields. */
const CollectedCardSchema = object({
  cardId: string(),
  collectedAt: fallback(string(), () => new Date().toISOString()),
  count: fallback(pipe(Count, minValue(1)), 1),
})
export type CollectedCard = InferOutput<typeof CollectedCardSchema>
const PitySchema = object({
  streak: object({ sr: Count, ssr: Count }),
  lastSR: nullable(string()),
  lastSSR: nullable(string()),
})
const DrawsSchema = pipe(Count, maxValue(DAILY_DRAW_LIMIT))

export const cardCollection = storedList(CARD_STORAGE_KEYS.COLLECTION, CollectedCardSchema)
export const cardPity = storedValue<CardPityData>(CARD_STORAGE_KEYS.PITY, PitySchema, () => ({
  streak: { sr: 0, ssr: 0 },
  lastSR: null,
  lastSSR: null,
}))
export const remainingDraws = storedValue(CARD_STORAGE_KEYS.DRAWS, DrawsSchema, () => DAILY_DRAW_LIMIT)
const legacyDraws = storedValue(LEGACY_CARD_STORAGE_KEYS.DRAWS, DrawsSchema, () => DAILY_DRAW_LIMIT)

/** Increases the count of the card, or appends a new entry. */
function addCard(collection: readonly CollectedCard[], added: CollectedCard): CollectedCard[] {
  const isSame = ({ cardId }: CollectedCard) => cardId === added.cardId
  return collection.some(isSame)
    ? collection.map((entry) => (isSame(entry) ? { ...entry, count: entry.count + added.count } : entry))
    : [...collection, added]
}

export function initCards(now = new Date()) {
  // Before the draws are renewed, as the older version may have saved those that remain today.
  migrateLegacyCards()
  renewDailyDraws(now)
  // Also saves defaults, and repaired values in place of invalid ones.
  for (const stored of [cardCollection, cardPity, remainingDraws]) {
    const text = JSON.stringify(stored.read())
    if (readText(stored.key) !== text) writeDefaultText(stored.key, text)
  }
}

function renewDailyDraws(now = new Date()) {
  // The same format as in the older version, whose date may have been migrated.
  const today = now.toLocaleDateString()
  if (readText(CARD_STORAGE_KEYS.LAST_DATE) === today) return
  void writeText(CARD_STORAGE_KEYS.LAST_DATE, today)
  void remainingDraws.write(DAILY_DRAW_LIMIT)
}

function migrateLegacyCards() {
  if (readText(MIGRATED_KEY)) return
  const text = readText(LEGACY_CARD_STORAGE_KEYS.COLLECTION)
  try {
    if (text) importLegacyCards(text)
    void writeText(MIGRATED_KEY, 'true')
  } catch (error) {
    console.error('数据迁移失败', error)
  }
}

/** Writes everything in the same tick as the flag, so that the store saves all of it in one transaction if it can. */
function importLegacyCards(text: string) {
  const legacy = parse(array(unknown()), parseJsonOrThrow(text)).flatMap((item) => {
    const { success, output } = safeParse(CollectedCardSchema, item)
    return success ? { ...output, cardId: LEGACY_HEXAGRAM_CARD_IDS.get(output.cardId) ?? output.cardId } : []
  })
  // If the disk is too full for the whole transaction, the store still saves the keys that fit, such as the small flag.
  // Without the flag, the next open retries the migration.
  void saveValue(cardCollection, legacy.reduce(addCard, cardCollection.read())).then((isSaved) => {
    if (isSaved) console.info('旧版数据迁移成功')
    else void removeText(MIGRATED_KEY)
  })
  const lastDate = readText(LEGACY_CARD_STORAGE_KEYS.LAST_DATE)
  if (lastDate && !readText(CARD_STORAGE_KEYS.LAST_DATE)) {
    void writeText(CARD_STORAGE_KEYS.LAST_DATE, lastDate)
    void remainingDraws.write(legacyDraws.read())
  }
}

export function recordDraw({ card, updatedPityData }: CardDrawResult, now = new Date()) {
  void cardPity.write(updatedPityData)
  void remainingDraws.change((draws) => Math.max(0, draws - 1))
  if (!card) return
  const drawn = { cardId: card.id, collectedAt: now.toISOString(), count: 1 }
  void cardCollection.change((collection) => addCard(collection, drawn))
}

/** Counts the different cards, without duplicates. */
export function collectionStats(collection: readonly CollectedCard[]) {
  const owned = new Set(collection.map(({ cardId }) => cardId))
  const count = (cards: readonly CollectibleCard[]) => cards.filter(({ id }) => owned.has(id)).length
  return { traditional: count(TRADITIONAL_CARDS), hexagram: count(HEXAGRAM_CARDS) }
}
