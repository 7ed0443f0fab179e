import { expect, test } from 'vitest'
import { CHINESE_CONSTELLATIONS } from './constellation/constellations'
import {
  MAYA_ENERGY_FIELDS,
  MAYA_FIELD_TEMPLATES,
  MAYA_MISSION_TEXTS,
  MAYA_PRACTICE_TIPS,
  MAYA_QUOTES,
} from './maya/readingTexts'
import { MAYA_SEALS } from './maya/seals'
import { LIFE_NUMBER_PROFILES } from './numerology/birthNumbers'
import { BRANCH_WEALTH_DIRECTIONS, WEALTH_CAUTIONS } from './wealthGod/wealthTables'
import { FIVE_ELEMENT_PRACTICES } from './zodiacFortune/elementPractices'

const practices = Object.values(FIVE_ELEMENT_PRACTICES)

// Texts of one kind appear in the same place or below each other, so they have similar lengths.
test.each<[name: string, texts: readonly string[], count: number, form: RegExp]>([
  ['inspirations', MAYA_SEALS.map((seal) => seal.inspiration), 20, /^(?=.{22,26}$)[^，]+，[^，]+，[^，]+。$/],
  ['daily suggestions', MAYA_SEALS.flatMap((seal) => [seal.morning, seal.afternoon, seal.night]), 60, /^.{10,16}$/],
  ['missions', MAYA_MISSION_TEXTS, 10, /^(?=.{32,41}$)你的使命与“.{4}”有关：.+。$/],
  ['tips', MAYA_PRACTICE_TIPS, 10, /^.{19,28}。$/],
  ['field texts', Object.values(MAYA_ENERGY_FIELDS).flatMap(Object.values), 24, /^[^。]+$/],
  ['field advice', MAYA_FIELD_TEMPLATES, 3, /^(?=.{44,49}$)(?=.*\{primary\}).*\{secondary\}.*。$/],
  ['sayings', MAYA_QUOTES, 5, /^.{12,20}。$/],
  ['charms', CHINESE_CONSTELLATIONS.map(({ charm }) => charm), 12, /^.{11,22}$/],
  ['traits', CHINESE_CONSTELLATIONS.map(({ traits }) => traits), 12, /^.{28,38}。$/],
  ['life numbers', Object.values(LIFE_NUMBER_PROFILES).map(({ desc }) => desc), 9, /^[^。]+。$/],
  ['boosts', practices.map(({ quickBoost }) => quickBoost.description), 5, /^.{30,41}。$/],
  ['second boosts', practices.map(({ quickBoost }) => quickBoost.secondDescription), 5, /^.{23,38}[^。]$/],
  ['wealth directions', Object.values(BRANCH_WEALTH_DIRECTIONS).map(({ desc }) => desc), 12, /^.{13,20}$/],
  ['wealth cautions', WEALTH_CAUTIONS.map(({ desc }) => desc), 4, /^.{33,38}$/],
  ['exercises', practices.map(({ exercise }) => exercise), 5, /^.{19,23}$/],
])('%s have the expected number and format, without duplicates', (_, texts, count, form) => {
  expect(new Set(texts).size).toBe(count)
  expect(texts.filter((text) => !form.test(text))).toEqual([])
})
