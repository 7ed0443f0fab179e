import { splitChineseName } from '@/utils/names/chineseName'
import { computeFiveGrids, type FiveGrids } from '@/utils/names/fiveGrids'
import { getSurnameStrokes } from '@/utils/names/strokes'

/** The surname or given name, with the stroke count of each character as typed. */
export type NamePart = { text: string; strokes: string[] }
export type SplitName = { surname: NamePart; givenName: NamePart }

export const getCharacters = (text: string) => [...text].filter((character) => character.trim())

/**
 * Looks up the stroke counts. Those of unknown characters are empty, and the user must enter them.
 * `getSurnameStrokes` also knows the characters of given names.
 */
export const countStrokes = (text: string): NamePart => ({
  text,
  strokes: getCharacters(text).map((character) => String(getSurnameStrokes(character) || '')),
})

export function splitName(name: string): SplitName {
  const { surname, givenName } = splitChineseName(name.trim())
  return { surname: countStrokes(surname), givenName: countStrokes(givenName) }
}

const readStrokes = ({ strokes }: NamePart) => strokes.map((typed) => Number.parseInt(typed, 10) || 1)

/** `undefined` if the name is empty or a stroke count is too large. */
export function computeGrids({ surname, givenName }: SplitName): FiveGrids | undefined {
  if (surname.strokes.length + givenName.strokes.length === 0) return
  const grids = computeFiveGrids(readStrokes(surname), readStrokes(givenName))
  return Object.values(grids).every(Number.isSafeInteger) ? grids : undefined
}
