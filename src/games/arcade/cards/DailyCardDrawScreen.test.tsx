import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { cardCollection, remainingDraws } from './cardStore'
import { DailyCardDrawScreen } from './DailyCardDrawScreen'
import { TRADITIONAL_CARDS } from './traditionalCards'

test('a double tap draws one card, from the pool selected at the time; closing the screen cancels a draw', async () => {
  const screen = await render(<DailyCardDrawScreen onBack={() => {}} />)
  const cardBack = screen.getByRole('button', { name: /Click to Reveal Destiny/ })
  const tap = () => (cardBack.element() as HTMLElement).click()
  tap()
  tap()
  await screen.getByRole('radio', { name: '易经卦象' }).click()
  tap()
  await screen.getByRole('button', { name: '收入囊中' }).click()
  expect(remainingDraws.read()).toBe(2)
  const [entry, ...others] = cardCollection.read()
  expect(others).toEqual([])
  expect(TRADITIONAL_CARDS.map(({ id }) => id)).toContain(entry!.cardId)

  tap()
  await screen.unmount()
  // Longer than it takes to reveal a card.
  await new Promise((resolve) => setTimeout(resolve, 1600))
  expect(remainingDraws.read()).toBe(2)
})
