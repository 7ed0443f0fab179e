/** Until the user enters a birth, the profile contains the data of a sample person. */

import { DEFAULT_USER_PROFILE, type UserProfile } from './userProfile'

export type BirthDateAndTime = Pick<UserProfile, 'birthday' | 'birthTime'>

export const hasSampleBirth = ({ birthday, birthTime }: BirthDateAndTime) =>
  birthday === DEFAULT_USER_PROFILE.birthday && birthTime === DEFAULT_USER_PROFILE.birthTime

/** The values of fields that the user has yet to fill in. */
export const UNKNOWN_FACTS = {
  realName: '',
  mbti: '',
  bloodType: '',
  birthPlace: { city: '' },
  nameScore: undefined,
  residencePlace: undefined,
  solarTime: undefined,
} satisfies Partial<UserProfile>

/** The birth time if the user has entered only a birthday. */
export const UNKNOWN_TIME = { birthTime: '', shichen: '' }

/** The facts derived from a birth, if there is no birthday. An age of 0 means unknown everywhere. */
export const UNKNOWN_BIRTH_FACTS = { zodiac: '', chineseZodiac: '', lunarDate: '', age: 0, physiologicalAge: 0 }

/** Removes the sample person's birth facts, which earlier versions saved in profiles without a birthday. */
export function withoutSampleBirthFacts<Stored extends object>(stored: Stored) {
  const isSampleBirthFact = (name: string, value: unknown) =>
    name in UNKNOWN_BIRTH_FACTS && value === DEFAULT_USER_PROFILE[name as keyof typeof UNKNOWN_BIRTH_FACTS]
  const facts = Object.entries(stored).filter(([name, value]) => !isSampleBirthFact(name, value))
  return Object.fromEntries(facts) as Partial<Stored>
}

type Fact = keyof typeof UNKNOWN_FACTS

function isSampleFact(profile: UserProfile, name: Fact) {
  if (name === 'mbti' && profile.mbtiIsOwn) return false
  // The solar time is derived from the sample birth, and differs from the default if the place was changed.
  return name === 'solarTime' || JSON.stringify(profile[name]) === JSON.stringify(DEFAULT_USER_PROFILE[name])
}

/** Clears facts that are still the sample person's, but not the fields in `except`, such as those just edited. */
export function withoutSampleFacts(profile: UserProfile, except: readonly string[]): UserProfile {
  const names = (Object.keys(UNKNOWN_FACTS) as Fact[]).filter(
    (name) => !except.includes(name) && isSampleFact(profile, name),
  )
  return { ...profile, ...Object.fromEntries(names.map((name) => [name, UNKNOWN_FACTS[name]])) }
}

const BIRTH_FIELDS = ['birthday', ...Object.keys(UNKNOWN_TIME), ...Object.keys(UNKNOWN_BIRTH_FACTS)]

declare const fromWithoutSamplePerson: unique symbol

/**
 * The user's own data, without that of the sample person. Only `withoutSamplePerson` returns this type. Prompts about
 * the user accept no other, so that none can describe the sample person by mistake.
 */
export type KnownPerson = Partial<UserProfile> &
  Pick<UserProfile, 'nickname'> & { readonly [fromWithoutSamplePerson]: true }

/** The birth for a chart. It may be that of the sample person: the chart's page then shows a `SampleDataNotice`. */
export type ChartBirth = Pick<
  UserProfile,
  'nickname' | 'gender' | 'birthday' | 'birthTime' | 'birthPlace' | 'residencePlace'
>

/** Removes the sample person's data, for prompts and whatever else treats the facts as the user's own. */
export function withoutSamplePerson(profile: UserProfile): KnownPerson {
  // When the user entered a birth, `applyProfileEdit` removed the rest of the sample person.
  if (!hasSampleBirth(profile)) return profile as UserProfile & KnownPerson
  const facts = Object.entries(withoutSampleFacts(profile, []))
  // The gender isn't in `UNKNOWN_FACTS`: `applyProfileEdit` clears those in the saved profile, which needs a gender.
  const isSampleGender = profile.gender === DEFAULT_USER_PROFILE.gender
  return Object.fromEntries(
    facts.filter(([name]) => !BIRTH_FIELDS.includes(name) && !(name === 'gender' && isSampleGender)),
  ) as KnownPerson
}
