import { parse } from 'valibot'
import { getUnreadableKeys, writeDefaultText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'
import { buyOffer, changeOffer, type HaggleResult, haggle, type PurchaseResult, refreshMarket } from './cricketMarket'
import {
  CRICKET_STORE_KEY,
  type Cricket,
  type CricketGame,
  CricketGameSchema,
  type CricketPart,
  type CricketSlot,
  type GamePhase,
} from './cricketRecords'
import {
  type AttributeStat,
  applyExperience,
  type BattleOutcome,
  createDefaultTournament,
  createStarterData,
  drawCatch,
  getBattleReward,
  raiseAttribute,
  type ScanReport,
  scanCricket,
} from './cricketRules'
import { CRICKET_TEXTS, type CricketLanguage, interpolate } from './cricketTexts'

/** The saved game. The functions below are the actions of the user. */
export const cyberCricketStore = storedValue<CricketGame>(CRICKET_STORE_KEY, CricketGameSchema, () =>
  parse(CricketGameSchema, {}),
)

/**
 * `change` applies its function again if another browser tab has saved the game meanwhile. So purchases and spent
 * points are also checked inside it.
 */
const { read, change } = cyberCricketStore

const setFields = (fields: Partial<CricketGame>) => void change((game) => ({ ...game, ...fields }))

/** Sets fields without an action of the user. If the saved game could not be read, changes only the one in memory. */
function setDefaultFields(fields: Partial<CricketGame>) {
  if (!getUnreadableKeys().includes(CRICKET_STORE_KEY)) setFields(fields)
  else writeDefaultText(CRICKET_STORE_KEY, JSON.stringify({ ...read(), ...fields }))
}

const changeCricket = (game: CricketGame, id: string, apply: (cricket: Cricket) => Cricket): CricketGame => ({
  ...game,
  myCrickets: game.myCrickets.map((cricket) => (cricket.id === id ? apply(cricket) : cricket)),
})

const findCricket = ({ myCrickets }: CricketGame, id: string | null) => myCrickets.find((cricket) => cricket.id === id)

export const getSelectedCricket = (game: CricketGame) => findCricket(game, game.selectedCricketId)

/** Adds the tournament to a save without one, and selects the first cricket if none is selected: battles need both. */
export function ensureDefaultEnvironment() {
  const game = read()
  const repairs: Partial<CricketGame> = {}
  if (!game.currentTournament) repairs.currentTournament = createDefaultTournament(game.language)
  const [first] = game.myCrickets
  if (first && !getSelectedCricket(game)) repairs.selectedCricketId = first.id
  if (Object.keys(repairs).length > 0) setDefaultFields(repairs)
}

/** Gives a new player the starter cricket and its parts. */
export function initMockData() {
  const { myCrickets, language } = read()
  if (myCrickets.length === 0) setDefaultFields(createStarterData(language))
}

export const setLanguage = (language: CricketLanguage) => setFields({ language })

/** Opens a screen of the game. Checks the market before it opens, so that it never shows old offers. */
export function setGamePhase(gamePhase: GamePhase) {
  if (gamePhase === 'MARKET') checkMarketStatus()
  setFields({ gamePhase })
}

export const selectCricket = (selectedCricketId: string) => setFields({ selectedCricketId })

/** Equips a part; the previous one goes to the inventory. */
export const equipPart = (cricketId: string, part: CricketPart) =>
  void change((game) => {
    const cricket = findCricket(game, cricketId)
    if (!cricket) return game
    const replaced = cricket.equippedParts[part.type]
    const parts = replaced ? [...game.myParts, replaced] : game.myParts
    return {
      ...changeCricket(game, cricketId, (current) => withPart(current, part.type, part)),
      myParts: parts.filter(({ id }) => id !== part.id),
    }
  })

export const unequipPart = (cricketId: string, slot: CricketSlot) =>
  void change((game) => {
    const part = findCricket(game, cricketId)?.equippedParts[slot]
    if (!part) return game
    return {
      ...changeCricket(game, cricketId, (cricket) => withPart(cricket, slot, null)),
      myParts: [...game.myParts, part],
    }
  })

export const withPart = (cricket: Cricket, slot: CricketSlot, part: CricketPart | null): Cricket => ({
  ...cricket,
  equippedParts: { ...cricket.equippedParts, [slot]: part },
})

export function getScanReport(game = read()): ScanReport {
  return scanCricket(getSelectedCricket(game), game.currentTournament, game.language)
}

export type CatchResult = { success: true; cricket: Cricket } | { success: false; error: string }

/** Pays for a scan, which may find a cricket. Only `adoptCaughtCricket` adds it to the user's crickets. */
export function catchCricket(cost: number, random = Math.random): CatchResult {
  const { credits, language } = read()
  const texts = CRICKET_TEXTS[language]
  if (credits < cost) return { success: false, error: interpolate(texts.NO_CREDITS, { cost }) }
  void change((game) => ({ ...game, credits: Math.max(0, game.credits - cost) }))
  const cricket = drawCatch(language, Date.now(), random)
  return cricket ? { success: true, cricket } : { success: false, error: texts.CATCH_FAILED }
}

export const adoptCaughtCricket = (cricket: Cricket) =>
  void change((game) => ({
    ...game,
    myCrickets: [...game.myCrickets, cricket],
    selectedCricketId: cricket.id,
  }))

export type BattleRewardResult = { xpGained: number; creditsGained: number; levelUps: number }

export function applyBattleReward(outcome: BattleOutcome): BattleRewardResult {
  const fighter = getSelectedCricket(read())
  if (!fighter) return { xpGained: 0, creditsGained: 0, levelUps: 0 }
  const { xp, credits } = getBattleReward(outcome)
  void change((game) => ({
    ...changeCricket(game, fighter.id, (cricket) => applyExperience(cricket, xp).cricket),
    credits: game.credits + credits,
  }))
  return { xpGained: xp, creditsGained: credits, levelUps: applyExperience(fighter, xp).levelUps }
}

/** Returns `false` if there is no point left to spend. */
export function spendAttributePoint(cricketId: string, stat: AttributeStat): boolean {
  const canSpend = (cricket: Cricket | undefined) => cricket !== undefined && cricket.attributePoints > 0
  if (!canSpend(findCricket(read(), cricketId))) return false
  void change((game) =>
    changeCricket(game, cricketId, (cricket) => (canSpend(cricket) ? raiseAttribute(cricket, stat) : cricket)),
  )
  return true
}

/** Starts a new market period if the last one is over, or if an offer is stale. */
export function checkMarketStatus(random = Math.random) {
  const { marketState, language } = read()
  const next = refreshMarket(marketState, language, Date.now(), random)
  if (next !== marketState) setFields({ marketState: next })
}

export function haggleItem(id: string, random = Math.random): HaggleResult {
  const { marketState, language } = read()
  const item = marketState.items.find((offer) => offer.id === id)
  const result = haggle(item, language, random)
  if (item && !item.haggled && !item.sold) {
    setFields({ marketState: changeOffer(marketState, id, { price: result.newPrice, haggled: true }) })
  }
  return result
}

export function buyMarketItem(id: string): PurchaseResult {
  const { result } = buyOffer(read(), id)
  if (result.success) void change((game) => buyOffer(game, id).game)
  return result
}
