import { DEFAULT_USER_PROFILE, type UserProfile } from './userProfile'

/** Until a person enters their own birth, a sample person stands in their place. */

type Birth = Pick<UserProfile, 'birthday' | 'birthTime'>

export const hasSampleBirth = ({ birthday, birthTime }: Birth) =>
  birthday === DEFAULT_USER_PROFILE.birthday && birthTime === DEFAULT_USER_PROFILE.birthTime

/** What nobody knows of a person before they say so. */
export const UNKNOWN_FACTS = {
  realName: '',
  mbti: '',
  bloodType: '',
  birthPlace: { city: '' },
  nameScore: undefined,
  residencePlace: undefined,
  solarTime: undefined,
} satisfies Partial<UserProfile>

/** The time of birth of somebody who has told only its day. */
export const UNKNOWN_TIME = { birthTime: '', shichen: '' }

/** What a birth would tell, without a birthday. An age of 0 counts as unknown everywhere. */
export const UNKNOWN_BIRTH_FACTS = { zodiac: '', chineseZodiac: '', lunarDate: '', age: 0, physiologicalAge: 0 }

/** Earlier versions laid the sample person's over a record without a birthday, and kept them there. */
export const withoutSampleBirthFacts = <Stored extends object>(stored: Stored) =>
  Object.fromEntries(
    Object.entries(stored).filter(
      ([name, value]) => !(name in UNKNOWN_BIRTH_FACTS && value === DEFAULT_USER_PROFILE[name as 'age']),
    ),
  ) as Partial<Stored>

type Fact = keyof typeof UNKNOWN_FACTS

function isSampleFact(profile: UserProfile, name: Fact) {
  if (name === 'mbti' && profile.mbtiIsOwn) return false
  return name === 'solarTime' || JSON.stringify(profile[name]) === JSON.stringify(DEFAULT_USER_PROFILE[name])
}

/** Takes from a profile what is still the sample person's, except what the person has just given themselves. */
export function withoutSampleFacts(profile: UserProfile, given: readonly string[]): UserProfile {
  const names = (Object.keys(UNKNOWN_FACTS) as Fact[]).filter(
    (name) => !given.includes(name) && isSampleFact(profile, name),
  )
  return { ...profile, ...Object.fromEntries(names.map((name) => [name, UNKNOWN_FACTS[name]])) }
}

const BIRTH_FACTS = [
  'birthday',
  'birthTime',
  'shichen',
  'zodiac',
  'chineseZodiac',
  'lunarDate',
  'age',
  'physiologicalAge',
]

declare const fromWithoutSamplePerson: unique symbol

/**
 * What is known of the person themselves, who may have said little so far. Only `withoutSamplePerson` answers it, and
 * prompts that speak of the person take nothing else: a profile alone would pass off the sample person.
 */
export type KnownPerson = Partial<UserProfile> &
  Pick<UserProfile, 'nickname'> & { readonly [fromWithoutSamplePerson]: true }

/** Whom a chart is drawn for. It may be the sample person, since `SampleDataNotice` says so on the chart's page. */
export type ChartBirth = Pick<
  UserProfile,
  'nickname' | 'gender' | 'birthday' | 'birthTime' | 'birthPlace' | 'residencePlace'
>

/** The profile for a reader who would take the sample person's facts for the person's own. */
export function withoutSamplePerson(profile: UserProfile): KnownPerson {
  if (!hasSampleBirth(profile)) return profile as UserProfile & KnownPerson
  const facts = Object.entries(withoutSampleFacts(profile, []))
  const isSampleGender = profile.gender === DEFAULT_USER_PROFILE.gender
  return Object.fromEntries(
    facts.filter(([name]) => !BIRTH_FACTS.includes(name) && !(name === 'gender' && isSampleGender)),
  ) as KnownPerson
}
