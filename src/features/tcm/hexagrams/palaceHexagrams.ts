import { findHexagram, getHexagramLines, HEXAGRAMS } from '@/services/catalogue/hexagrams'

/** A hexagram that stays the same if turned upside down (皆), or two that turn into each other (反覆). */
export type PalaceHexagram = {
  /** The first hexagram's number in the Book of Changes. */
  id: number
  name: string
  /** Name of the second hexagram of a pair. */
  pair?: string
  type: '皆' | '反覆'
  /** Lines of the first hexagram from the bottom up; `true` is an unbroken line. */
  lines: readonly boolean[]
}

export const PALACE_HEXAGRAMS: readonly PalaceHexagram[] = HEXAGRAMS.flatMap((hexagram) => {
  const { id, name } = hexagram
  const lines = getHexagramLines(hexagram)
  const turned = findHexagram([...lines].reverse())
  // The second hexagram of a pair, which the first has already included.
  if (turned.id < id) return []
  return turned === hexagram ? { id, name, type: '皆', lines } : { id, name, pair: turned.name, type: '反覆', lines }
})
