/** The facts of the profile and the settings that chat agents receive in their prompts. */

import { readText } from '@/platform/keyValueStore'
import { computePillars } from '../profile/birthChart'
import { type KnownPerson, withoutSamplePerson } from '../profile/samplePerson'
import type { BirthPlace, UserProfile } from '../profile/userProfile'
import { hasChakraStatus } from '../wellness/chakras'
import { getSecondaryType } from '../wellness/constitutionScores'
import { describeConstitution, getConstitutionName } from '../wellness/constitutions'
import { parseJsonOrNull } from './answers'
import { describeBirthTime, describeGender } from './wording'

const FENGSHUI_AGENT_ID = 'agent_fengshui_master'
const BAZI_AGENT_ID = 'agent_yixue_mentor'

const COPIED_FIELDS = [
  'nickname',
  'gender',
  'zodiac',
  'chineseZodiac',
  'mbti',
  'lunarDate',
  'bodyType',
  'secondaryBodyType',
  'temperament',
  'enneagram',
  'residencePlace',
  'birthPlace',
  'birthday',
  'birthTime',
  'chakraStatus',
] as const

export type UserContextSnapshot = {
  profile: Partial<Pick<UserProfile, (typeof COPIED_FIELDS)[number]>> & { age?: number; residenceCity?: string }
  settings: { useAIInterpretation?: boolean; selectedAIModelId?: string; homeTimeAwareEnabled?: boolean }
  generatedAt: string
}

/** Profiles of earlier versions have the residence in one of these fields. */
type StoredProfile = KnownPerson & {
  currentPlace?: Partial<BirthPlace>
  currentLocation?: Partial<BirthPlace>
}

export function getUserContextSnapshot(person = readStoredPerson()): UserContextSnapshot {
  const source: StoredProfile = person
  const cities = [source.residencePlace?.city, source.currentPlace?.city, source.currentLocation?.city]
  const readSwitch = (key: string) => {
    const value = parseJsonOrNull(readText(key))
    return typeof value === 'boolean' ? value : undefined
  }
  return {
    profile: {
      ...Object.fromEntries(COPIED_FIELDS.map((field) => [field, source[field]])),
      secondaryBodyType: getSecondaryType(source),
      age: asFiniteNumber(source.age) || undefined,
      residenceCity: asOptionalString(cities.find(Boolean)),
    },
    // Unlike `readSettings`, without default values for missing settings.
    settings: {
      useAIInterpretation: readSwitch('useAIInterpretation'),
      selectedAIModelId: readText('selectedAIModelId'),
      homeTimeAwareEnabled: readSwitch('homeTimeAwareEnabled'),
    },
    generatedAt: new Date().toISOString(),
  }
}

/** The profile as it is stored: unlike `getProfile`, without default values for missing fields. */
const readStoredPerson = () => withoutSamplePerson((parseJsonOrNull(readText('userProfile')) ?? {}) as UserProfile)

const asOptionalString = (value: unknown) => (typeof value === 'string' ? value : undefined)

const asFiniteNumber = (value: unknown) => (typeof value === 'number' && Number.isFinite(value) ? value : undefined)

function describeSwitch(isOn: boolean | undefined) {
  if (isOn === undefined) return undefined
  return isOn ? '开启' : '关闭'
}

function toFieldText(value: unknown) {
  if (typeof value === 'number') return String(value)
  return typeof value === 'string' ? value.trim() : ''
}

/** The rows that show the user which facts an agent would receive; missing facts are left out. */
export function buildUserContextFields({ profile, settings }: UserContextSnapshot) {
  const fields: [label: string, value: unknown][] = [
    ['昵称', profile.nickname],
    ['性别', profile.gender && describeGender(profile.gender)],
    ['年龄', profile.age],
    ['星座', profile.zodiac],
    ['生肖', profile.chineseZodiac],
    ['MBTI', profile.mbti],
    ['农历', profile.lunarDate],
    ['气质', profile.temperament],
    ['九型人格', profile.enneagram],
    ['常住城市', profile.residenceCity],
    ['体质', getConstitutionName(profile.bodyType)],
    ['次体质', getConstitutionName(profile.secondaryBodyType)],
    ['AI 解读', describeSwitch(settings.useAIInterpretation)],
    ['当前模型', settings.selectedAIModelId],
    ['首页时令卡片', describeSwitch(settings.homeTimeAwareEnabled)],
  ]
  return fields.flatMap(([label, value]) => {
    const text = toFieldText(value)
    return text ? [{ label, value: text }] : []
  })
}

/** The facts for an agent that the user has allowed to read them. Only the BaZi agent gets the four pillars. */
export const buildAgentContextJson = (snapshot: UserContextSnapshot, agentId: string): string =>
  JSON.stringify(selectFacts(agentId, snapshot))

/**
 * The facts that the BaZi agent gets before the user has been asked. They contain no coordinates, as the pillars are
 * already computed.
 */
export const buildChartContextJson = (snapshot: UserContextSnapshot): string =>
  JSON.stringify(selectFacts(BAZI_AGENT_ID, snapshot), (name, value) =>
    name === 'latitude' || name === 'longitude' ? undefined : value,
  )

function selectFacts(agentId: string, { profile, settings }: UserContextSnapshot) {
  // No agent gets the birthplace: only the pillars depend on it.
  const { birthPlace: _birthPlace, ...facts } = profile
  const described = {
    ...facts,
    bodyType: describeConstitution(facts.bodyType),
    secondaryBodyType: describeConstitution(facts.secondaryBodyType),
    // The residence under a second name: for this agent, it is the place to assess.
    ...(agentId === FENGSHUI_AGENT_ID && { currentLocation: facts.residencePlace }),
    ...(agentId === BAZI_AGENT_ID && { bazi: describeFullChart(profile) }),
  }
  return { profile: described, settings }
}

/** Names of the facts that agents receive in addition to the rows of `buildUserContextFields`. */
export function listExactFacts({ profile }: UserContextSnapshot): string[] {
  const { birthday, birthTime, residencePlace } = profile
  const facts: [name: string, isKnown: boolean][] = [
    ['出生日期', Boolean(birthday)],
    ['出生时间', Boolean(birthTime)],
    ['常住地坐标', residencePlace?.latitude !== undefined],
    ['脉轮能量', hasChakraStatus(profile)],
  ]
  return facts.filter(([, isKnown]) => isKnown).map(([name]) => name)
}

function describeFullChart(profile: UserContextSnapshot['profile']) {
  const chart = computePillars(profile)
  if (!chart) return undefined
  const { pillars, details, zodiac } = chart
  // Without a time of birth, a note says which one the pillars assume.
  return { pillars, details, zodiac, ...(!profile.birthTime && { birthTime: describeBirthTime(profile.birthTime) }) }
}
