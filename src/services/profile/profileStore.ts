/** Holds the profile in memory. Changes are saved at most once per frame. */

import {
  flushText,
  onStoreChange,
  readText,
  removeText,
  writeDefaultText,
  writeTextSoon,
} from '@/platform/keyValueStore'
import { isRecord, parseJson, revertChange, setAside } from '@/platform/storedValue'
import { toCurrentBadgeId } from '../badges/badges'
import { normalizeHomeLayout } from '../catalogue/homeFeatures'
import { bodyMetrics, getBloodType } from '../wellness/bodyMetrics'
import { repairChakraOverall } from '../wellness/chakras'
import { resolvePhysiologicalAge } from '../wellness/physiologicalAge'
import { getAge, getBirthFacts } from './birthFacts'
import {
  hasSampleBirth,
  UNKNOWN_BIRTH_FACTS,
  UNKNOWN_FACTS,
  UNKNOWN_TIME,
  withoutSampleBirthFacts,
} from './samplePerson'
import {
  type BirthPlace,
  checkStoredProfile,
  DEFAULT_USER_PROFILE,
  type NameScore,
  type ProfileUpdate,
  type StoredProfile,
  type UpdateProfile,
  type UserProfile,
} from './userProfile'

const PROFILE_KEY = 'userProfile'

const NO_SCORE: NameScore = { totalScore: 0, scoreLevel: '未知', tian: 0, ren: 0, di: 0, wai: 0, zong: 0 }

let profile: UserProfile | undefined
const listeners = new Set<() => void>()

export const loadInitialProfile = (): UserProfile =>
  repairChakraOverall(fillInFields(migrateFields(readStoredFields())))

/** Returns the valid fields of the stored profile. If there are invalid ones, sets the whole text aside. */
function readStoredFields(): StoredProfile {
  const text = readText(PROFILE_KEY)
  const stored = parseJson(text)
  const isReadable = isRecord(stored)
  const { usable, complete } = checkStoredProfile(isReadable ? stored : {})
  if (text && !(isReadable && complete)) setAside(PROFILE_KEY, text)
  return usable
}

/** Converts fields of earlier versions to their current form. */
function migrateFields(stored: StoredProfile): StoredProfile {
  const { birthday, birthTime, ownedBadges, equippedBadgeId } = stored
  const migrated = { ...stored }
  if (birthTime) migrated.birthTime = padHour(birthTime)
  if (ownedBadges) migrated.ownedBadges = [...new Set(ownedBadges.map(toCurrentBadgeId))]
  if (equippedBadgeId) migrated.equippedBadgeId = toCurrentBadgeId(equippedBadgeId)
  if (hasSampleBloodType(migrated)) migrated.bloodType = ''
  return birthday === '' ? withoutSampleBirthFacts(migrated) : migrated
}

/** Pads the hour: earlier versions and other programs write 8:30. */
export const padHour = (birthTime: string) => birthTime.replace(/^\d:/, '0$&')

/** In earlier versions, the sample person had blood type A. It is the user's own if the body metrics have it, too. */
const hasSampleBloodType = (stored: StoredProfile) =>
  stored.bloodType === 'A型' &&
  hasSampleBirth({ ...DEFAULT_USER_PROFILE, ...stored }) &&
  getBloodType(bodyMetrics.read()) !== 'A型'

function fillInFields(stored: StoredProfile): UserProfile {
  const { birthday, birthTime } = { ...DEFAULT_USER_PROFILE, ...stored }
  const isSample = hasSampleBirth({ birthday, birthTime })
  const defaults = isSample ? DEFAULT_USER_PROFILE : getDefaultsWithoutSample(birthday)
  const filled = { ...defaults, ...stored }
  const age = getAge(birthday) ?? filled.age
  return {
    ...filled,
    // Earlier versions didn't clear the double-hour together with the birth time.
    shichen: filled.birthTime ? filled.shichen : '',
    birthPlace: fillInPlace(defaults.birthPlace, stored.birthPlace),
    residencePlace: fillInResidence(defaults.residencePlace, stored.residencePlace),
    nameScore: fillInNameScore(defaults, stored),
    // Some chakras may be missing: `resolveChakraScores` fills them in.
    chakraStatus: stored.chakraStatus as UserProfile['chakraStatus'],
    homeQuickActions: normalizeHomeLayout(stored.homeQuickActions),
    age,
    physiologicalAge: resolvePhysiologicalAge(age),
  }
}

