/*
 * Checks how a stored profile is loaded, edited and saved again, with the emphasis on keeping the
 * sample person's data apart from the user's own. Most tests write JSON to the key-value store and
 * load it, which runs validation, migration and the filling in of missing fields. The editor tests
 * go from a draft through the collected edit to the changed profile, and some load that result
 * again to show that it survives a restart. All of them depend on the store reset and the fixed
 * date that are set up before each test.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, storedKeys, writeText } from '@/platform/keyValueStore'
import { fitBirthTime, getBirthFacts, getShichen } from './birthFacts'
import { applyProfileEdit, collectEdit, lacksGender, type ProfileDraft, renamePlace, toDraft } from './editProfile'
import { getProfile, loadInitialProfile, updateProfile } from './profileStore'
import { type KnownPerson, UNKNOWN_FACTS, withoutSamplePerson } from './samplePerson'
import { withMbti } from './testResults'
import { DEFAULT_USER_PROFILE } from './userProfile'

// The ages expected below hold only for this date. No fake timers are installed, so only `Date` is
// mocked. At 04:00 UTC it is 23 December in every time zone from UTC-4 eastwards.
beforeEach(() => {
  resetStoreForTests()
  vi.setSystemTime('2026-12-23T04:00:00Z')
})
/**
 * Strings are stored as they are, so that tests can pass broken JSON. Loading bypasses the profile
 * that `getProfile` keeps in memory, so each call reads the text just written.
 */
const load = (stored: unknown) => {
  void writeText('userProfile', typeof stored === 'string' ? stored : JSON.stringify(stored))
  return loadInitialProfile()
}

test('fills in missing fields of a stored profile, and updates its age and badge ids', () => {
  // The first badge id is an old one for `badge_blessing_karmic`. After conversion the list has
  // that id twice, and the `Set` keeps its first position, ahead of `x`.
  const profile = load({
    nickname: '小满',
    ownedBadges: ['badge_good_luck_sign', 'x', 'badge_blessing_karmic'],
  })
  expect(profile).toMatchObject({
    nickname: '小满',
    realName: DEFAULT_USER_PROFILE.realName,
    ownedBadges: ['badge_blessing_karmic', 'x'],
    age: 36,
    physiologicalAge: 36,
  })
})

test('the first change on a birthday updates both ages', () => {
  // When a whole profile is passed, only `age` is recomputed. The physiological age is stored as
  // given, hence the explicit 35.
  updateProfile({ ...DEFAULT_USER_PROFILE, birthday: '1990-12-24', physiologicalAge: 35 })
  expect(getProfile()).toMatchObject({ age: 35, physiologicalAge: 35 })
  vi.setSystemTime('2026-12-24T04:00:00Z')
  // A function receives the profile with its ages already brought up to date, so spreading it
  // carries both over as 36.
  updateProfile((profile) => ({ ...profile, nickname: '小满' }))
  expect(getProfile()).toMatchObject({ nickname: '小满', age: 36, physiologicalAge: 36 })
})

// A missing birthday counts as the sample birth, so blood type A is taken for the sample person's
// unless the body metrics have it, too.
test('clears the blood type that the sample person had in earlier versions, unless the user has entered it', () => {
  expect(load({ bloodType: 'A型' }).bloodType).toBe('')
  void writeText('user_body_metrics', '{"bloodType":"A型"}')
  expect(load({ bloodType: 'A型' }).bloodType).toBe('A型')
})

test("a profile without a birthday has no birth facts of the sample person, but the user's own ones", () => {
  const { zodiac, age } = DEFAULT_USER_PROFILE
  // Facts equal to the sample person's are removed before the gaps are filled with unknown values.
  // An age of 52 differs from the sample age, so the next case keeps it.
  expect(load({ birthday: '', zodiac, age })).toMatchObject({ zodiac: '', age: 0, lunarDate: '' })
  expect(load({ birthday: '', age: 52 })).toMatchObject({ zodiac: '', age: 52, lunarDate: '' })
})

test('replacing the sample birth removes the other data of the sample person, also after a restart', () => {
  const own = { birthday: '1992-08-01', gender: 'female', nickname: '小满' } as const
  const profile = applyProfileEdit({ ...DEFAULT_USER_PROFILE, solarTime: '08:23' }, { ...own, realName: '林知远' })
  const known = { ...own, realName: '林知远', mbti: '', bloodType: '', zodiac: '狮子座', birthPlace: { city: '' } }
  // `JSON.stringify` omits undefined fields, so the second round shows that loading doesn't fill
  // the cleared ones in again from the defaults.
  for (const each of [profile, load(profile)]) {
    expect(each).toMatchObject(known)
    expect([each.nameScore, each.residencePlace]).toEqual([undefined, undefined])
  }
})

