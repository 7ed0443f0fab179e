// Prints the compressed size of the built application, and fails if it is too large for cheap phones. Only mentions
// characters that the display font lacks, as phones show them in another font.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { findMissingCharacters } from './display-characters.mjs'

/** Compressed sizes of scripts. Styles, fonts and pictures are not counted. */
const MAX_FIRST_LOAD_KB = 150
const MAX_SCREEN_KB = 60

const dist = fileURLToPath(new URL('../dist', import.meta.url))
const manifest = JSON.parse(readFileSync(join(dist, '.vite/manifest.json'), 'utf8'))
const getSizeKb = (entry) => gzipSync(readFileSync(join(dist, entry.file))).length / 1000

/** Collects the keys of an entry and of all its static imports. */
function collectImports(key, found = new Set()) {
  if (found.has(key)) return found
  found.add(key)
  for (const imported of manifest[key].imports ?? []) collectImports(imported, found)
  return found
}

const entryKey = Object.keys(manifest).find((key) => manifest[key].isEntry)
const firstLoadKb = [...collectImports(entryKey)].reduce((sum, key) => sum + getSizeKb(manifest[key]), 0)
const screens = Object.values(manifest)
  .filter((entry) => entry.isDynamicEntry)
  .map((entry) => ({ name: entry.src ?? entry.file, sizeKb: getSizeKb(entry) }))
  .sort((a, b) => b.sizeKb - a.sizeKb)

console.log(`First load, scripts only: ${firstLoadKb.toFixed(0)} kB of ${MAX_FIRST_LOAD_KB} kB`)
for (const { name, sizeKb } of screens.slice(0, 5)) console.log(`  ${sizeKb.toFixed(1).padStart(5)} kB  ${name}`)

const missing = findMissingCharacters()
if (missing) console.log(`The display font lacks ${missing}: run "npm run font".`)

const tooLarge = screens.filter(({ sizeKb }) => sizeKb > MAX_SCREEN_KB).map(({ name }) => name)
if (firstLoadKb > MAX_FIRST_LOAD_KB) tooLarge.unshift('the first load')
if (tooLarge.length > 0) {
  console.error(`Too large: ${tooLarge.join(', ')}`)
  process.exit(1)
}
