/** The format of the saved game: crickets, parts, the black market, and the screen that is open. */

import {
  array,
  boolean,
  fallback,
  type GenericSchema,
  type InferOutput,
  minValue,
  nullable,
  number,
  object,
  optional,
  picklist,
  pipe,
  safeInteger,
  string,
  transform,
  unknown,
} from 'valibot'
import { listOfRecords } from '@/platform/storedValue'
import { normalizeCricketLanguage } from './cricketTexts'

export const CRICKET_STORE_KEY = 'solvane_cyber_cricket_store_v1'

export const CRICKET_SLOTS = ['JAW', 'LEG', 'CORE', 'SHELL'] as const
export type CricketSlot = (typeof CRICKET_SLOTS)[number]

export const PART_RARITIES = ['common', 'rare', 'epic', 'legendary'] as const
export type PartRarity = (typeof PART_RARITIES)[number]

const GAME_PHASES = ['MENU', 'SCANNING', 'BATTLE', 'GARAGE', 'MARKET', 'RESULT'] as const
export type GamePhase = (typeof GAME_PHASES)[number]

const whole = pipe(number(), safeInteger())
const atLeast = (low: number) => pipe(whole, minValue(low))

/** Replaces a missing or invalid value with a default, so that the other fields stay valid. */
const orElse = <T>(schema: GenericSchema<unknown, T>, defaultValue: T) =>
  fallback(optional(schema, defaultValue), defaultValue)

const PartSchema = object({
  id: string(),
  name: string(),
  type: picklist(CRICKET_SLOTS),
  description: string(),
  rarity: picklist(PART_RARITIES),
  tflops: whole,
  load: whole,
  attack: optional(whole),
  defense: optional(whole),
  speed: optional(whole),
  hpBonus: optional(whole),
})
export type CricketPart = InferOutput<typeof PartSchema>

/** An invalid part is dropped, but its cricket stays. */
const SlotSchema = orElse(nullable(PartSchema), null)

const CricketSchema = object({
  id: string(),
  name: string(),
  level: atLeast(1),
  exp: atLeast(0),
  attributePoints: orElse(atLeast(0), 0),
  baseTflops: whole,
  baseLoad: whole,
  baseHp: whole,
  baseAttack: whole,
  baseDefense: whole,
  baseSpeed: whole,
  equippedParts: object({ JAW: SlotSchema, LEG: SlotSchema, CORE: SlotSchema, SHELL: SlotSchema }),
})
export type Cricket = InferOutput<typeof CricketSchema>

/** Only the tier and the limits are used so far: every victory earns the same credits, whatever the prize. */
const TournamentSchema = object({
  id: string(),
  tier: string(),
  name: string(),
  description: string(),
  maxTflops: atLeast(1),
  maxLoad: atLeast(1),
  prize: whole,
  enemyId: string(),
})
export type Tournament = InferOutput<typeof TournamentSchema>

const MarketItemSchema = object({
  id: string(),
  part: PartSchema,
  price: atLeast(0),
  /** The price before the flash sale. */
  originalPrice: optional(whole),
  /** The part that an offer without a price asks for. */
  tradeRequirement: optional(object({ type: picklist(CRICKET_SLOTS), rarity: picklist(PART_RARITIES) })),
  haggled: boolean(),
  sold: boolean(),
})
export type MarketItem = InferOutput<typeof MarketItemSchema>
export type TradeRequirement = NonNullable<MarketItem['tradeRequirement']>

const FlashSaleSchema = object({ active: boolean(), multiplier: number(), sloganKey: string() })
export type FlashSale = InferOutput<typeof FlashSaleSchema>
export const NO_FLASH_SALE: FlashSale = { active: false, multiplier: 1, sloganKey: '' }

const MarketSchema = object({
  isOpen: boolean(),
  reasonKey: optional(string(), ''),
  nextRefresh: number(),
  flashSale: orElse(FlashSaleSchema, NO_FLASH_SALE),
  items: array(MarketItemSchema),
})
export type MarketState = InferOutput<typeof MarketSchema>

const NO_MARKET: MarketState = { isOpen: false, reasonKey: '', nextRefresh: 0, flashSale: NO_FLASH_SALE, items: [] }

export const CricketGameSchema = object({
  language: optional(pipe(unknown(), transform(normalizeCricketLanguage)), 'zh-CN'),
  gamePhase: orElse<GamePhase>(picklist(GAME_PHASES), 'MENU'),
  credits: orElse(atLeast(0), 1000),
  myCrickets: listOfRecords(CRICKET_STORE_KEY, CricketSchema),
  myParts: listOfRecords(CRICKET_STORE_KEY, PartSchema),
  selectedCricketId: orElse(nullable(string()), null),
  currentTournament: orElse(nullable(TournamentSchema), null),
  marketState: orElse(MarketSchema, NO_MARKET),
  /** `battleLog` and `enemyCricket` are not used, but are part of the saved format. */
  battleLog: orElse(array(unknown()), []),
  enemyCricket: orElse(nullable(unknown()), null),
})
export type CricketGame = InferOutput<typeof CricketGameSchema>

export type CricketStats = Record<'hp' | 'attack' | 'defense' | 'speed' | 'tflops' | 'load', number>