test('missing fields of a profile with its own birth are not filled in from the sample person', () => {
  const unknown = { realName: '', mbti: '', birthPlace: { city: '' }, birthTime: '', shichen: '' }
  expect(load({ birthday: '1992-08-01' })).toMatchObject(unknown)
  // `toEqual` matters here: the sample place's coordinates must not end up beside another city.
  expect(load({ birthday: '1992-08-01', birthPlace: { city: '成都' } }).birthPlace).toEqual({ city: '成都' })
})

test('clears a stored double-hour without a birth time', () => {
  expect(load({ birthday: '1992-08-01', birthTime: '', shichen: '亥时' }).shichen).toBe('')
})

// `withMbti` also sets `mbtiIsOwn`, the only thing that tells a tested INFJ from the sample
// person's.
test('a tested MBTI type stays, even if it equals that of the sample person', () => {
  const tested = withMbti('INFJ')(DEFAULT_USER_PROFILE)
  expect(withoutSamplePerson(tested).mbti).toBe('INFJ')
  expect(load(applyProfileEdit(tested, { birthday: '1992-08-01' })).mbti).toBe('INFJ')
})

// The directive below makes the type check fail if the assignment ever becomes legal. It has no
// effect at run time.
test('withoutSamplePerson removes the sample data, and a plain profile is not assignable to its return type', () => {
  // @ts-expect-error: a profile may contain the sample person's data.
  const unchecked: KnownPerson = DEFAULT_USER_PROFILE
  const { nickname, homeQuickActions } = unchecked
  expect(withoutSamplePerson(DEFAULT_USER_PROFILE)).toEqual({ nickname, homeQuickActions, ...UNKNOWN_FACTS })
  // A different birthday is enough for the profile to count as the user's own. It is then returned
  // unchanged, even where other fields still equal the defaults.
  const own = { ...DEFAULT_USER_PROFILE, birthday: '1992-08-01' }
  expect(withoutSamplePerson(own)).toEqual(own)
})

test('the editor hides data of the sample person, and saves only edited fields and the cleared sample name', () => {
  const draft = { ...toDraft(DEFAULT_USER_PROFILE), nickname: '新' }
  expect(draft).toMatchObject({ realName: '', birthPlace: { city: '' }, mbti: 'INFJ' })
  const edit = collectEdit({ base: DEFAULT_USER_PROFILE, draft })
  expect(Object.keys(edit).sort()).toEqual(['nameScore', 'nickname', 'realName'])
  // Stands for a profile that changed while the editor was open. The edit contains no gender, so
  // the newer one must survive.
  const savedElsewhere = { ...DEFAULT_USER_PROFILE, gender: 'female' } as const
  const saved = applyProfileEdit(savedElsewhere, edit)
  expect(saved).toMatchObject({ gender: 'female', nickname: '新' })
  // The undefined score is not stored. On loading, the empty name differs from the default name,
  // so the default score isn't filled in.
  expect(load(saved)).toMatchObject({ realName: '', nameScore: undefined })
})

/** The edit that results if a new user changes these fields in the editor. */
const editSample = (changes: Partial<ProfileDraft>) =>
  collectEdit({ base: DEFAULT_USER_PROFILE, draft: { ...toDraft(DEFAULT_USER_PROFILE), ...changes } })

test('saving a nickname leaves the sample birth, and clears only the name of the sample person', () => {
  const renamed = applyProfileEdit(DEFAULT_USER_PROFILE, editSample({ nickname: '小满' }))
  expect(renamed).toEqual({ ...DEFAULT_USER_PROFILE, nickname: '小满', realName: '', nameScore: undefined })
})

// The draft leaves the gender open, so that the sample person's is not silently saved with the
// user's own birth.
test('replacing the sample birth requires a gender', () => {
  expect(toDraft(DEFAULT_USER_PROFILE).gender).toBeUndefined()
  expect(lacksGender(DEFAULT_USER_PROFILE, editSample({ birthday: '1992-08-01' }))).toBe(true)
  expect(lacksGender(DEFAULT_USER_PROFILE, editSample({ birthday: '1992-08-01', gender: 'male' }))).toBe(false)
})

// The user never touches the time field, which the draft shows as empty. The edit must still clear
// the stored time, or the new birthday would be combined with the sample person's hour.
test('a new birthday without a time replaces the time of the sample person, too', () => {
  const unknownTime = { birthTime: '', shichen: '' }
  expect(toDraft(DEFAULT_USER_PROFILE)).toMatchObject(unknownTime)
  const edit = editSample({ birthday: '1992-08-01', gender: 'male' })
  expect(load(applyProfileEdit(DEFAULT_USER_PROFILE, edit))).toMatchObject({ gender: 'male', ...unknownTime })
})

