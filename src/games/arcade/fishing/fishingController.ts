import { getUnreadableKeys } from '@/platform/keyValueStore'
import { gameEvents } from '@/services/games/eventBus'
import { observable } from '@/utils/observable'
import type { FishingLake } from './fishingCatalogue'
import {
  addFishingMessage,
  buyFishingItem,
  type Cast,
  drawCast,
  enterLake,
  type FishingMiss,
  type FishingPurchase,
  type FishingSave,
  landCast,
  type NewCatch,
  prepareCast,
  sellAllFish,
  sellFishByName,
  spendBait,
} from './fishingRules'
import { changeFishingSave, fishingSave } from './fishingSave'

export const CAST_MS = 1500

/** The current or last cast. It isn't saved, unlike the rest of the game. */
export type CastView = { isPending?: boolean; caught?: NewCatch; missed?: FishingMiss }
type FishingView = CastView & { showsLog: boolean }

export function createFishingController(random = Math.random) {
  const { read, change, subscribe } = observable<FishingView>({ showsLog: true })
  let castTimer: ReturnType<typeof setTimeout> | undefined

  const showCast = (cast: CastView) => change(({ showsLog }) => ({ showsLog, ...cast }))
  /** Applies an action. If it is rejected, only the messages change, and the log opens to show the reason. */
  const attempt = (action: (save: FishingSave) => FishingSave) => {
    const before = fishingSave.read()
    void changeFishingSave(action)
    const after = fishingSave.read()
    const changed = (Object.keys(after) as (keyof FishingSave)[]).filter((field) => after[field] !== before[field])
    const isRejected = changed.length === 1 && changed[0] === 'messages'
    if (isRejected) change((view) => ({ ...view, showsLog: true }))
  }
  const finishCast = (cast: Cast) => {
    const result = drawCast(cast, random)
    const { caught, missed } = result
    const now = Date.now()
    void changeFishingSave((save) => landCast(save, result, now))
    showCast({ caught, missed })
    // The coins of a fish are reported now and again when it is sold, those of other finds only then.
    if (caught && caught.rarity !== 'strange') gameEvents.coinsEarned(caught.price)
  }
  const sell = (action: (save: FishingSave) => FishingSave) => {
    const moneyBefore = fishingSave.read().money
    void changeFishingSave(action)
    const earned = fishingSave.read().money - moneyBefore
    if (earned > 0) gameEvents.coinsEarned(earned)
  }

  return {
    read,
    subscribe,
    /** Saves a new or migrated game at once, but never overwrites one that could not be read. */
    open() {
      if (!getUnreadableKeys().includes(fishingSave.key)) void changeFishingSave((save) => save)
    },
    /** Cancels a pending cast, whose bait is lost. */
    close() {
      clearTimeout(castTimer)
      showCast({})
    },
    castLine() {
      if (read().isPending) return
      const cast = prepareCast(fishingSave.read())
      if ('problem' in cast) {
        attempt((save) => addFishingMessage(save, cast.problem))
        return
      }
      void changeFishingSave((save) => spendBait(save, cast.bait))
      showCast({ isPending: true })
      castTimer = setTimeout(finishCast, CAST_MS, cast)
    },
    enterLake: (lake: FishingLake) => attempt((save) => enterLake(save, lake)),
    buyFishingItem: (purchase: FishingPurchase) => attempt((save) => buyFishingItem(save, purchase)),
    sellFishByName: (name: string) => sell((save) => sellFishByName(save, name)),
    sellAllFish: () => sell(sellAllFish),
    toggleLog: () => change((view) => ({ ...view, showsLog: !view.showsLog })),
  }
}
export type FishingController = ReturnType<typeof createFishingController>
