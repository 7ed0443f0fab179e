import { expect, test } from 'vitest'
import { wait } from '@/utils/wait'
import { isClickedByScreenReader } from './clickSource'

const click = (init: MouseEventInit) => document.body.dispatchEvent(new MouseEvent('click', { bubbles: true, ...init }))
const pause = () => wait(350)

test.each([
  ['a finger', () => click({ detail: 1 }), false],
  ['a screen reader', () => click({ detail: 0 }), true],
  ['the screen reader of Android', () => click({ detail: 1, buttons: 1 }), true],
  [
    'Enter',
    () => {
      dispatchEvent(new KeyboardEvent('keydown', { key: 'Enter' }))
      click({ detail: 0 })
    },
    false,
  ],
  [
    'a finger on a label, which also clicks the field',
    () => {
      click({ detail: 1 })
      click({ detail: 0 })
    },
    false,
  ],
])('recognises a click by %s', async (_, act, isByScreenReader) => {
  await pause()
  act()
  expect(isClickedByScreenReader()).toBe(isByScreenReader)
})
