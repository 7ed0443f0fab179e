/** Exports the profile as JSON, and restores some of its fields from JSON. */

import {
  check,
  type GenericSchema,
  type InferOutput,
  number,
  object,
  picklist,
  pipe,
  record,
  safeParse,
  string,
  transform,
  unknown,
} from 'valibot'
import { saveFile } from '@/platform/files'
import { parseClock, parseDateKey } from '@/utils/days'
import { fitBirthTime, getShichen } from '../profile/birthFacts'
import { applyProfileEdit, lacksGender, toDraft } from '../profile/editProfile'
import { getProfile, padHour } from '../profile/profileStore'
import { hasSampleBirth } from '../profile/samplePerson'
import { copyConstitution } from '../profile/testResults'
import type { UpdateProfile, UserProfile } from '../profile/userProfile'
import { Numeric } from '../prompts/answerFields'
import { bodyMetrics, enterBodyMetric, getBloodType } from '../wellness/bodyMetrics'
import { computeConstitutionScore } from '../wellness/constitutionScores'
import { getExportDate } from './backup'
import { readJsonObject } from './jsonObject'

export const downloadProfile = (profile: UserProfile) =>
  saveFile(`Solvane_UserProfile_${getExportDate()}.json`, JSON.stringify(profile, null, 2))

/** The profile as JSON for the screen, without the long texts of its images. */
export const describeProfile = (profile: UserProfile) =>
  JSON.stringify(
    { ...profile, avatar: maskImage(profile.avatar), backgroundImage: maskImage(profile.backgroundImage) },
    null,
    2,
  )

const maskImage = (image: string | undefined) => (image ? '[BASE64_IMAGE]' : null)

/** A time on a 24-hour clock, or an empty text if it is unknown. Pads one-digit hours: 9:05 becomes 09:05. */
const Clock = pipe(
  string(),
  transform(padHour),
  check((time) => time === '' || parseClock(time) !== undefined),
)
/** An existing date. Pads one-digit months and days: 1985-3-7 becomes 1985-03-07. */
const Birthday = pipe(
  string(),
  transform((date) => date.trim().replace(/-(\d)(?=-|$)/g, '-0$1')),
  check((date) => parseDateKey(date) !== undefined),
)
const PlaceSchema = object({ city: string(), longitude: Numeric, latitude: Numeric })
/** Drops scores that are not finite numbers; invalid if none is left. */
const Scores = pipe(
  unknown(),
  check((value) => !Array.isArray(value)),
  record(string(), unknown()),
  transform((map) => Object.fromEntries(Object.entries(map).filter(([, score]) => Number.isFinite(score)))),
  check((map) => Object.keys(map).length > 0),
  record(string(), number()),
)

const RESTORED_FIELDS = {
  nickname: string(),
  realName: string(),
  birthday: Birthday,
  birthTime: Clock,
  shichen: string(),
  lunarDate: string(),
  gender: picklist(['male', 'female']),
  bloodType: picklist(['A型', 'B型', 'AB型', 'O型', '其他']),
  zodiac: string(),
  chineseZodiac: string(),
  age: Numeric,
  physiologicalAge: Numeric,
  mbti: string(),
  birthPlace: PlaceSchema,
  residencePlace: PlaceSchema,
  nameScore: object({
    totalScore: Numeric,
    scoreLevel: string(),
    tian: Numeric,
    ren: Numeric,
    di: Numeric,
    wai: Numeric,
    zong: Numeric,
  }),
  bodyType: string(),
  secondaryBodyType: string(),
  bodyTypeScores: Scores,
  bodyConstitutionScore: Numeric,
  temperament: string(),
  temperamentScores: Scores,
  enneagram: string(),
  enneagramScores: Scores,
} satisfies { [Name in keyof UserProfile]?: GenericSchema<unknown, UserProfile[Name]> }

type Restored = { [Name in keyof typeof RESTORED_FIELDS]?: InferOutput<(typeof RESTORED_FIELDS)[Name]> }

/** Restores profile fields from JSON, and returns their number. Throws errors with messages for the user. */
export function restoreProfileFromJson(text: string, onUpdateProfile: UpdateProfile | undefined): number {
  if (!onUpdateProfile) throw new Error('当前用户资料不可用，无法还原。')
  const restored = readProfileFields(text)
  const count = Object.keys(restored).length
  if (count === 0) throw new Error('未识别到可还原字段，请确认 JSON 字段名是否匹配。')
  onUpdateProfile((current) => mergeRestored(current, restored))
  updateCopies(restored)
  return count
}

/** The AI search reads a copy of the constitution, and screens prefer the blood type in the body metrics, if any. */
function updateCopies({ bloodType }: Restored) {
  if (getProfile().bodyType) copyConstitution()
  const hasBloodTypeInMetrics = getBloodType(bodyMetrics.read()) !== ''
  if (bloodType && hasBloodTypeInMetrics) enterBodyMetric('blood_type', bloodType)
}

function readProfileFields(text: string): Restored {
  const source = readJsonObject(text, {
    noJson: 'JSON 解析失败，请检查格式（需要是标准 JSON）。',
    noObject: 'JSON 顶层必须是对象。',
  })
  // Profiles of earlier versions have the residence in one of the other fields.
  source.residencePlace ??= source.currentPlace ?? source.currentLocation
  const fields = Object.entries(RESTORED_FIELDS).flatMap(([name, schema]) => {
    const { success, output } = safeParse(schema as GenericSchema<unknown>, source[name])
    return success ? [[name, output]] : []
  })
  return Object.fromEntries(fields)
}

/** Throws an error with a message for the user if a restored birth lacks its date or the gender. */
function checkBirth(current: UserProfile, changes: Restored) {
  if (hasSampleBirth(current) && changes.birthTime !== undefined && !changes.birthday)
    throw new Error('JSON 里还缺出生日期：请写上 birthday。')
  if (lacksGender(current, changes)) throw new Error('JSON 里还缺性别：gender 请写 male 或 female。')
}

/** Derives facts such as the zodiac sign from a restored birth, as after an edit, unless the text contains them. */
function mergeRestored(current: UserProfile, restored: Restored): UserProfile {
  const changes = { ...completeClock(current, restored), ...restored }
  checkBirth(current, changes)
  // Keeps `name`, which the restored score lacks.
  if (restored.nameScore) changes.nameScore = { ...current.nameScore, ...restored.nameScore }
  const next = { ...applyProfileEdit(current, changes), ...changes }
  // The current score belongs to other answers.
  if (restored.bodyTypeScores) next.bodyConstitutionScore = restored.bodyConstitutionScore
  // Without a score, energy indices assume 70 until the constitution screen opens and saves the computed one.
  if (next.bodyType) next.bodyConstitutionScore ??= computeConstitutionScore(next.bodyTypeScores)
  return next
}

/** If the text contains only the birth time or only the double-hour, makes the other agree with it. */
function completeClock(current: UserProfile, { birthTime, shichen }: Restored): Restored {
  if (birthTime !== undefined && shichen === undefined) return { shichen: getShichen(birthTime) ?? '' }
  if (shichen !== undefined && birthTime === undefined)
    return { birthTime: fitBirthTime({ shichen, birthTime: toDraft(current).birthTime }) }
  return {}
}
