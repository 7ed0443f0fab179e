/** Holds the profile in memory. Changes are saved at most once per frame. */

import { isKept, onStoreChange, readText, removeText, writeDefaultText, writeTextSoon } from '@/platform/keyValueStore'
import { isRecord, parseJson, revertChange, setAside } from '@/platform/storedValue'
import { renewBadgeId } from '../badges/badges'
import { normalizeHomeLayout } from '../catalogue/homeFeatures'
import { bodyMetrics } from '../wellness/bodyMetrics'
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
  const text = readText(PROFILE_KEY)
  const stored = parseJson(text)
  const isReadable = isRecord(stored)
  const { usable, complete } = checkStoredProfile(isReadable ? stored : {})
  if (text && !(isReadable && complete)) setAside(PROFILE_KEY, text)

  const { birthday, birthTime } = { ...DEFAULT_USER_PROFILE, ...usable }
  const isSample = hasSampleBirth({ birthday, birthTime: writeHour(birthTime) })
  const person: UserProfile = isSample
    ? DEFAULT_USER_PROFILE
    : { ...DEFAULT_USER_PROFILE, ...UNKNOWN_BIRTH_FACTS, ...getBirthFacts(birthday), ...UNKNOWN_TIME, ...UNKNOWN_FACTS }
  const merged = { ...person, ...(birthday ? usable : withoutSampleBirthFacts(usable)) }
  const age = getAge(birthday) ?? merged.age
  const { bloodType, blood_type } = bodyMetrics.read()
  // In earlier versions, the sample person had blood type A.
  const hasSampleBlood = isSample && merged.bloodType === 'A型' && (bloodType ?? blood_type) !== 'A型'
  const residence = person.residencePlace ?? (usable.residencePlace && { city: '' })
  const sampleScore = merged.realName === person.realName ? person.nameScore : undefined
  return repairChakraOverall({
    ...merged,
    birthTime: writeHour(merged.birthTime),
    // Earlier versions didn't clear the double-hour together with the birth time.
    shichen: merged.birthTime ? merged.shichen : '',
    bloodType: hasSampleBlood ? '' : merged.bloodType,
    birthPlace: layOverPlace(person.birthPlace, usable.birthPlace),
    residencePlace: residence && layOverPlace(residence, usable.residencePlace),
    nameScore: usable.nameScore ? { ...NO_SCORE, ...usable.nameScore } : sampleScore,
    chakraStatus: usable.chakraStatus as UserProfile['chakraStatus'],
    homeQuickActions: normalizeHomeLayout(usable.homeQuickActions),
    age,
    physiologicalAge: resolvePhysiologicalAge(age),
    ownedBadges: usable.ownedBadges && [...new Set(usable.ownedBadges.map(renewBadgeId))],
    equippedBadgeId: usable.equippedBadgeId && renewBadgeId(usable.equippedBadgeId),
  })
}

/** Pads the hour: earlier versions and other programs write 8:30. */
const writeHour = (birthTime: string) => birthTime.replace(/^\d:/, '0$&')

/** Fills in missing fields from the sample place, but no coordinates if the city is another one. */
const layOverPlace = (sample: BirthPlace, { city = sample.city, ...stored }: Partial<BirthPlace> = {}): BirthPlace =>
  city === sample.city ? { ...sample, ...stored } : { city, ...stored }

export function getProfile(): UserProfile {
  profile ??= loadOrStartAnew()
  return profile
}

/** If the stored profile can't be loaded, sets it aside and starts with the default one. */
function loadOrStartAnew(): UserProfile {
  try {
    return loadInitialProfile()
  } catch (error) {
    console.error('The profile could not be read:', error)
    setAside(PROFILE_KEY, readText(PROFILE_KEY) ?? '')
    void removeText(PROFILE_KEY)
    return loadInitialProfile()
  }
}

/** Replaces the profile, or applies a function to the current one. */
export function updateProfile(update: ProfileUpdate) {
  const current = getProfile()
  const next = typeof update === 'function' ? update(current) : update
  if (next === current) return
  profile = { ...next, age: getAge(next.birthday) ?? next.age }
  writeTextSoon(PROFILE_KEY, () => JSON.stringify(getProfile()))
  notify()
}

/** Updates the ages after the user's birthday. Called every day. */
export const followBirthday = () =>
  updateProfile((current) => {
    const age = getAge(current.birthday) ?? current.age
    return age === current.age ? current : { ...current, age, physiologicalAge: resolvePhysiologicalAge(age) }
  })

/** Called once at start, to save the migrated profile. */
export const saveMigratedProfile = () => writeDefaultText(PROFILE_KEY, JSON.stringify(getProfile()))

export const isProfileSaved = () => isKept(PROFILE_KEY)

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
  if (await isProfileSaved()) return true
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

onStoreChange((key, fromOtherView) => {
  if (key !== PROFILE_KEY || !fromOtherView) return
  profile = undefined
  notify()
})
