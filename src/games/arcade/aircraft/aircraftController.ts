/** State and actions of an aircraft battle. The screen re-renders only if `AircraftView` changes, not each frame. */

import { endArcadeGame } from '@/services/games/endArcadeGame'
import { gameEvents } from '@/services/games/eventBus'
import { FIRST_PLAYER_LEVEL, type PlayerLevel } from '@/services/games/gameLevels'
import { clamp } from '@/utils/numbers'
import { observable } from '@/utils/observable'
import {
  AIRCRAFT_DIFFICULTIES,
  type AircraftBattleState,
  type AircraftDifficultyId,
  centreOf,
  createAircraftBattle,
  type Direction,
  type Field,
  placePlane,
  releaseBomb,
  stepAircraftBattle,
} from './aircraftRules'

const GAME_ID = 'aircraft_battle'
/**
 * The fastest bullet flies 560 pixels per second, so it moves at most 28 in such a step. That is
 * less than the plane's height of 40, so it can't jump over the plane between two overlap tests.
 */
const LONGEST_STEP_SEC = 0.05

export type EndReason = 'completed' | 'terminated' | 'defeated'

type Counters = Pick<AircraftBattleState, 'score' | 'kills' | 'coins' | 'lives' | 'bombStock'> & { secondsLeft: number }
export type AircraftView = Counters & {
  phase: 'menu' | 'playing' | 'paused' | 'ended'
  difficulty: AircraftDifficultyId
  /** Only valid in the phase `ended`. */
  endReason: EndReason
  /** The user's level over all games, updated at the end of each battle. */
  level: PlayerLevel
}
type Point = { x: number; y: number }

function toCounters(
  { score, kills, coins, lives, bombStock, elapsedSec }: AircraftBattleState,
  difficulty: AircraftDifficultyId,
): Counters {
  // Rounded up, so a battle of 90 seconds still shows 1 after 89.2 and shows 0 only when its time
  // is up. The limit at 0 matters if a shorter difficulty is chosen after a long battle: 60 - 90
  // would give -30.
  const secondsLeft = Math.max(0, Math.ceil(AIRCRAFT_DIFFICULTIES[difficulty].durationSec - elapsedSec))
  return { score, kills, coins, lives, bombStock, secondsLeft }
}

