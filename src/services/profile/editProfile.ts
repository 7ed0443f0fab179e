import { getBirthFacts, resolveChartLongitude, withSolarTime } from './birthFacts'
import { hasSampleBirth, withoutSampleFacts } from './samplePerson'
import type { UserProfile } from './userProfile'

/** The fields of the profile editor. */
export const EDITED_FIELDS = [
  'nickname',
  'realName',
  'nameScore',
  'birthday',
  'gender',
  'shichen',
  'birthTime',
  'birthPlace',
] as const
export type ProfileEdit = Partial<Pick<UserProfile, (typeof EDITED_FIELDS)[number]>>

/** What the editor shows: of the sample person only what a real one may keep for the time being. */
export const toDraft = (profile: UserProfile): UserProfile =>
  hasSampleBirth(profile) ? withoutSampleFacts(profile, ['mbti', 'bloodType', 'residencePlace', 'solarTime']) : profile

/**
 * The fields in which a draft differs from the profile that it was opened with, or from what the editor showed of it:
 * a person may well be called what the sample person is, or be born in the same place.
 */
export function collectEdit(opened: UserProfile, draft: UserProfile): ProfileEdit {
  const shown = toDraft(opened)
  const isUntouched = (field: keyof ProfileEdit) =>
    [opened, shown].every((known) => JSON.stringify(draft[field]) === JSON.stringify(known[field]))
  return Object.fromEntries(EDITED_FIELDS.filter((field) => !isUntouched(field)).map((field) => [field, draft[field]]))
}

/**
 * Lays what somebody has entered over the profile as it is now, with all that follows from a changed birth. What others
 * have changed meanwhile stays, and so do the stored values of an unchanged birthday. With their first own birth the
 * person takes the place of the sample person.
 */
export function applyProfileEdit(current: UserProfile, edit: Partial<UserProfile>): UserProfile {
  const edited = { ...current, ...edit }
  const isFirstBirth = hasSampleBirth(current) && !hasSampleBirth(edited)
  const next = isFirstBirth ? withoutSampleFacts(edited, Object.keys(edit)) : edited
  const facts = next.birthday === current.birthday ? {} : getBirthFacts(next.birthday)
  const sameMoment =
    next.birthday === current.birthday &&
    next.birthTime === current.birthTime &&
    resolveChartLongitude(next) === resolveChartLongitude(current)
  return sameMoment ? { ...next, ...facts } : withSolarTime({ ...next, ...facts })
}
