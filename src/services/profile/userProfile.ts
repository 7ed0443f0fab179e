/**
 * The user's profile: personal data, and the test results that features add. It is stored as one JSON object, in which
 * any field may be missing.
 */

import {
  array,
  boolean,
  finite,
  type GenericSchema,
  type InferOutput,
  looseObject,
  number,
  object,
  optional,
  partial,
  picklist,
  pipe,
  record,
  safeParse,
  startsWith,
  string,
  transform,
  union,
  unknown,
} from 'valibot'
import { DEFAULT_HOME_LAYOUT, type HomeLayout } from '../catalogue/homeFeatures'

/** `undefined` until the user enters it. Earlier records contain a text, such as 116.4E. */
const Coordinate = optional(pipe(union([number(), pipe(string(), transform(Number.parseFloat))]), finite()))
const BirthPlaceSchema = object({ city: string(), longitude: Coordinate, latitude: Coordinate })
const NameScoreSchema = object({
  totalScore: number(),
  scoreLevel: string(),
  tian: number(),
  ren: number(),
  di: number(),
  wai: number(),
  zong: number(),
  name: optional(string()),
})
const Scores = record(string(), number())
/** Only data URLs: with an image on the web, its server could track each start of the application. */
const PictureSchema = pipe(string(), startsWith('data:image/'))

export const CHAKRA_IDS = ['root', 'sacral', 'solar', 'heart', 'throat', 'thirdEye', 'crown'] as const
export type ChakraId = (typeof CHAKRA_IDS)[number]

const FIELDS = {
  nickname: string(),
  realName: string(),
  gender: picklist(['male', 'female']),
  birthday: string(),
  birthTime: string(),
  shichen: string(),
  solarTime: string(),
  bloodType: string(),
  birthPlace: partial(BirthPlaceSchema),
  residencePlace: partial(BirthPlaceSchema),
  zodiac: string(),
  chineseZodiac: string(),
  age: number(),
  lunarDate: string(),
  mbti: string(),
  /** The user has tested or chosen the type, even if it equals that of the sample person. */
  mbtiIsOwn: boolean(),
  nameScore: partial(NameScoreSchema),
  homeQuickActions: unknown(),
  physiologicalAge: number(),
  ownedBadges: array(string()),
  equippedBadgeId: string(),
  avatar: PictureSchema,
  backgroundImage: PictureSchema,
  totemGuardian: looseObject({
    version: number(),
    animalId: string(),
    plantId: string(),
    dimensionScores: object({ traits: number(), emotions: number(), expectations: number() }),
    recommendedCrystals: array(string()),
    symbolId: string(),
    answers: record(string(), string()),
    lastUpdated: string(),
    aiText: optional(string()),
  }),
  temperament: string(),
  temperamentScores: Scores,
  enneagram: string(),
  enneagramScores: Scores,
  bigFive: object({
    scores: object({ O: number(), C: number(), E: number(), A: number(), N: number() }),
    lastUpdated: string(),
  }),
  mentalAge: object({
    age: number(),
    scores: object({
      vitality: number(),
      responsibility: number(),
      stability: number(),
      cognition: number(),
      maturity: number(),
    }),
    lastUpdated: string(),
  }),
  chakraStatus: record(picklist(CHAKRA_IDS), number()),
  chakraOverallScore: number(),
  chakraLastUpdated: string(),
  crystalAffinity: looseObject({
    crystalId: string(),
    feeling: string(),
    firstSightCrystalId: optional(string()),
    aiReason: optional(string()),
    recommendedAt: string(),
    source: string(),
  }),
  bodyType: string(),
  secondaryBodyType: string(),
  /** The user has chosen the second type. One from the test is ignored if it scored no points. */
  secondaryBodyTypeIsOwn: boolean(),
  bodyTypeScores: Scores,
  bodyConstitutionScore: number(),
} satisfies Record<string, GenericSchema>

type Field = keyof typeof FIELDS
type FieldValue<Name extends Field> = InferOutput<(typeof FIELDS)[Name]>

export type BirthPlace = InferOutput<typeof BirthPlaceSchema>
export type NameScore = InferOutput<typeof NameScoreSchema>
export type TotemGuardianResult = FieldValue<'totemGuardian'>
export type BigFiveResult = FieldValue<'bigFive'>
export type MentalAgeResult = FieldValue<'mentalAge'>
export type ChakraStatus = Record<ChakraId, number>
export type CrystalAffinity = FieldValue<'crystalAffinity'>