test.each([
  ['a user with a birthday', { ...DEFAULT_USER_PROFILE, birthday: '1992-08-01', birthPlace: { city: '' } }],
  ['a new user', DEFAULT_USER_PROFILE],
])('saving the profile of %s preserves changes of another tab, also in the birth place', (_name, base) => {
  const shown = toDraft(base)
  // The other tab adds a name, a city and a longitude, while the draft below adds only a latitude.
  // Its empty city is unchanged since the editor opened, so it must not count as a deletion.
  const elsewhere = { ...shown, realName: '周宁', birthPlace: { city: '成都', longitude: 104.07 } }
  const current = applyProfileEdit(base, collectEdit({ base, draft: elsewhere }))
  const draft = { ...shown, birthPlace: { ...shown.birthPlace, latitude: 30.67 } }
  expect(applyProfileEdit(current, collectEdit({ base, draft, current }))).toMatchObject({
    realName: '周宁',
    birthPlace: { city: '成都', longitude: 104.07, latitude: 30.67 },
  })
})

const kashgar = { city: '喀什', longitude: 75.99, latitude: 39.47 }
// Coordinates equal to those of the original place are dropped with its name. In the second row,
// longitude 116.4 differs from 75.99 and stays, while latitude 39.47 goes. In the third,
// completing the original name again brings both back.
test.each([
  [kashgar, '北京', { city: '北京' }],
  [{ ...kashgar, longitude: 116.4 }, '北京', { city: '北京', longitude: 116.4 }],
  [{ city: '喀' }, '喀什', kashgar],
])('renaming %j to %s clears or restores the coordinates of the original place', (place, city, renamed) => {
  expect(renamePlace({ city, place, before: kashgar })).toEqual(renamed)
})

// The draft changes only the time, yet the edit must also carry the double-hour derived from
// 08:40. Otherwise 亥时 from the other tab would remain beside a morning time.
test('an edited birth time also replaces the double-hour that another tab has saved', () => {
  const base = { ...DEFAULT_USER_PROFILE, birthday: '1992-08-01' }
  const current = { ...base, birthTime: '21:30', shichen: '亥时' }
  const edit = collectEdit({ base, draft: { ...base, birthTime: '08:40' }, current })
  expect(applyProfileEdit(current, edit)).toMatchObject({ birthTime: '08:40', shichen: '辰时' })
})

test('adds a missing leading zero to the birth time', () => {
  expect(load({ birthday: '1992-08-01', birthTime: '8:30' }).birthTime).toBe('08:30')
})

// The draft starts with these fields empty, so typing the sample values is a change. Edited fields
// are exempt from the clearing of sample facts.
test('saves a typed name and birth place, even if they equal those of the sample person', () => {
  const { realName, birthPlace } = DEFAULT_USER_PROFILE
  const edit = editSample({ birthday: '1992-08-01', realName, birthPlace })
  expect(applyProfileEdit(DEFAULT_USER_PROFILE, edit)).toMatchObject({ realName, birthPlace })
})

test('corrects an outdated overall chakra score on loading, so that no screen shows it', () => {
  const chakraStatus = { root: -40, sacral: -40, solar: -40, heart: -40, throat: -40, thirdEye: -40, crown: -40 }
  // The undefined score is omitted from the stored JSON, so the loop covers a missing score and an
  // outdated one.
  for (const chakraOverallScore of [undefined, 90])
    expect(load({ chakraStatus, chakraOverallScore })).toMatchObject({ chakraStatus, chakraOverallScore: 30 })
})

test('the newest test result replaces the physiological age in the profile', () => {
  const record = (id: number, date: string, physiologicalAge: number) => ({ id, date, physiologicalAge })
  // Two records share the newest date, and the one with id 3 supplies the 42. It is neither first
  // nor last in the list, so position alone doesn't decide.
  const records = [record(1, '2026-01-01', 50), record(3, '2026-05-01', 42), record(2, '2026-05-01', 44)]
  void writeText('physiological_age_test_records_v1', JSON.stringify(records))
  expect(load({ physiologicalAge: 20 }).physiologicalAge).toBe(42)
})

