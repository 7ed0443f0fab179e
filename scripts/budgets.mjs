// Prints the compressed size of the built application, and fails if it is too large for cheap phones.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { gzipSync } from 'node:zlib'
import { findMissingCharacters } from './display-characters.mjs'

const FIRST_LOAD_KB = 150
const SCREEN_KB = 60

const dist = fileURLToPath(new URL('../dist', import.meta.url))
const manifest = JSON.parse(readFileSync(join(dist, '.vite/manifest.json'), 'utf8'))
const weigh = (entry) => gzipSync(readFileSync(join(dist, entry.file))).length / 1000

/** Collects the keys of an entry and of all its static imports. */
function collect(key, found = new Set()) {
  if (found.has(key)) return found
  found.add(key)
  for (const imported of manifest[key].imports ?? []) collect(imported, found)
  return found
}

const entryKey = Object.keys(manifest).find((key) => manifest[key].isEntry)
const firstLoad = [...collect(entryKey)].reduce((sum, key) => sum + weigh(manifest[key]), 0)
const screens = Object.values(manifest)
  .filter((entry) => entry.isDynamicEntry)
  .map((entry) => ({ name: entry.src ?? entry.file, size: weigh(entry) }))
  .sort((a, b) => b.size - a.size)

console.log(`First load: ${firstLoad.toFixed(0)} kB of ${FIRST_LOAD_KB} kB`)
for (const { name, size } of screens.slice(0, 5)) console.log(`  ${size.toFixed(1).padStart(5)} kB  ${name}`)

const missing = findMissingCharacters()
if (missing) console.log(`The display font lacks ${missing}: run "npm run font".`)

const heavy = screens.filter(({ size }) => size > SCREEN_KB)
if (firstLoad > FIRST_LOAD_KB || heavy.length > 0) {
  console.error(
    `Too large: ${[firstLoad > FIRST_LOAD_KB && 'the first load', ...heavy.map(({ name }) => name)].filter(Boolean).join(', ')}`,
  )
  process.exit(1)
}