/** The valid fields of a stored profile. */
export type StoredProfile = { [Name in Field]?: FieldValue<Name> }

/** Fields that every loaded profile has, as the default profile fills them in. */
type RequiredField =
  | 'nickname'
  | 'realName'
  | 'gender'
  | 'birthday'
  | 'birthTime'
  | 'shichen'
  | 'bloodType'
  | 'zodiac'
  | 'chineseZodiac'
  | 'age'
  | 'lunarDate'
  | 'mbti'
  | 'physiologicalAge'

/** Fields that have another type in a stored profile, where parts of them may be missing. */
type ConvertedFields = {
  birthPlace: BirthPlace
  residencePlace?: BirthPlace
  nameScore?: NameScore
  homeQuickActions: HomeLayout
  /** Chakras may still be missing: `resolveChakraScores` fills them in. */
  chakraStatus?: ChakraStatus
}

export type UserProfile = ConvertedFields &
  Required<Pick<StoredProfile, RequiredField>> &
  Omit<StoredProfile, RequiredField | keyof ConvertedFields>

export type ProfileUpdate = UserProfile | ((current: UserProfile) => UserProfile)
/** The callback with which a screen changes the profile: `updateProfile` of `profileStore.ts`, except in tests. */
export type UpdateProfile = (update: ProfileUpdate) => void

const SAMPLE_PLACE: BirthPlace = { city: '上海市 黄浦区', longitude: 121.49, latitude: 31.23 }

/** A sample person, shown until the user has entered a birth. Loading the profile updates both ages. */
export const DEFAULT_USER_PROFILE: UserProfile = {
  nickname: '晨星',
  realName: '林知远',
  gender: 'male',
  birthday: '1990-01-27',
  birthTime: '08:30',
  shichen: '辰时',
  solarTime: '08:23',
  bloodType: '',
  birthPlace: SAMPLE_PLACE,
  residencePlace: SAMPLE_PLACE,
  zodiac: '水瓶座',
  chineseZodiac: '马',
  age: 35,
  lunarDate: '庚午年 正月初一',
  mbti: 'INFJ',
  nameScore: { totalScore: 68, scoreLevel: '需改进', tian: 0, ren: 0, di: 0, wai: 0, zong: 0 },
  homeQuickActions: DEFAULT_HOME_LAYOUT,
  physiologicalAge: 35,
}

/** Only the invalid entries of these fields are dropped. Other fields, such as test results, are dropped whole. */
const READ_BY_ENTRY: readonly string[] = [
  'birthPlace',
  'residencePlace',
  'nameScore',
  'ownedBadges',
  'temperamentScores',
  'enneagramScores',
  'bodyTypeScores',
] satisfies Field[]

/** Returns the valid fields of a stored profile, and whether all were valid. Unknown fields stay. */
export function checkStoredProfile(stored: object) {
  const usable: Record<string, unknown> = {}
  let complete = true
  for (const [name, value] of Object.entries(stored)) {
    const schema = Object.hasOwn(FIELDS, name) ? FIELDS[name as Field] : unknown()
    const result = safeParse(schema, value)
    const valid = result.success ? result.output : readEntries(name, schema, value)
    if (valid !== undefined) usable[name] = valid
    // A field that is `null` counts as missing.
    if (!result.success && value !== null) complete = false
  }
  return { usable: usable as StoredProfile, complete }
}

/** Returns the valid entries of a field in `READ_BY_ENTRY`; `undefined` for other fields, or if its type is wrong. */
function readEntries(name: string, schema: GenericSchema, value: unknown): unknown {
  if (!READ_BY_ENTRY.includes(name) || typeof value !== 'object' || value === null) return undefined
  const valid = Array.isArray(value)
    ? value.filter((entry) => safeParse(schema, [entry]).success)
    : Object.fromEntries(Object.entries(value).filter(([key, entry]) => safeParse(schema, { [key]: entry }).success))
  // Fails if the value is a record, but the schema requires a list.
  const result = safeParse(schema, valid)
  return result.success ? result.output : undefined
}
