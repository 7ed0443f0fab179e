import { expect, test } from 'vitest'
import { DEFAULT_HOME_LAYOUT, MAX_HOME_SHORTCUTS } from '@/services/catalogue/homeFeatures'
import { moveShortcut, showMostShortcuts, toggleShortcut } from './shortcutLayout'

const layout = { order: ['a', 'b', 'c'], visibleIds: ['c', 'a'] }

test.each([
  ['b', -1, 'bac'],
  ['b', 1, 'acb'],
  ['a', -1, 'abc'],
  ['c', 1, 'abc'],
  ['unknown', 1, 'abc'],
] as const)('moving %s by %i gives %s', (id, step, order) => {
  expect(moveShortcut(layout, id, step)).toEqual({ ...layout, order: [...order] })
})

test('appends a shortcut to the visible ones, if there is room', () => {
  expect(toggleShortcut(layout, 'c').visibleIds).toEqual(['a'])
  expect(toggleShortcut(layout, 'b').visibleIds).toEqual(['c', 'a', 'b'])

  const full = showMostShortcuts(DEFAULT_HOME_LAYOUT)
  expect(full.visibleIds).toEqual(DEFAULT_HOME_LAYOUT.order.slice(0, MAX_HOME_SHORTCUTS))
  expect(toggleShortcut(full, 'exercise_tracking')).toBe(full)
})
