import { parseDateKey } from '@/utils/days'
import { hash31, pickByHash, pickUniqueBySeed } from '@/utils/random'
import { calculateMayaDate, getSealRelations, type MayaDate } from './mayaCalendar'
import {
  MAYA_CHALLENGES,
  MAYA_ENERGY_FIELDS,
  MAYA_FIELD_TEMPLATES,
  MAYA_MENTOR_TITLES,
  MAYA_MISSION_TEXTS,
  MAYA_PRACTICE_TIPS,
  MAYA_PRIMARY_FIELDS,
  MAYA_QUOTES,
  MAYA_SEAL_PHRASES,
  MAYA_SECONDARY_FIELDS,
  MAYA_STRENGTHS,
  MAYA_TRAIT_WORDS,
} from './readingTexts'
import type { MayaSeal } from './seals'

/** Used if the user has no valid birthday. */
export const EXAMPLE_BIRTHDAY = '1991-01-01'

/**
 * The Maya date of a birthday with its texts. They are pseudo-random, but always the same for a birthday. Each text is
 * picked by the seed plus a number of its own.
 */
export function computeMayaBirth(birthday: string) {
  const validBirthday = parseDateKey(birthday.trim())
  const maya = calculateMayaDate(validBirthday ?? parseDateKey(EXAMPLE_BIRTHDAY)!)
  // An invalid birthday has other texts than a missing one, which is harmless: both are marked as an example.
  const seed = Math.abs(hash31(`${birthday || EXAMPLE_BIRTHDAY}|${maya.kin}`))
  return {
    ...maya,
    isExample: !validBirthday,
    reading: buildMayaBirthReading(maya, seed),
    network: buildTotemNetwork(maya, seed),
    traits: pickUniqueBySeed(MAYA_TRAIT_WORDS, 4, seed + 991),
    description: describeMayaSeal(maya.seal, seed + 37),
  }
}

export type MayaBirth = ReturnType<typeof computeMayaBirth>

const describeMayaSeal = ({ meaning }: MayaSeal, seed: number) => `${meaning}，${pickByHash(MAYA_SEAL_PHRASES, seed)}`

function buildTotemNetwork({ seal, sealIndex }: MayaDate, seed: number) {
  const { guide, challenge, support, push } = getSealRelations(sealIndex)
  const cards = [
    { type: '指引', seal: guide },
    { type: '主图腾', seal },
    { type: '挑战', seal: challenge },
    { type: '支持', seal: support },
    { type: '推动', seal: push },
  ] as const
  return cards.map((card, index) => ({ ...card, description: describeMayaSeal(card.seal, seed + index + 1) }))
}

function buildMayaBirthReading({ fullName }: MayaDate, seed: number) {
  const primary = pickByHash(MAYA_PRIMARY_FIELDS, seed + 301)
  const secondary = pickByHash(MAYA_SECONDARY_FIELDS, seed + 401)
  return {
    lifePurpose: {
      summary: `${fullName}象征你在此生要学习的核心主题：把能量活成作品。`,
      details: pickByHash(MAYA_MISSION_TEXTS, seed + 11),
      actionGuide: pickByHash(MAYA_PRACTICE_TIPS, seed + 23),
    },
    personalTraits: {
      strengths: pickUniqueBySeed(MAYA_STRENGTHS, 5, seed + 101),
      challenges: pickUniqueBySeed(MAYA_CHALLENGES, 3, seed + 203),
    },
    energyField: {
      primary: { type: primary, info: MAYA_ENERGY_FIELDS[primary] },
      secondary: { type: secondary, info: MAYA_ENERGY_FIELDS[secondary] },
      balanceSuggestion: pickByHash(MAYA_FIELD_TEMPLATES, seed + 503)
        .replace('{primary}', primary)
        .replace('{secondary}', secondary),
    },
    quote: { content: pickByHash(MAYA_QUOTES, seed + 701), author: pickByHash(MAYA_MENTOR_TITLES, seed + 809) },
  }
}
