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

test('hides a visible shortcut, and appends a hidden one to the visible ones', () => {
  expect(toggleShortcut(layout, 'c').visibleIds).toEqual(['a'])
  expect(toggleShortcut(layout, 'b').visibleIds).toEqual(['c', 'a', 'b'])
})

test('shows as many shortcuts as there is room for, and then no further one', () => {
  const full = showMostShortcuts(DEFAULT_HOME_LAYOUT)
  expect(full.visibleIds).toEqual(DEFAULT_HOME_LAYOUT.order.slice(0, MAX_HOME_SHORTCUTS))
  const hiddenId = DEFAULT_HOME_LAYOUT.order[MAX_HOME_SHORTCUTS]!
  expect(toggleShortcut(full, hiddenId)).toBe(full)
})
