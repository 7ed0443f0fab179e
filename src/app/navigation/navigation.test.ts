import { expect, test } from 'vitest'
import { FURTHER_INDEX, SEARCH_INDEX } from '@/features/agents/search/searchIndex'
import { TRENDS_GAMES } from '@/games/trendsGames'
import { HOME_FEATURES } from '@/services/catalogue/homeFeatures'
import type { OpenOverlay } from '@/services/windowEvents'
import { EXPLORE_MORE_ITEMS } from '../home/exploreMore'
import { MAIN_ENTRIES, MENU_GROUPS } from '../menu/menuEntries'
import { findFeatureAction, findSearchedPlace, MENU_SCREENS } from './features'
import { getTopId, type Navigation, type NavigationAction, navigate, START } from './navigation'
import { OVERLAYS } from './overlayTable'

const run = (...actions: NavigationAction[]) => actions.reduce(navigate, START)
const ids = (state: Navigation) => state.stack.map(({ id }) => id)
const push = (id: string, params?: unknown): NavigationAction => ({ type: 'push', id, params })
const feature = (id: string) => findFeatureAction(id)!

test('does not open a screen on top of itself, but opens it again above another one', () => {
  expect(ids(run(push('tarot'), push('tarot')))).toEqual(['tarot'])
  expect(ids(run(push('tarot'), push('almanac'), push('tarot')))).toEqual(['tarot', 'almanac', 'tarot'])
})

test('a screen keeps its parameters, and is opened again for different ones', () => {
  const today = run(push('mood_diary', { initialTab: 'today' }))
  expect(navigate(today, push('mood_diary', { initialTab: 'today' }))).toBe(today)
  expect(navigate(today, push('mood_diary'))).toBe(today)
  const history = navigate(today, push('mood_diary', { initialTab: 'history' }))
  expect(history.stack).toMatchObject([{ id: 'mood_diary', params: { initialTab: 'history' } }])
  expect(history.stack[0]?.key).not.toBe(today.stack[0]?.key)
  const returned = [push('tasks'), { type: 'pop' } as const].reduce(navigate, history)
  expect(returned.stack).toEqual(history.stack)
})

test('keeps only the newest 30 screens open', () => {
  const many = run(...Array.from({ length: 60 }, (_, index) => push(index % 2 ? 'tasks' : 'habit')))
  expect(many.stack).toHaveLength(30)
  expect(many.stack.at(-1)?.key).toBe(60)
})

test('validates parameters, and opens the screen without them if they are invalid', () => {
  const read = (params: unknown) => OVERLAYS.mood_diary!.readParams(params)
  expect(read({ initialTab: 'history' })).toEqual({ params: { initialTab: 'history' } })
  expect(read({ initialTab: 5 })).toEqual({ params: {} })
})

test('a misspelt id or a wrong parameter does not compile', () => {
  const open: OpenOverlay = () => {}
  open('mood_diary')
  // @ts-expect-error: no screen has this id
  open('mood_dairy')
  // @ts-expect-error: the diary has no such tab
  open('mood_diary', { initialTab: 'tomorrow' })
  // @ts-expect-error: this screen takes no parameters
  open('tasks', { id: 'x' })
})

test('a finished test stays below its result, and is reset', () => {
  const testing = run(push('psychology_center'), push('mbti_test'))
  const finished = navigate(testing, { type: 'finishTest', resultId: 'mbti_result' })
  expect(ids(finished)).toEqual(['psychology_center', 'mbti_test', 'mbti_result'])
  expect(finished.stack[0]?.key).toBe(testing.stack[0]?.key)
  expect(finished.stack[1]?.key).not.toBe(testing.stack[1]?.key)
})

test('leaving a test replaces it with the given page, or reveals that page if it is below', () => {
  const leave: NavigationAction = { type: 'leaveFor', id: 'body_constitution' }
  expect(ids(run(push('body_constitution'), push('body_test'), leave))).toEqual(['body_constitution'])
  expect(ids(run(push('body_test'), leave))).toEqual(['body_constitution'])
})

test('opens the settings once for each request, and closes all layers', () => {
  const layers: NavigationAction = { type: 'show', change: { gameId: 'gomoku', searchOpen: true } }
  const asked = run(layers, push('tarot'), push('almanac'), feature('settings'))
  expect(asked).toMatchObject({ tab: 'MORE', stack: [], userPage: { value: 'SETTINGS' } })
  expect(asked).toMatchObject({ gameId: undefined, searchOpen: false })
  const later = navigate(asked, { type: 'tab', tab: 'MORE' })
  expect(later.userPage.value).toBeUndefined()
  expect(navigate(asked, feature('settings')).userPage.count).not.toBe(asked.userPage.count)
})

test('findFeatureAction resolves only listed ids', () => {
  expect(getTopId(run(feature('purple_palace')))).toBe('ziwei_palace')
  expect(run(feature('flower_healing'))).toMatchObject({ tab: 'HEALING', stack: [{ id: 'flower_healing' }] })
  expect(findFeatureAction('health_action')).toBeUndefined()
  expect(findFeatureAction('constructor')).toBeUndefined()
})

test('each id that menus can open belongs to a screen', () => {
  expect([...MENU_SCREENS].filter((id) => !Object.hasOwn(OVERLAYS, id))).toEqual([])
})

test('every shortcut and tile of the home tab and every menu entry leads to a screen', () => {
  const entries = [
    ...HOME_FEATURES,
    ...EXPLORE_MORE_ITEMS,
    ...MAIN_ENTRIES,
    ...MENU_GROUPS.flatMap((group): readonly { id: string }[] => group.entries),
  ]
  const leadsToScreen = ({ id }: { id: string }) => {
    const action = findFeatureAction(id)
    if (!action) return false
    // The settings are a page of the user tab.
    if (action.type === 'userPage') return true
    return Object.hasOwn(OVERLAYS, getTopId(run(action))!)
  }
  expect(entries.filter((entry) => !leadsToScreen(entry))).toEqual([])
})

test.each([...SEARCH_INDEX, ...FURTHER_INDEX])(
  'the search result $label leads to a screen that takes its parameters',
  ({ action }) => {
    const step = findSearchedPlace(action.id)
    if (step.type === 'game') expect(TRENDS_GAMES).toHaveProperty(step.id)
    // The other types open pages of a tab.
    if (step.type !== 'push' && step.type !== 'healing') return
    expect(OVERLAYS).toHaveProperty(step.id)
    expect(OVERLAYS[step.id]?.readParams(action.params)?.params ?? {}).toEqual(action.params ?? {})
  },
)
