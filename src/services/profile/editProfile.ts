import { getBirthFacts, withSolarTime } from './birthFacts'
import type { UserProfile } from './userProfile'

const EDITED_FIELDS = [
  'nickname',
  'realName',
  'nameScore',
  'birthday',
  'gender',
  'shichen',
  'birthTime',
  'birthPlace',
] as const
export type ProfileEdit = Pick<UserProfile, (typeof EDITED_FIELDS)[number]>

/**
 * Lays the edited fields over the profile as it is now, with all that follows from a changed birth. What others have
 * changed meanwhile stays, and so do the stored values of an unchanged birthday.
 */
export function applyProfileEdit(current: UserProfile, edit: ProfileEdit): UserProfile {
  const edited = Object.fromEntries(EDITED_FIELDS.map((field) => [field, edit[field]])) as ProfileEdit
  const facts = edit.birthday === current.birthday ? {} : getBirthFacts(edit.birthday)
  const next = { ...current, ...edited, ...facts }
  const sameMoment =
    edit.birthday === current.birthday &&
    edit.birthTime === current.birthTime &&
    edit.birthPlace.longitude === current.birthPlace.longitude
  return sameMoment ? next : withSolarTime(next)
}
