import { expect, test } from 'vitest'
import { getFittingScale, type Stroke } from './doodles'

test('scales a drawing down only if it would be cut off', () => {
  const points: Stroke['points'] = [
    [10, 20],
    [300, 400],
  ]
  const strokes = [{ colour: '#e2e8f0', width: 4, points }]
  expect(getFittingScale(strokes, 350, 500)).toBe(1)
  expect(getFittingScale(strokes, 800, 200)).toBe(0.5)
})