/** The values of missing fields once the user has entered a birth. */
const getDefaultsWithoutSample = (birthday: string): UserProfile => ({
  ...DEFAULT_USER_PROFILE,
  ...UNKNOWN_BIRTH_FACTS,
  ...getBirthFacts(birthday),
  ...UNKNOWN_TIME,
  ...UNKNOWN_FACTS,
})

/** Fills in missing fields from the default place, but no coordinates if the city is another one. */
const fillInPlace = (place: BirthPlace, { city = place.city, ...stored }: Partial<BirthPlace> = {}): BirthPlace =>
  city === place.city ? { ...place, ...stored } : { city, ...stored }

function fillInResidence(place: BirthPlace | undefined, stored: Partial<BirthPlace> | undefined) {
  if (!place && !stored) return undefined
  return fillInPlace(place ?? { city: '' }, stored)
}

/** The default score belongs to the default name. */
function fillInNameScore(defaults: UserProfile, { realName = defaults.realName, nameScore }: StoredProfile) {
  if (nameScore) return { ...NO_SCORE, ...nameScore }
  return realName === defaults.realName ? defaults.nameScore : undefined
}

export function getProfile(): UserProfile {
  profile ??= loadOrReset()
  return profile
}

/** If the stored profile can't be loaded, sets it aside and starts with the default one. */
function loadOrReset(): UserProfile {
  try {
    return loadInitialProfile()
  } catch (error) {
    console.error('The profile could not be read:', error)
    setAside(PROFILE_KEY, readText(PROFILE_KEY) ?? '')
    void removeText(PROFILE_KEY)
    return loadInitialProfile()
  }
}

/** Updates the ages if the user has had a birthday. Otherwise returns the same object. */
function withCurrentAge(current: UserProfile): UserProfile {
  const age = getAge(current.birthday) ?? current.age
  return age === current.age ? current : { ...current, age, physiologicalAge: resolvePhysiologicalAge(age) }
}

/** Replaces the profile, or applies a function to the current one. Also updates the ages, which depend on the date. */
export function updateProfile(update: ProfileUpdate) {
  const stored = getProfile()
  const next = typeof update === 'function' ? update(withCurrentAge(stored)) : update
  if (next === stored) return
  profile = { ...next, age: getAge(next.birthday) ?? next.age }
  writeTextSoon(PROFILE_KEY, () => JSON.stringify(getProfile()))
  notify()
}

/** Updates the ages after the user's birthday. Called every day. */
export const updateAge = () => updateProfile((current) => current)

/** Called once at start, to save the migrated profile. */
export const saveMigratedProfile = () => writeDefaultText(PROFILE_KEY, JSON.stringify(getProfile()))

export const flushProfile = () => flushText(PROFILE_KEY)

/**
 * Changes the profile with the callback of a screen. If saving fails, restores the changed fields and resolves to
 * `false`.
 */
export async function saveInProfile(
  onUpdateProfile: UpdateProfile,
  change: (current: UserProfile) => UserProfile,
): Promise<boolean> {
  let before = getProfile()
  let after = before
  onUpdateProfile((current) => {
    before = current
    after = change(current)
    return after
  })
  if (await flushProfile()) return true
  onUpdateProfile((current) => revertChange({ current, before, after }))
  return false
}

function subscribeProfile(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** For `useStored`. */
export const storedProfile = { read: getProfile, subscribe: subscribeProfile }

function notify() {
  for (const listener of [...listeners]) listener()
}

onStoreChange((key, isFromOtherTab) => {
  if (key !== PROFILE_KEY || !isFromOtherTab) return
  profile = undefined
  notify()
})
