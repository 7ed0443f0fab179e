// The characters of the display face, and those that our own texts use and it lacks.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'

const SOURCE = fileURLToPath(new URL('../src', import.meta.url))
export const DISPLAY = join(SOURCE, 'ui/theme/display')

/** The slices of the face: what stands in today's titles first, then by how often our texts use it. */
export const readSlices = () => readFileSync(join(DISPLAY, 'characters.txt'), 'utf8').trimEnd().split('\n')

const listSources = (folder) =>
  readdirSync(folder, { withFileTypes: true }).flatMap((entry) => {
    const path = join(folder, entry.name)
    if (entry.isDirectory()) return listSources(path)
    return /\.tsx?$/.test(entry.name) && !/\.test\./.test(entry.name) ? [path] : []
  })

/** Any text may come to stand in a title, so all of them count. */
export function findMissingCharacters() {
  const known = new Set(readSlices().join(''))
  const used = new Set(
    listSources(SOURCE).flatMap((file) => readFileSync(file, 'utf8').match(/\p{Script=Han}/gu) ?? []),
  )
  return [...used].filter((character) => !known.has(character)).join('')
}
