import { expect, test } from 'vitest'
import { TAROT_DECK } from './catalogue'
import { drawSpread, TAROT_SPREADS } from './deck'

test('deals a different card to each position, and leaves the deck unchanged', () => {
  const order = [...TAROT_DECK]
  const drawn = drawSpread(TAROT_DECK, 'celtic_cross')
  expect(drawn.map(({ positionId }) => positionId)).toEqual(TAROT_SPREADS.celtic_cross.positions.map(({ id }) => id))
  expect(new Set(drawn.map(({ card }) => card.id)).size).toBe(10)
  expect(TAROT_DECK).toEqual(order)
})
