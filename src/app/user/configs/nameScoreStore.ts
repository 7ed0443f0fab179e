/**
 * Names with their scores. The active one mirrors the profile; activating another one copies its names and score to the
 * profile.
 */

import {
  array,
  boolean,
  fallback,
  finite,
  type InferOutput,
  number,
  object,
  optional,
  pipe,
  string,
  transform,
  union,
  unknown,
} from 'valibot'
import { storedValue } from '@/platform/storedValue'
import type { NameScore, UserProfile } from '@/services/profile/userProfile'
import { type FiveGrids, getScoreLevel } from '@/utils/names/fiveGrids'

const TRAIT_GRIDS = { 天: 'tian', 人: 'ren', 地: 'di', 外: 'wai', 总: 'zong' } as const
export type GridTrait = keyof typeof TRAIT_GRIDS
const GRID_TRAITS = Object.keys(TRAIT_GRIDS) as GridTrait[]

const DEFAULT_TRAITS: GridTrait[] = ['天', '人', '地']

/** The valid traits in their saved order, without duplicates; the default traits if there are none. */
function readTraits(entries: unknown[]): GridTrait[] {
  const traits = GRID_TRAITS.filter((trait) => entries.includes(trait))
  const inOrder = traits.toSorted((a, b) => entries.indexOf(a) - entries.indexOf(b))
  return inOrder.length > 0 ? inOrder : DEFAULT_TRAITS
}

/** All fields but the id have fallbacks, so that an invalid one doesn't discard the whole list. */
const ConfigSchema = object({
  id: string(),
  name: fallback(string(), ''),
  realName: fallback(string(), ''),
  /** Earlier versions saved some scores as strings. */
  score: fallback(pipe(union([number(), string()]), transform(Number), finite()), 0),
  isActive: fallback(boolean(), false),
  traits: pipe(fallback(array(unknown()), []), transform(readTraits)),
  /** The full result of the last scoring, if there was one. */
  nameScore: fallback(
    optional(
      object({
        totalScore: number(),
        scoreLevel: string(),
        tian: number(),
        ren: number(),
        di: number(),
        wai: number(),
        zong: number(),
      }),
    ),
    undefined,
  ),
})
export type NameScoreConfig = InferOutput<typeof ConfigSchema>

const SEEDED_NAME_SCORE_CONFIGS: NameScoreConfig[] = [
  { id: '1', name: '晨光', realName: '张三', score: 68, isActive: true, traits: ['天', '人', '地'] },
  { id: '2', name: '小溪', realName: '李四', score: 72, isActive: false, traits: ['人', '地'] },
]
export const UNSET_REAL_NAME = '未设置'

export const omitPlaceholder = (realName: string) => (realName === UNSET_REAL_NAME ? '' : realName)

/** Renumbers the whole list if an id occurs twice, as in earlier versions or after undoing a deletion. */
const renumberRepeatedIds = (configs: NameScoreConfig[]) => {
  const isUnique = new Set(configs.map(({ id }) => id)).size === configs.length
  return isUnique ? configs : configs.map((config, index) => ({ ...config, id: String(index + 1) }))
}

export const nameScoreConfigs = storedValue(
  'user_profiles',
  pipe(array(ConfigSchema), transform(renumberRepeatedIds)),
  () => SEEDED_NAME_SCORE_CONFIGS,
)

/** The names of the three highest grids, the highest first. */
export const pickTopGridTraits = (grids: FiveGrids) =>
  GRID_TRAITS.toSorted((a, b) => grids[TRAIT_GRIDS[b]] - grids[TRAIT_GRIDS[a]]).slice(0, 3)

const toScoreFields = ({ totalScore, scoreLevel, tian, ren, di, wai, zong }: NameScore) => {
  const nameScore = { totalScore, scoreLevel, tian, ren, di, wai, zong }
  return { score: totalScore, traits: pickTopGridTraits(nameScore), nameScore }
}

/** The traits stay, as each configuration has some. */
const NOT_SCORED = { score: 0, nameScore: undefined }

const changeConfig = (configs: NameScoreConfig[], id: string, change: Partial<NameScoreConfig>) =>
  configs.map((config) => (config.id === id ? { ...config, ...change } : config))

export function syncActiveConfigFromProfile(configs: NameScoreConfig[], profile: UserProfile) {
  const active = configs.find((config) => config.isActive)
  if (!active) return configs
  const { nickname, realName, nameScore } = profile
  const score = nameScore ? toScoreFields(nameScore) : NOT_SCORED
  return changeConfig(configs, active.id, { name: nickname, realName, ...score })
}

export const activateNameScoreConfig = (configs: NameScoreConfig[], id: string) =>
  configs.map((config) => ({ ...config, isActive: config.id === id }))

const NO_GRIDS: FiveGrids = { tian: 0, ren: 0, di: 0, wai: 0, zong: 0 }

/**
 * The profile with the names and score of a configuration. If only the total is known, the grid values of the previous
 * name stay.
 */
export function applyConfigToProfile(profile: UserProfile, { name, realName, score, nameScore }: NameScoreConfig) {
  const total = { totalScore: score, scoreLevel: getScoreLevel(score) }
  const estimate = score ? { ...NO_GRIDS, ...profile.nameScore, ...total } : undefined
  return { ...profile, nickname: name, realName: omitPlaceholder(realName), nameScore: nameScore ?? estimate }
}

/** The score of a new configuration, until its name is scored. */
const STARTING_SCORE = 60

export function addNameScoreConfig(configs: NameScoreConfig[]): NameScoreConfig[] {
  const id = getNextId(configs)
  const added: NameScoreConfig = {
    id,
    name: `新用户 ${id}`,
    realName: UNSET_REAL_NAME,
    score: STARTING_SCORE,
    isActive: false,
    traits: ['人'],
  }
  return [...configs, added]
}

const getNextId = (configs: NameScoreConfig[]) =>
  String(Math.max(0, ...configs.map(({ id }) => Number.parseInt(id, 10) || 0)) + 1)

export const deleteNameScoreConfig = (configs: NameScoreConfig[], id: string) =>
  configs.filter((config) => config.id !== id)

export const restoreNameScoreConfig = (configs: NameScoreConfig[], deleted: NameScoreConfig, index: number) =>
  renumberRepeatedIds(configs.toSpliced(index, 0, deleted))

export const applyConfigScore = (configs: NameScoreConfig[], id: string, result: NameScore) =>
  changeConfig(configs, id, toScoreFields(result))
