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

/** A profile as it stands in the editor, where the sex of somebody new is still to be chosen. */
export type ProfileDraft = Omit<UserProfile, 'gender'> & Pick<KnownPerson, 'gender'>

/** What the editor shows: of the sample person only what a real one may keep for the time being. */
export function toDraft(profile: UserProfile): ProfileDraft {
  if (!hasSampleBirth(profile)) return profile
  const shown = withoutSampleFacts(profile, ['mbti', 'bloodType', 'residencePlace', 'solarTime'])
  return { ...shown, ...UNKNOWN_TIME, birthday: '', gender: withoutSamplePerson(profile).gender }
}

const PLACE_MEMBERS = ['city', 'longitude', 'latitude'] as const

/** A record as the editor got it, as it showed it, as the person left it, and as it is by now. */
type Versions<Fields> = { opened: Fields; shown: Fields; draft: Fields; current: Fields }

/**
 * What the person changed in the editor, and what it hid from them because it is the sample person's: that goes, unless
 * another window has changed it meanwhile.
 */
function pickEdited<Fields extends object>(names: readonly (keyof Fields)[], versions: Versions<Fields>) {
  const { opened, shown, draft, current } = versions
  const edited = names.filter((name) => {
    const isSame = (one: Fields, other: Fields) => JSON.stringify(one[name]) === JSON.stringify(other[name])
    return !isSame(draft, shown) || (!isSame(shown, opened) && isSame(current, opened))
  })
  return Object.fromEntries(edited.map((name) => [name, draft[name]])) as Partial<Fields>
}

type EditorState = { opened: UserProfile; draft: ProfileDraft; current?: UserProfile }

/** What a draft changes in the profile as it is now: of the place of birth, too, only what was edited. */
export function collectEdit({ opened, draft, current = opened }: EditorState): ProfileEdit {
  const shown = toDraft(opened)
  const { realName, nameScore } = opened
  // The name of the sample person goes with the first save, their birth only once there is an own one.
  const edit: ProfileEdit = pickEdited(EDITED_FIELDS, {
    opened: { ...shown, realName, nameScore },
    shown,
    draft,
    current,
  })
  if (edit.birthTime !== undefined) edit.shichen = draft.shichen
  if (!edit.birthPlace) return edit
  const places = {
    opened: opened.birthPlace,
    shown: shown.birthPlace,
    draft: draft.birthPlace,
    current: current.birthPlace,
  }
  return { ...edit, birthPlace: { ...current.birthPlace, ...pickEdited(PLACE_MEMBERS, places) } }
}

type Place<Degrees> = { city: string; longitude?: Degrees; latitude?: Degrees }

/** `city` is the new name of a place in a form, and `before` the place as the form opened with it. */
export type Renaming<Where> = { city: string; place: Where; before: Where }

/** Another place takes no coordinates from the one before, whose name brings them back. What was typed since stays. */
export function renamePlace<Degrees>({ city, place, before }: Renaming<Place<Degrees>>): Place<Degrees> {
  if (!before.city) return { ...place, city }
  const follow = (name: 'longitude' | 'latitude') => {
    const [left, entered] = city === before.city ? [undefined, before[name]] : [before[name], undefined]
    return place[name] === left ? entered : place[name]
  }
  return { city, longitude: follow('longitude'), latitude: follow('latitude') }
}

/** Somebody may be born on the sample person's day, at another time. */
const isFirstBirth = (current: UserProfile, edit: Partial<UserProfile>) =>
  hasSampleBirth(current) && !hasSampleBirth({ ...current, ...(edit.birthday !== undefined && UNKNOWN_TIME), ...edit })

/** Whether somebody's first own birth would go by the sex of the sample person. */
export const lacksGender = (current: UserProfile, edit: Partial<UserProfile>) =>
  isFirstBirth(current, edit) && !(edit.gender ?? withoutSamplePerson(current).gender)

/**
 * Lays what somebody has entered over the profile as it is now, with all that follows from a changed birth. What others
 * have changed meanwhile stays, and so do the stored values of an unchanged birthday. With their first own birth the
 * person takes the place of the sample person.
 */
export function applyProfileEdit(current: UserProfile, edit: Partial<UserProfile>): UserProfile {
  const next = isFirstBirth(current, edit)
    ? withoutSampleFacts({ ...current, ...UNKNOWN_TIME, ...edit }, Object.keys(edit))
    : { ...current, ...edit }
  const facts = next.birthday === current.birthday ? {} : getBirthFacts(next.birthday)
  const sameMoment =
    next.birthday === current.birthday &&
    next.birthTime === current.birthTime &&
    resolveChartLongitude(next) === resolveChartLongitude(current)
  return sameMoment ? { ...next, ...facts } : withSolarTime({ ...next, ...facts })
}
