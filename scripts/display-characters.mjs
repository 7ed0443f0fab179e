// Lists the characters of the display font, and those of our own texts that it lacks.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const SOURCE = fileURLToPath(new URL('../src', import.meta.url))
export const DISPLAY_FOLDER = join(SOURCE, 'ui/theme/display')

/** The characters of each font file (slice). The first slices contain those that our texts use most. */
export const readSlices = () => readFileSync(join(DISPLAY_FOLDER, 'characters.txt'), 'utf8').trimEnd().split('\n')

/** These contain traditional characters only to recognise them. */
const NEVER_SHOWN = ['toSimplified.ts', 'dangerSigns.ts']

const listSources = (folder) =>
  readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = join(folder, entry.name)
    if (entry.isDirectory()) return listSources(path)
    return /\.(tsx?|txt)$/.test(entry.name) && !/\.test\./.test(entry.name) && !NEVER_SHOWN.includes(entry.name)
      ? [path]
      : []
  })

/** Checks all texts in `src`, including those in `.txt` files, as any of them may become a title. */
export function findMissingCharacters() {
  const known = new Set(readSlices().join(''))
  const used = new Set(
    listSources(SOURCE).flatMap((file) => readFileSync(file, 'utf8').match(/\p{Script=Han}/gu) ?? []),
  )
  return [...used].filter((character) => !known.has(character)).join('')
}
