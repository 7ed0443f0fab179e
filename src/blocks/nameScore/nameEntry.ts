import { splitChineseName } from '@/utils/names/chineseName'
import { computeFiveGrids, type FiveGrids } from '@/utils/names/fiveGrids'
import { getSurnameStrokes } from '@/utils/names/strokes'

/** A piece of the name with the strokes of each character, as the person has typed them. */
export type NamePart = { text: string; strokes: string[] }
export type SplitName = { surname: NamePart; givenName: NamePart }

export const getCharacters = (text: string) => [...text].filter((character) => character.trim())

/** A character whose strokes nobody knows starts with an empty field, which must be filled in. */
export const countStrokes = (text: string): NamePart => ({
  text,
  strokes: getCharacters(text).map((character) => String(getSurnameStrokes(character) || '')),
})

export function splitName(name: string): SplitName {
  const { surname, givenName } = splitChineseName(name.trim())
  return { surname: countStrokes(surname), givenName: countStrokes(givenName) }
}

const readStrokes = ({ strokes }: NamePart) => strokes.map((typed) => Number.parseInt(typed, 10) || 1)

/** Nothing comes out of an empty name, or of a number beyond counting. */
export function computeGrids({ surname, givenName }: SplitName): FiveGrids | undefined {
  if (surname.strokes.length + givenName.strokes.length === 0) return
  const grids = computeFiveGrids(readStrokes(surname), readStrokes(givenName))
  return Object.values(grids).every(Number.isSafeInteger) ? grids : undefined
}
