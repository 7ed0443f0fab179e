import { expect, test } from 'vitest'
import type { Locator } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { cardCollection, remainingDraws } from './cardStore'
import { DailyCardDrawScreen } from './DailyCardDrawScreen'
import { TRADITIONAL_CARDS } from './traditionalCards'

// Not `click` of the locators: on a slow computer, the card is revealed first and covers the buttons.
const getButton = (locator: Locator) => locator.element() as HTMLElement

test('taps during a draw are ignored, and the card is from the pool that was selected before it', async () => {
  const screen = await render(<DailyCardDrawScreen onBack={() => {}} />)
  const cardBack = getButton(screen.getByRole('button', { name: /Click to Reveal Destiny/ }))
  const otherPool = getButton(screen.getByRole('radio', { name: '易经卦象' }))
  cardBack.click()
  cardBack.click()
  otherPool.click()
  await expect.element(otherPool).toBeChecked()
  cardBack.click()
  await screen.getByRole('button', { name: '收入囊中' }).click()
  expect(remainingDraws.read()).toBe(2)
  const [entry, ...others] = cardCollection.read()
  expect(others).toEqual([])
  expect(TRADITIONAL_CARDS.map(({ id }) => id)).toContain(entry!.cardId)
})

test('closing the screen cancels a draw', async () => {
  const screen = await render(<DailyCardDrawScreen onBack={() => {}} />)
  getButton(screen.getByRole('button', { name: /Click to Reveal Destiny/ })).click()
  await screen.unmount()
  // Longer than it takes to reveal a card.
  await new Promise((resolve) => setTimeout(resolve, 1600))
  expect(remainingDraws.read()).toBe(3)
  expect(cardCollection.read()).toEqual([])
})
