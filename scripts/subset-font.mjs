// npm run font: generates the files of the display font (slices), one for each line of display/characters.txt. Adds
// characters that our own texts use and the font lacks to the last slice, so that the other files don't change.
import { execFileSync } from 'node:child_process'
import { copyFileSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { DISPLAY, findMissingCharacters, readSlices } from './display-characters.mjs'

/** The characters of large figures, which have a lighter font of their own. */
const FIGURES = '0123456789.,:%+-−×/°'

/** OpenType features that browsers apply by default. All others would make the first slice a quarter larger. */
const FEATURES = ['ccmp', 'locl', 'liga', 'kern', 'vert', 'vrt2', 'chws', 'vchw']

/** The first slices contain the characters that our texts use most. The others are sorted by code point, and may claim
 * characters in between that they lack: if several slices claim a character, browsers use the one declared last. */
const CHOSEN_SLICES = 3

const toHex = (code) => code.toString(16).toUpperCase()

/** Converts characters to a CSS `unicode-range`. `gap` is the largest step between two characters of one range. */
function toRanges(characters, gap) {
  const ranges = []
  for (const code of [...characters].map((character) => character.codePointAt(0)).sort((a, b) => a - b)) {
    const last = ranges.at(-1)
    if (last && code - last[1] <= gap) last[1] = code
    else ranges.push([code, code])
  }
  return ranges.map(([from, to]) => `U+${toHex(from)}${to > from ? `-${toHex(to)}` : ''}`).join(',')
}

const declare = (family, file, ranges) => `@font-face {
  font-family: "${family}";
  src: url("./${file}") format("woff2");
  font-weight: 400 700;
  font-display: swap;${ranges ? `\n  unicode-range: ${ranges};` : ''}
}
`

const work = mkdtempSync(join(tmpdir(), 'solvane-font-'))
try {
  execFileSync('npm', ['init', '-y'], { cwd: work, stdio: 'ignore' })
  const packages = ['@expo-google-fonts/noto-serif-sc@0.4', 'subset-font@2']
  execFileSync('npm', ['install', ...packages], { cwd: work, stdio: 'inherit' })
  // The only package with all characters; others lack a sixth of GB 2312.
  const face = join(work, 'node_modules/@expo-google-fonts/noto-serif-sc')
  const { default: subsetFont } = await import(pathToFileURL(join(work, 'node_modules/subset-font/index.js')).href)
  const cut = async (weight, characters, file) => {
    const whole = readFileSync(join(face, weight, `NotoSerifSC_${weight}.ttf`))
    const subset = await subsetFont(whole, characters, { targetFormat: 'woff2', keepFeatures: FEATURES })
    writeFileSync(join(DISPLAY, file), subset)
    console.log(`${file}: ${[...characters].length} characters, ${(subset.length / 1000).toFixed(0)} kB`)
  }

  const slices = readSlices()
  slices[slices.length - 1] += findMissingCharacters()
  writeFileSync(join(DISPLAY, 'characters.txt'), `${slices.join('\n')}\n`)
  for (const file of readdirSync(DISPLAY)) if (file.endsWith('.woff2')) rmSync(join(DISPLAY, file))
  const faces = []
  for (const [index, characters] of slices.entries()) {
    const file = `slice-${index + 1}.woff2`
    await cut('600SemiBold', characters, file)
    const isLast = index === slices.length - 1
    faces.unshift(declare('Solvane Serif', file, toRanges(characters, index < CHOSEN_SLICES || isLast ? 1 : 64)))
  }
  await cut('500Medium', FIGURES, 'figures.woff2')
  faces.push(declare('Solvane Figures', 'figures.woff2'))
  const note =
    '/* Made by "npm run font". Each weight is declared, so that no browser thickens the letters by itself. */\n'
  writeFileSync(join(DISPLAY, 'face.css'), note + faces.join(''))
  copyFileSync(join(face, 'LICENSE_FONT'), join(DISPLAY, 'LICENSE.txt'))
} finally {
  rmSync(work, { recursive: true, force: true })
}
