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
  type UpdateProfile,
  type UserProfile,
} from './userProfile'

const PROFILE_KEY = 'userProfile'

const NO_SCORE: NameScore = { totalScore: 0, scoreLevel: '未知', tian: 0, ren: 0, di: 0, wai: 0, zong: 0 }

let profile: UserProfile | undefined
const listeners = new Set<() => void>()

/** Loads the stored profile, fills in missing fields, and migrates data of earlier versions. */
export function loadInitialProfile(): UserProfile {
  const stored = readStoredFields()
  const { birthday, birthTime } = { ...DEFAULT_USER_PROFILE, ...stored }
  const isSample = hasSampleBirth({ birthday, birthTime: padHour(birthTime) })
  const defaults = isSample ? DEFAULT_USER_PROFILE : getDefaultsWithoutSample(birthday)
  const merged = { ...defaults, ...(birthday ? stored : withoutSampleBirthFacts(stored)) }
  const age = getAge(birthday) ?? merged.age
  // A stored residence may lack fields. They are filled in from the sample person's, or from an empty one.
  const residence = defaults.residencePlace ?? (stored.residencePlace && { city: '' })
  const sampleScore = merged.realName === defaults.realName ? defaults.nameScore : undefined
  return repairChakraOverall({
    ...merged,
    birthTime: padHour(merged.birthTime),
    // Earlier versions didn't clear the double-hour together with the birth time.
    shichen: merged.birthTime ? merged.shichen : '',
    bloodType: isSample ? clearSampleBloodType(merged.bloodType) : merged.bloodType,
    birthPlace: fillInPlace(defaults.birthPlace, stored.birthPlace),
    residencePlace: residence && fillInPlace(residence, stored.residencePlace),
    nameScore: stored.nameScore ? { ...NO_SCORE, ...stored.nameScore } : sampleScore,
    // Some chakras may be missing: `resolveChakraScores` fills them in.
    chakraStatus: stored.chakraStatus as UserProfile['chakraStatus'],
    homeQuickActions: normalizeHomeLayout(stored.homeQuickActions),
    age,
    physiologicalAge: resolvePhysiologicalAge(age),
    ownedBadges: stored.ownedBadges && [...new Set(stored.ownedBadges.map(toCurrentBadgeId))],
    equippedBadgeId: stored.equippedBadgeId && toCurrentBadgeId(stored.equippedBadgeId),
  })
}

/** Returns the valid fields of the stored profile. If there are invalid ones, sets the whole text aside. */
function readStoredFields() {
  const text = readText(PROFILE_KEY)
  const stored = parseJson(text)
  const isReadable = isRecord(stored)
  const { usable, complete } = checkStoredProfile(isReadable ? stored : {})
  if (text && !(isReadable && complete)) setAside(PROFILE_KEY, text)
  return usable
}

/** The values of missing fields once the user has entered a birth. */
const getDefaultsWithoutSample = (birthday: string): UserProfile => ({
  ...DEFAULT_USER_PROFILE,
  ...UNKNOWN_BIRTH_FACTS,
  ...getBirthFacts(birthday),
  ...UNKNOWN_TIME,
  ...UNKNOWN_FACTS,
})

/** In earlier versions, the sample person had blood type A. It stays if the body metrics contain it, too. */
function clearSampleBloodType(bloodType: string): string {
  const isSampleValue = bloodType === 'A型' && getBloodType(bodyMetrics.read(), {}) !== 'A型'
  return isSampleValue ? '' : bloodType
}

/** Pads the hour: earlier versions and other programs write 8:30. */
export const padHour = (birthTime: string) => birthTime.replace(/^\d:/, '0$&')

/** Fills in missing fields from the sample place, but no coordinates if the city is another one. */
const fillInPlace = (sample: BirthPlace, { city = sample.city, ...stored }: Partial<BirthPlace> = {}): BirthPlace =>
  city === sample.city ? { ...sample, ...stored } : { city, ...stored }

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

/** Replaces the profile, or applies a function to the current one. Also updates the age, which depends on the date. */
export function updateProfile(update: ProfileUpdate) {
  const current = getProfile()
  const next = typeof update === 'function' ? update(current) : update
  if (next === current) return
  profile = { ...next, age: getAge(next.birthday) ?? next.age }
  writeTextSoon(PROFILE_KEY, () => JSON.stringify(getProfile()))
  notify()
}

/** Updates the ages after the user's birthday. Called every day. */
export const updateAge = () =>
  updateProfile((current) => {
    const age = getAge(current.birthday) ?? current.age
    return age === current.age ? current : { ...current, age, physiologicalAge: resolvePhysiologicalAge(age) }
  })

/** Called once at start, to save the migrated profile. */
export const saveMigratedProfile = () => writeDefaultText(PROFILE_KEY, JSON.stringify(getProfile()))

export const flushProfile = () => flushText(PROFILE_KEY)

/** Changes the profile. If saving fails, restores the changed fields and resolves to `false`. */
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
