import { getBirthFacts, resolveChartLongitude, withSolarTime } from './birthFacts'
import { hasSampleBirth, type KnownPerson, UNKNOWN_TIME, withoutSampleFacts, withoutSamplePerson } from './samplePerson'
import type { UserProfile } from './userProfile'

/** The fields of the profile editor. */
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
export type ProfileEdit = Partial<Pick<UserProfile, (typeof EDITED_FIELDS)[number]>>

/** The profile in the editor. New users have yet to choose their gender. */
export type ProfileDraft = Omit<UserProfile, 'gender'> & Pick<KnownPerson, 'gender'>

/** Returns the profile for the editor, without the sample person's name, birth and gender. */
export function toDraft(profile: UserProfile): ProfileDraft {
  if (!hasSampleBirth(profile)) return profile
  // The editor has no fields for these four, so they stay as they are.
  const shown = withoutSampleFacts(profile, ['mbti', 'bloodType', 'residencePlace', 'solarTime'])
  return { ...shown, ...UNKNOWN_TIME, birthday: '', gender: withoutSamplePerson(profile).gender }
}

const PLACE_FIELDS = ['city', 'longitude', 'latitude'] as const

const isSame = (a: unknown, b: unknown) => JSON.stringify(a) === JSON.stringify(b)

const findEdited = <Fields>(names: readonly (keyof Fields)[], { shown, draft }: { shown: Fields; draft: Fields }) =>
  names.filter((name) => !isSame(draft[name], shown[name]))

/** The record on which a draft is based, as the editor showed it, and as it is now. */
type Versions<Fields> = { base: Fields; shown: Fields; current: Fields }

/**
 * Returns the names of the sample person's fields that the editor showed empty. Saving must clear them, unless another
 * tab has changed them meanwhile.
 */
const findCleared = <Fields>(names: readonly (keyof Fields)[], { base, shown, current }: Versions<Fields>) =>
  names.filter((name) => !isSame(shown[name], base[name]) && isSame(current[name], base[name]))

const pick = <Fields extends object>(fields: Fields, names: readonly (keyof Fields)[]) =>
  Object.fromEntries(names.map((name) => [name, fields[name]])) as Partial<Fields>

type EditorState = { base: UserProfile; draft: ProfileDraft; current?: UserProfile }

/** Returns the fields to save: those that the user has edited, and the name of the sample person, which is cleared. */
export function collectEdit({ base, draft, current = base }: EditorState): ProfileEdit {
  const shown = toDraft(base)
  const edited = findEdited<ProfileEdit>(EDITED_FIELDS, { shown, draft })
  // The other data of the sample person stays until the user enters a birth.
  const cleared = findCleared<ProfileEdit>(['realName', 'nameScore'], { base, shown, current })
  const edit = pick<ProfileEdit>(draft, [...edited, ...cleared])
  // Otherwise the time wouldn't match a double-hour that another tab has saved.
  if (edit.birthTime !== undefined) edit.shichen = draft.shichen
  if (edit.birthPlace) edit.birthPlace = mergeBirthPlace({ base, shown, draft, current })
  return edit
}

/** Returns the current birth place with the edited and cleared fields of the draft. */
function mergeBirthPlace(profiles: Record<'base' | 'shown' | 'draft' | 'current', Pick<UserProfile, 'birthPlace'>>) {
  const base = profiles.base.birthPlace
  const shown = profiles.shown.birthPlace
  const draft = profiles.draft.birthPlace
  const current = profiles.current.birthPlace
  const edited = findEdited(PLACE_FIELDS, { shown, draft })
  const cleared = findCleared(PLACE_FIELDS, { base, shown, current })
  return { ...current, ...pick(draft, [...edited, ...cleared]) }
}

/** The profile editor has its coordinates as numbers, the dialog for the residence as typed texts. */
type Place<Degrees> = { city: string; longitude?: Degrees; latitude?: Degrees }

/** `city` is the new name, `place` the fields of the form, and `before` the place when the form was opened. */
export type Renaming<Where> = { city: string; place: Where; before: Where }

/** Clears the coordinates of `before`, or restores them if its name is typed again. Typed coordinates stay. */
export function renamePlace<Degrees>({ city, place, before }: Renaming<Place<Degrees>>): Place<Degrees> {
  if (!before.city) return { ...place, city }
  const updateCoordinate = (name: 'longitude' | 'latitude') => {
    if (city === before.city) return place[name] ?? before[name]
    return place[name] === before[name] ? undefined : place[name]
  }
  return { city, longitude: updateCoordinate('longitude'), latitude: updateCoordinate('latitude') }
}

/** Whether an edit replaces the sample birth. The user's own birth may have the same date, but another time. */
function replacesSampleBirth(current: UserProfile, edit: Partial<UserProfile>): boolean {
  // The sample time doesn't belong to a birthday that the user has entered.
  const birth = edit.birthday === undefined ? current : { ...current, ...UNKNOWN_TIME }
  return hasSampleBirth(current) && !hasSampleBirth({ ...birth, ...edit })
}

/** Whether an edit replaces the sample birth while the gender is unknown: charts would use the sample person's. */
export const lacksGender = (current: UserProfile, edit: Partial<UserProfile>) =>
  replacesSampleBirth(current, edit) && !(edit.gender ?? withoutSamplePerson(current).gender)

/**
 * Applies edited fields to the current profile. Recomputes the facts derived from the birth only if the birth changes.
 * Replacing the sample birth also removes the other data of the sample person.
 */
export function applyProfileEdit(current: UserProfile, edit: Partial<UserProfile>): UserProfile {
  const next = replacesSampleBirth(current, edit)
    ? withoutSampleFacts({ ...current, ...UNKNOWN_TIME, ...edit }, Object.keys(edit))
    : { ...current, ...edit }
  const facts = next.birthday === current.birthday ? {} : getBirthFacts(next.birthday)
  const isSameMoment =
    next.birthday === current.birthday &&
    next.birthTime === current.birthTime &&
    resolveChartLongitude(next) === resolveChartLongitude(current)
  return isSameMoment ? { ...next, ...facts } : withSolarTime({ ...next, ...facts })
}
