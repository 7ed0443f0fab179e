/** Stores the fishing game. If a field is invalid, only that field falls back to its default. */

import { type GenericSchema, looseObject, optional, pipe, safeParse, string, transform, unknown } from 'valibot'
import { readText } from '@/platform/keyValueStore'
import { isRecord, listOfRecords, parseJson, storedValue } from '@/platform/storedValue'
import { parseNumber } from '@/utils/numbers'
import { type CatchRarity, FISHING_BAITS, FISHING_FISH, FISHING_LAKES, FISHING_RODS, findRow } from './fishingCatalogue'
import {
  chooseRod,
  type FishingCatch,
  type FishingInventory,
  type FishingSave,
  MAX_FISHING_MESSAGES,
  newFishingSave,
  newInventory,
  STARTING_MONEY,
} from './fishingRules'
import { FISH_RARITY_LABELS } from './fishRarities'

const SAVE_KEY = 'fishingGameSave_v3'
const OLDER_KEYS = ['fishingGameSave_v2', 'fishingGameSave']

/** Returns a number that isn't negative. */
function toAmount(value: unknown, fallback: number): number {
  const amount = typeof value === 'string' ? parseNumber(value) : value
  return Math.max(0, typeof amount === 'number' && Number.isFinite(amount) ? amount : fallback)
}
const toWholeNumber = (value: unknown, fallback: number) => Math.floor(toAmount(value, fallback))
const isText = (value: unknown) => typeof value === 'string'
const toTexts = (value: unknown, fallback: string[]) => (Array.isArray(value) ? value.filter(isText) : fallback)

function toInventory(value: unknown): FishingInventory {
  const defaults = newInventory()
  if (!isRecord(value)) return defaults
  const { rods, bait, gear } = value
  return {
    rods: toTexts(rods, defaults.rods),
    bait: isRecord(bait)
      ? Object.fromEntries(Object.entries(bait).map(([id, count]) => [id, toWholeNumber(count, 0)]))
      : defaults.bait,
    gear: toTexts(gear, defaults.gear),
  }
}

const isRarity = (value: unknown): value is CatchRarity => isText(value) && Object.hasOwn(FISH_RARITY_LABELS, value)

/** Catches of older versions have only a name and a price. */
function toCatch(stored: { name: string } & Record<string, unknown>): FishingCatch {
  const fish = Object.values(FISHING_FISH).find(({ name }) => name === stored.name)
  return {
    ...stored,
    id: toAmount(stored.id, 0),
    rarity: isRarity(stored.rarity) ? stored.rarity : (fish?.rarity ?? 'common'),
    basePrice: toAmount(stored.basePrice, fish?.basePrice ?? 0),
    price: toAmount(stored.price, 0),
    exp: toAmount(stored.exp, fish?.exp ?? 0),
    icon: isText(stored.icon) ? stored.icon : fish?.icon,
    emoji: isText(stored.emoji) ? stored.emoji : undefined,
    description: isText(stored.description) ? stored.description : undefined,
  }
}

/** A field of the save. `read` is called with `null` if it is missing. */
const field = <T>(read: (value: unknown) => T) => optional(pipe(unknown(), transform(read)), null)

const FieldsSchema: GenericSchema<unknown, FishingSave> = looseObject({
  money: field((value) => toAmount(value, STARTING_MONEY)),
  level: field((value) => Math.max(1, toWholeNumber(value, 1))),
  exp: field((value) => toAmount(value, 0)),
  currentLake: field((value) => findRow(FISHING_LAKES, value)?.id ?? null),
  currentRod: field((value) => findRow(FISHING_RODS, value)?.id ?? 'rod1'),
  currentBait: field((value) => findRow(FISHING_BAITS, value)?.id ?? null),
  inventory: field(toInventory),
  caughtFish: listOfRecords(SAVE_KEY, pipe(looseObject({ name: string() }), transform(toCatch))),
  messages: field((value) => toTexts(value, []).slice(0, MAX_FISHING_MESSAGES)),
})

/** Older versions selected the last rod that was bought, even a weak one. */
const selectStrongestRod = (save: FishingSave): FishingSave => ({
  ...save,
  currentRod: chooseRod([...save.inventory.rods, save.currentRod]),
})
const FishingSaveSchema = pipe(FieldsSchema, transform(selectStrongestRod))

/** Returns `undefined` if `stored` is not a saved game. */
function sanitizeFishingSave(stored: unknown): FishingSave | undefined {
  const result = safeParse(FishingSaveSchema, stored)
  return result.success ? result.output : undefined
}

/**
 * Used if there is no valid save: migrates that of an older version, or returns a new game. If the current version has
 * saved already, the older save is not used, as it would bring back a game that the user has long continued.
 */
function loadFishingSave(): FishingSave {
  const olderText = readText(SAVE_KEY) ? undefined : OLDER_KEYS.map(readText).find(Boolean)
  const olderSave = sanitizeFishingSave(parseJson(olderText))
  if (olderSave) return olderSave
  if (olderText || readText(SAVE_KEY)) console.error('Failed to load fishing game save')
  return newFishingSave()
}

export const fishingSave = storedValue(SAVE_KEY, FishingSaveSchema, loadFishingSave)

/** Applies a change to the game. If saving fails, the game continues in memory. */
export async function changeFishingSave(apply: (save: FishingSave) => FishingSave) {
  if (!(await fishingSave.change(apply))) console.error('Failed to save fishing game state')
}
