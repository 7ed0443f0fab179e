// npm run font: cuts the display face anew into the slices that display/characters.txt lists, a line each. Characters
// that our own texts use and no slice has come to the last one; the other files stay as they are.
import { execFileSync } from 'node:child_process'
import { copyFileSync, mkdtempSync, readdirSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { DISPLAY, findMissingCharacters, readSlices } from './display-characters.mjs'

/** What large figures are made of, in a lighter cut of their own. */
const FIGURES = '0123456789.,:%+-−×/°'

/** What browsers apply by themselves. The glyphs of all other features would make the first slice a quarter heavier. */
const FEATURES = ['ccmp', 'locl', 'liga', 'kern', 'vert', 'vrt2', 'chws', 'vchw']

/** The first slices hold what our texts use most. Those behind them go by code point, and their ranges may take in what
 * lies between, since the face that is declared last wins where two of them name a character. */
const CHOSEN_SLICES = 3

const toHex = (code) => code.toString(16).toUpperCase()

/** The characters as ranges of code points; `gap` is the largest hole that a range may have. */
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
  // The one package whose files hold every character; others leave out a sixth of GB 2312.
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
