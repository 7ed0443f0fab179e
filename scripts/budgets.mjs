// Prints the compressed size of the built application, and fails if it is too large for cheap phones. Also lists
// characters that the display font lacks, but doesn't fail because of them: phones show them in another font.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { findMissingCharacters } from './display-characters.mjs'

/** Compressed sizes of scripts. Styles, fonts and pictures are not counted. */
const MAX_FIRST_LOAD_KB = 150
/** For each script that is loaded later, such as a screen, or code that several screens share. */
const MAX_LATER_SCRIPT_KB = 60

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
const firstLoad = collectImports(entryKey)
const firstLoadKb = [...firstLoad].reduce((sum, key) => sum + getSizeKb(manifest[key]), 0)
const laterScripts = Object.keys(manifest)
  .filter((key) => !firstLoad.has(key) && manifest[key].file.endsWith('.js'))
  .map((key) => ({ name: manifest[key].src ?? manifest[key].file, sizeKb: getSizeKb(manifest[key]) }))
  .sort((a, b) => b.sizeKb - a.sizeKb)

console.log(`First load, scripts only: ${firstLoadKb.toFixed(0)} kB of ${MAX_FIRST_LOAD_KB} kB`)
console.log(`Largest later scripts, each at most ${MAX_LATER_SCRIPT_KB} kB:`)
for (const { name, sizeKb } of laterScripts.slice(0, 5)) {
  console.log(`  ${sizeKb.toFixed(1).padStart(5)} kB  ${name}`)
}

const missing = findMissingCharacters()
if (missing) console.log(`The display font lacks ${missing}: run "npm run font".`)

const tooLarge = laterScripts.filter(({ sizeKb }) => sizeKb > MAX_LATER_SCRIPT_KB).map(({ name }) => name)
if (firstLoadKb > MAX_FIRST_LOAD_KB) tooLarge.unshift('the first load')
if (tooLarge.length > 0) {
  console.error(`Too large: ${tooLarge.join(', ')}`)
  process.exit(1)
}
