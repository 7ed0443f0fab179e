/** Random draws that a seed repeats. Never change the formulas: saved readings depend on them. */

/** A linear congruential generator: numbers from 0 up to 1, always in the same sequence for the same seed. */
export class SeededRandom {
  constructor(public seed: number) {}

  next(): number {
    this.seed = (this.seed * 9301 + 49297) % 233280
    return this.seed / 233280
  }
}

const SMALLEST_WEIGHT = 0.01

/** Picks a random item, more likely one with a high score. An empty list uses up no random number. */
export function pickWeighted<T extends { score: number }>(items: readonly T[], random: SeededRandom): T | undefined {
  if (items.length === 0) return undefined
  const weigh = ({ score }: T) => Math.max(score, SMALLEST_WEIGHT)
  let left = random.next() * items.reduce((sum, item) => sum + weigh(item), 0)
  for (const item of items) {
    left -= weigh(item)
    if (left <= 0) return item
  }
  return items.at(-1)
}
