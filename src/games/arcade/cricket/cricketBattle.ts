/** The rules of a battle. It runs automatically: the user can only overclock the cricket before it begins. */

import { clamp } from '@/utils/numbers'
import { drawBetween } from '@/utils/random'
import type { CricketStats } from './cricketRecords'
import type { BattleOutcome, Random } from './cricketRules'
import { CRICKET_TEXTS, type CricketLanguage, interpolate } from './cricketTexts'

export const COUNTDOWN_STEP_MS = 1000
export const TURN_MS = 1500
const COUNTDOWN_SECONDS = 5

/** In percent. */
const MAX_VOLTAGE = 120
const VOLTAGE_STEP = 5
export const OVERLOAD_VOLTAGE = 100
const BOOST_VOLTAGE = 80

const LOG_LENGTH = 5

/** The enemy's values in the lowest tier. Its attack is a share of the user's, or of the default if that is 0. */
const ENEMY_HP = 100
const ENEMY_DEFENSE = 5
const ENEMY_ATTACK_SHARE = 0.9
const DEFAULT_ATTACK = 10

type Enemy = { name: string; hp: number; maxHp: number; attack: number; defense: number }

export type CricketBattle = {
  phase: 'PREP' | 'COMBAT' | 'END'
  /** Seconds until the first turn. */
  countdown: number
  voltage: number
  turn: number
  hp: number
  maxHp: number
  enemy: Enemy
  /** Newest first. */
  log: readonly { key: string; text: string }[]
  outcome?: BattleOutcome
}

/** How many times stronger the enemies of these tiers are. So far, the only tournament has the tier K. */
const TIER_STRENGTH: Readonly<Record<string, number>> = { G: 3, M: 1.5 }

export function startBattle(
  { hp, attack }: CricketStats,
  tier: string,
  language: CricketLanguage,
  random: Random,
): CricketBattle {
  const strength = TIER_STRENGTH[tier] ?? 1
  const enemy = {
    // Such as "Rogue AI-K08".
    name: `${CRICKET_TEXTS[language].ENEMY_NAME_PREFIX}${tier}0${drawBetween(random, 0, 8)}`,
    hp: ENEMY_HP * strength,
    maxHp: ENEMY_HP * strength,
    attack: (attack || DEFAULT_ATTACK) * ENEMY_ATTACK_SHARE * strength,
    defense: ENEMY_DEFENSE * strength,
  }
  return { phase: 'PREP', countdown: COUNTDOWN_SECONDS, voltage: 0, turn: 0, hp, maxHp: hp, enemy, log: [] }
}

export function countDown(battle: CricketBattle): CricketBattle {
  if (battle.phase !== 'PREP') return battle
  const countdown = battle.countdown - 1
  return { ...battle, countdown, phase: countdown === 0 ? 'COMBAT' : 'PREP' }
}

export const overclock = (battle: CricketBattle): CricketBattle =>
  battle.phase === 'PREP' ? { ...battle, voltage: clamp(battle.voltage + VOLTAGE_STEP, 0, MAX_VOLTAGE) } : battle

/** High voltage strengthens the attack, but too much weakens it. */
function getOverclockFactor(voltage: number) {
  if (voltage > OVERLOAD_VOLTAGE) return 0.8
  return voltage > BOOST_VOLTAGE ? 1.2 : 1
}

const damageOf = (attack: number, defense: number) => Math.max(1, Math.floor(attack - defense))

/** Plays one turn. The user's cricket attacks first, and the enemy only if it survives. */
export function fightTurn(battle: CricketBattle, stats: CricketStats, language: CricketLanguage): CricketBattle {
  if (battle.phase !== 'COMBAT') return battle
  const { enemy } = battle
  // Only in the first turn: the saved values of a cricket may add up to 0 hit points or less.
  if (battle.hp <= 0) return { ...battle, phase: 'END', outcome: 'LOSS' }

  const texts = CRICKET_TEXTS[language]
  const turn = battle.turn + 1
  const dealt = damageOf(stats.attack * getOverclockFactor(battle.voltage), enemy.defense)
  const enemyHp = Math.max(0, enemy.hp - dealt)
  const hit = { key: `${turn} player`, text: interpolate(texts.YOU_HIT, { turn, enemy: enemy.name, dmg: dealt }) }
  const next = { ...battle, turn, enemy: { ...enemy, hp: enemyHp } }
  if (enemyHp === 0) return { ...next, phase: 'END', outcome: 'WIN', log: toLog([hit], battle) }

  const taken = damageOf(enemy.attack, stats.defense)
  const hp = Math.max(0, battle.hp - taken)
  const struck = { key: `${turn} enemy`, text: interpolate(texts.ENEMY_HIT, { turn, dmg: taken }) }
  const log = toLog([struck, hit], battle)
  return hp === 0 ? { ...next, hp, log, phase: 'END', outcome: 'LOSS' } : { ...next, hp, log }
}

const toLog = (newest: CricketBattle['log'], { log }: CricketBattle) => [...newest, ...log].slice(0, LOG_LENGTH)
