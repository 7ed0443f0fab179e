import { findHexagram, getHexagramLines, HEXAGRAMS } from '@/services/catalogue/hexagrams'

/** A figure that stays the same when turned upside down ("皆"), or a pair that turns into each other ("反覆"). */
export type PalaceHexagram = {
  /** The first figure's number in the order of the Book of Changes. */
  id: number
  name: string
  /** The second figure of a pair. */
  pair?: string
  type: '皆' | '反覆'
  /** The lines of the first figure from the lowest up, true for a whole one. */
  lines: readonly boolean[]
}

export const PALACE_HEXAGRAMS: readonly PalaceHexagram[] = HEXAGRAMS.flatMap((hexagram) => {
  const { id, name } = hexagram
  const lines = getHexagramLines(hexagram)
  const turned = findHexagram([...lines].reverse())
  if (turned.id < id) return []
  return turned === hexagram ? { id, name, type: '皆', lines } : { id, name, pair: turned.name, type: '反覆', lines }
})
