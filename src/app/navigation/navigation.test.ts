import { expect, test } from 'vitest'
import { findFeatureAction } from './features'
import { getTopId, type Navigation, type NavigationAction, navigate, START } from './navigation'
import { OVERLAYS } from './overlayTable'

const run = (...actions: NavigationAction[]) => actions.reduce(navigate, START)
const ids = (state: Navigation) => state.stack.map(({ id }) => id)
const push = (id: string, params?: Record<string, unknown>): NavigationAction => ({ type: 'push', id, params })
const feature = (id: string) => findFeatureAction(id)!

test('the same screen opens once on top of itself, and again above another', () => {
  expect(ids(run(push('tarot'), push('tarot')))).toEqual(['tarot'])
  expect(ids(run(push('tarot'), push('almanac'), push('tarot')))).toEqual(['tarot', 'almanac', 'tarot'])
})

test('parameters are handed over once, at the next opening of their screen', () => {
  const opened = run(push('mood_diary', { initialTab: 'write' }))
  expect(opened.stack[0]?.params).toEqual({ initialTab: 'write' })
  expect(navigate(navigate(opened, { type: 'pop' }), push('mood_diary')).stack[0]?.params).toEqual({})

  const waiting = navigate(opened, push('mood_diary', { initialTab: 'trend' }))
  expect(waiting.stack).toEqual(opened.stack)
  const again = [push('tasks'), { type: 'pop' } as const].reduce(navigate, waiting)
  expect(again.stack[0]?.params).toEqual({ initialTab: 'trend' })
})

test('a finished test lies below its result and starts anew', () => {
  const testing = run(push('psychology_center'), push('mbti_test'))
  const finished = navigate(testing, { type: 'finishTest', resultId: 'mbti_result' })
  expect(ids(finished)).toEqual(['psychology_center', 'mbti_test', 'mbti_result'])
  expect(finished.stack[0]?.key).toBe(testing.stack[0]?.key)
  expect(finished.stack[1]?.key).not.toBe(testing.stack[1]?.key)
})

test('the settings are asked for once, each time', () => {
  const asked = run(push('tarot'), push('almanac'), feature('settings'))
  expect(asked).toMatchObject({ tab: 'MORE', stack: [], moreCategory: { value: 'SETTINGS' } })
  const later = navigate(asked, { type: 'tab', tab: 'MORE' })
  expect(later.moreCategory.value).toBeUndefined()
  expect(navigate(asked, feature('settings')).moreCategory.count).not.toBe(asked.moreCategory.count)
})

test('every way into a feature leads to a screen that exists', () => {
  expect(getTopId(run(feature('purple_palace')))).toBe('ziwei_palace')
  expect(run(feature('flower_healing'))).toMatchObject({ tab: 'HEALING', healingSubView: { value: 'flower' } })
  expect(findFeatureAction('health_action')).toBeUndefined()
  expect(findFeatureAction('constructor')).toBeUndefined()
  const reached = Object.keys(OVERLAYS).map(findFeatureAction)
  expect(reached.filter((action) => action?.type === 'push')).toHaveLength(62)
})