// The rows are a truncated text, fields of the wrong type and an object in place of a list. With
// no usable birthday, the gaps are filled from the sample person, hence INFJ.
test.each([
  ['{"nickname":"断', '晨星'],
  [{ nickname: '安然', birthPlace: 5, mbti: null }, '安然'],
  [{ nickname: '安然', ownedBadges: {} }, '安然'],
])('loads the valid fields of the invalid profile %j, and sets its text aside', (stored, nickname) => {
  const profile = load(stored)
  expect(profile).toMatchObject({ nickname, birthPlace: DEFAULT_USER_PROFILE.birthPlace, mbti: 'INFJ' })
  const aside = storedKeys().find((key) => key.startsWith('set_aside:userProfile'))
  // Loading leaves the stored text in place, so the copy can be compared with it.
  expect(readText(aside ?? '')).toBe(readText('userProfile'))
})

test('drops single invalid entries of lists and records, but the whole of an invalid test result', () => {
  const profile = load({
    birthday: '1992-08-01',
    ownedBadges: ['badge_laba', null],
    residencePlace: { city: '成都', longitude: null, latitude: 30.67 },
    enneagramScores: { 1: 5, 2: 'x' },
    bigFive: { scores: { O: 50 }, lastUpdated: '2026-01-01' },
  })
  expect(profile).toMatchObject({ ownedBadges: ['badge_laba'], enneagramScores: { 1: 5 } })
  expect(profile.residencePlace).toEqual({ city: '成都', latitude: 30.67 })
  expect(profile.bigFive).toBeUndefined()
})

// Every save writes the whole profile back, so a field dropped on loading would be lost for the
// later version, too.
test('keeps a field of a later version, even if it is `false`', () => {
  expect(load({ hasLaterFeature: false })).toMatchObject({ hasLaterFeature: false })
})

// An infinite number could not be saved anyway: `JSON.stringify` writes it as `null`.
test('parses coordinates that were stored as texts, and drops infinite ones', () => {
  const residencePlace = { city: '乌鲁木齐', longitude: '87.6E', latitude: 'Infinity' }
  const place = load({ birthday: '1992-08-01', residencePlace }).residencePlace
  expect(place).toEqual({ city: '乌鲁木齐', longitude: 87.6 })
})

test('drops `__proto__` keys, even escaped ones', () => {
  const profile = load('{"nickname":"甲","__proto__":{"birthday":5},"\\u005f_proto__":{"age":1}}')
  expect(profile).toMatchObject({ nickname: '甲', birthday: DEFAULT_USER_PROFILE.birthday })
  expect(Object.getPrototypeOf(profile)).toBe(Object.prototype)
})

// The animal changes at the lunar new year, not on 1 January: 27 January 1990 begins the year of
// the horse, and the day before is still in that of the snake. The third row lies in a leap month.
test.each([
  ['1990-01-27', '水瓶座', '马', '庚午年 正月初一', 36],
  ['1990-01-26', '水瓶座', '蛇', '己巳年 腊月三十', 36],
  ['2023-04-19', '白羊座', '兔', '癸卯年 闰二月廿九', 3],
  ['2000-01-05', '摩羯座', '兔', '己卯年 冬月廿九', 26],
])('derives the facts of a birth on %s: %s, %s, %s', (birthday, zodiac, chineseZodiac, lunarDate, age) => {
  expect(getBirthFacts(birthday)).toEqual({ zodiac, chineseZodiac, lunarDate, age, physiologicalAge: age })
})

test('recomputes the facts derived from the birth if the birthday changes, and leaves all other fields', () => {
  const current = { ...DEFAULT_USER_PROFILE, zodiac: '自填', ownedBadges: ['badge_laba'] }
  expect(applyProfileEdit(current, { nickname: '新' })).toEqual({ ...current, nickname: '新' })
  const { birthPlace } = current
  // The place is passed although it is unchanged: as part of the edit, it isn't cleared along with
  // the sample person's other facts. The zodiac sign entered by hand gives way to the derived one.
  const edited = applyProfileEdit(current, { birthday: '2000-06-21', birthTime: '12:00', birthPlace })
  expect(edited).toMatchObject({
    zodiac: '双子座',
    chineseZodiac: '龙',
    solarTime: '12:04',
    ownedBadges: ['badge_laba'],
  })
})

// 子时 runs across midnight, from 23:00 to 00:59. A time that doesn't fit is replaced by the middle
// of the double-hour, such as 22:00 for 21:00 to 23:00.
test('converts a birth time to its double-hour, and adjusts the time to another double-hour', () => {
  expect(['23:10', '00:59', '01:00'].map(getShichen)).toEqual(['子时', '子时', '丑时'])
  expect(fitBirthTime({ shichen: '辰时', birthTime: '08:30' })).toBe('08:30')
  expect(fitBirthTime({ shichen: '子时', birthTime: '08:30' })).toBe('00:00')
  expect(fitBirthTime({ shichen: '亥时', birthTime: '08:30' })).toBe('22:00')
})
