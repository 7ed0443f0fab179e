import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { cardCollection, remainingDraws } from './cardStore'
import { DailyCardDrawScreen } from './DailyCardDrawScreen'
import { TRADITIONAL_CARDS } from './traditionalCards'

test('a double tap draws one card, from the pool selected at the time; closing the screen cancels a draw', async () => {
  const screen = await render(<DailyCardDrawScreen onBack={() => {}} />)
  const cardBack = screen.getByRole('button', { name: /Click to Reveal Destiny/ }).element() as HTMLElement
  const otherPool = screen.getByRole('radio', { name: '易经卦象' }).element() as HTMLElement
  // Not `click` of the locators: it may take so long that the card is revealed, and covers the buttons.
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

  cardBack.click()
  await screen.unmount()
  // Longer than it takes to reveal a card.
  await new Promise((resolve) => setTimeout(resolve, 1600))
  expect(remainingDraws.read()).toBe(2)
})
