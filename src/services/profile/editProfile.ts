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

/** A record as it was when the editor opened, as the editor showed it, as the user left it, and as it is now. */
type Versions<Fields> = { opened: Fields; shown: Fields; draft: Fields; current: Fields }

/**
 * Returns the fields that the user has edited, and fields of the sample person that the editor showed empty: saving
 * must clear those, unless another tab has changed them meanwhile.
 */
function pickEdited<Fields extends object>(names: readonly (keyof Fields)[], versions: Versions<Fields>) {
  const { opened, shown, draft, current } = versions
  const edited = names.filter((name) => {
    const isSame = (a: Fields, b: Fields) => JSON.stringify(a[name]) === JSON.stringify(b[name])
    if (!isSame(draft, shown)) return true
    const wasShownEmpty = !isSame(shown, opened)
    return wasShownEmpty && isSame(current, opened)
  })
  return Object.fromEntries(edited.map((name) => [name, draft[name]])) as Partial<Fields>
}

type EditorState = { opened: UserProfile; draft: ProfileDraft; current?: UserProfile }

/** Returns the edited fields of a draft. Fields of the birth place that were not edited are those of `current`. */
export function collectEdit({ opened, draft, current = opened }: EditorState): ProfileEdit {
  const shown = toDraft(opened)
  const { realName, nameScore } = opened
  // The first save clears the sample person's name, so only its fields count as shown empty. The other data of the
  // sample person stays until the user enters a birth.
  const edit: ProfileEdit = pickEdited(EDITED_FIELDS, {
    opened: { ...shown, realName, nameScore },
    shown,
    draft,
    current,
  })
  // Otherwise the time wouldn't match a double-hour that another tab has saved.
  if (edit.birthTime !== undefined) edit.shichen = draft.shichen
  if (!edit.birthPlace) return edit
  const places = {
    opened: opened.birthPlace,
    shown: shown.birthPlace,
    draft: draft.birthPlace,
    current: current.birthPlace,
  }
  return { ...edit, birthPlace: { ...current.birthPlace, ...pickEdited(PLACE_FIELDS, places) } }
}

type Place<Degrees> = { city: string; longitude?: Degrees; latitude?: Degrees }

/** `city` is the new name, `place` the fields of the form, and `before` the place when the form was opened. */
export type Renaming<Where> = { city: string; place: Where; before: Where }

/** Clears the coordinates of `before`, or restores them if its name is typed again. Typed coordinates stay. */
export function renamePlace<Degrees>({ city, place, before }: Renaming<Place<Degrees>>): Place<Degrees> {
  if (!before.city) return { ...place, city }
  const updateCoordinate = (name: 'longitude' | 'latitude') => {
    if (city === before.city) return place[name] === undefined ? before[name] : place[name]
    return place[name] === before[name] ? undefined : place[name]
  }
  return { city, longitude: updateCoordinate('longitude'), latitude: updateCoordinate('latitude') }
}

/** Whether an edit replaces the sample birth. The user's own birth may have the same date, but another time. */
const replacesSampleBirth = (current: UserProfile, edit: Partial<UserProfile>) =>
  hasSampleBirth(current) && !hasSampleBirth({ ...current, ...(edit.birthday !== undefined && UNKNOWN_TIME), ...edit })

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