export function createAircraftController(random = Math.random) {
  /** Until the screen reports its size. */
  let field: Field = { width: 360, height: 620 }
  // Each step changes this object in place, and a new start replaces it. A reference from
  // `readBattle` is therefore outdated after a restart and must be read again.
  let battle = createAircraftBattle(AIRCRAFT_DIFFICULTIES.normal, field)
  const heldDirections = new Set<Direction>()
  /** The finger that drags the plane, and its offset from the plane's centre. */
  let currentDrag: (Point & { finger: number }) | undefined
  const { read, change, subscribe } = observable<AircraftView>({
    ...toCounters(battle, 'normal'),
    phase: 'menu',
    difficulty: 'normal',
    endReason: 'completed',
    level: FIRST_PLAYER_LEVEL,
  })

  const isPlaying = () => read().phase === 'playing'
  const getDifficulty = () => AIRCRAFT_DIFFICULTIES[read().difficulty]
  const updateView = () =>
    change((view) => {
      const counters = toCounters(battle, view.difficulty)
      const names = Object.keys(counters) as (keyof Counters)[]
      // Between two full seconds, without a hit or a pickup, the counters are equal and the old
      // object is returned. Its identity thus tells that nothing changed.
      return names.every((name) => counters[name] === view[name]) ? view : { ...view, ...counters }
    })
  const endAircraftBattle = (endReason: EndReason) => {
    // Both the user and the last step can end a battle. The phase becomes `ended` before anything
    // is reported, so a second call stops here and one battle is reported once.
    if (!isPlaying() && read().phase !== 'paused') return
    change((view) => ({ ...view, phase: 'ended', endReason }))
    // Copied before the report, which keeps these values even if a new battle has replaced this
    // one by then.
    const { score, coins, elapsedSec } = battle
    const isWin = endReason === 'completed'
    endArcadeGame({
      gameId: GAME_ID,
      playedMs: elapsedSec * 1000,
      report: (duration) => {
        // Defeats and terminated battles are also sent as completed games, with `isWin` false. A
        // win sends `gameWon` in addition.
        gameEvents.gameCompleted({ gameId: GAME_ID, score, duration, isWin })
        if (isWin) gameEvents.gameWon({ gameId: GAME_ID, score })
        if (coins > 0) gameEvents.coinsEarned(coins)
      },
      show: ({ totalLevel, totalLevelName, totalPoints }) =>
        change((view) => ({ ...view, level: { level: totalLevel, levelName: totalLevelName, totalPoints } })),
    })
    // The frame that ends a battle calls this function instead of `updateView`, so the counters of
    // its last step would otherwise not reach the view.
    updateView()
  }
  const pause = () => {
    // After a pause the finger must begin a new drag, because `drag` ignores fingers without one.
    currentDrag = undefined
    if (isPlaying()) change((view) => ({ ...view, phase: 'paused' }))
  }

  return {
    read,
    subscribe,
    readBattle: (): Readonly<AircraftBattleState> => battle,
    setField(next: Field) {
      // The plane isn't moved here. The next step clamps it into the new field, since `steerPlane`
      // places it even if no direction is held.
      field = next
    },
    setDifficulty(difficulty: AircraftDifficultyId) {
      change((view) => ({ ...view, difficulty }))
      // Must follow the change of difficulty, from which it derives the remaining time: before a
      // battle, going from normal to hard turns 90 into 120.
      updateView()
    },
    startAircraftBattle() {
      battle = createAircraftBattle(getDifficulty(), field)
      heldDirections.clear()
      currentDrag = undefined
      change((view) => ({ ...view, phase: 'playing', endReason: 'completed' }))
      gameEvents.gameStarted({ gameId: GAME_ID, difficulty: read().difficulty })
      updateView()
    },
    endAircraftBattle,
    pause,
    resume: () => change((view) => (view.phase === 'paused' ? { ...view, phase: 'playing' } : view)),
    press: (direction: Direction) => void heldDirections.add(direction),
    // Works in each phase, so a direction released during a pause is no longer held after it.
    release: (direction: Direction) => void heldDirections.delete(direction),
    bomb() {
      // The phase is tested first, because `releaseBomb` would already use up a bomb. With three
      // enemies on normal it adds floor(12 * 3 * 1.2) = 43 points.
      if (!isPlaying() || !releaseBomb(battle, getDifficulty())) return
      // Unlike a step, `releaseBomb` has no `onScore` callback, so the new score is announced
      // here.
      gameEvents.scoreUpdated(battle.score)
      updateView()
    },
    beginDrag(finger: number, { x, y }: Point) {
      if (currentDrag || !isPlaying()) return
      const centre = centreOf(battle.player)
      // Keeps the plane from jumping to the finger. If its centre is at x = 180 and the finger
      // lands at 190, the offset is 10; moving the finger to 200 puts the centre at 190.
      currentDrag = { finger, x: x - centre.x, y: y - centre.y }
    },
    drag(finger: number, { x, y }: Point) {
      if (currentDrag?.finger !== finger || !isPlaying()) return
      const { w, h } = battle.player
      placePlane(battle.player, { x: x - currentDrag.x - w / 2, y: y - currentDrag.y - h / 2 }, field)
    },
    endDrag(finger: number) {
      if (currentDrag?.finger === finger) currentDrag = undefined
    },
    /** Called in each frame with the time since the last. Limits it, so that nothing jumps after a gap. */
    runAircraftFrame(elapsedMs: number) {
      // Advances the battle whatever the phase is, so the caller must run frames only while it is
      // `playing`.
      const outcome = stepAircraftBattle(battle, clamp(elapsedMs / 1000, 0, LONGEST_STEP_SEC), {
        difficulty: getDifficulty(),
        field,
        heldDirections,
        random,
        onScore: (score) => gameEvents.scoreUpdated(score),
      })
      if (outcome) endAircraftBattle(outcome)
      else updateView()
    },
  }
}
export type AircraftController = ReturnType<typeof createAircraftController>
