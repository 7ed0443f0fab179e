// npm run font: makes the display face anew, with only the characters that our own texts set in it. Run it when titles
// were added; `npm run build` names what the face lacks.
import { execFileSync } from 'node:child_process'
import { copyFileSync, mkdtempSync, readFileSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { pathToFileURL } from 'node:url'
import { collectDisplayCharacters, THEME } from './display-characters.mjs'

const work = mkdtempSync(join(tmpdir(), 'solvane-font-'))
try {
  execFileSync('npm', ['init', '-y'], { cwd: work, stdio: 'ignore' })
  execFileSync('npm', ['install', '@fontsource/noto-serif-sc@5', 'subset-font@2'], { cwd: work, stdio: 'inherit' })
  const face = join(work, 'node_modules/@fontsource/noto-serif-sc')
  const { default: subsetFont } = await import(pathToFileURL(join(work, 'node_modules/subset-font/index.js')).href)

  const characters = collectDisplayCharacters()
  const whole = readFileSync(join(face, 'files/noto-serif-sc-chinese-simplified-500-normal.woff'))
  const subset = await subsetFont(whole, characters, { targetFormat: 'woff2' })
  writeFileSync(join(THEME, 'display.woff2'), subset)
  writeFileSync(join(THEME, 'display.txt'), `${characters}\n`)
  copyFileSync(join(face, 'LICENSE'), join(THEME, 'display.LICENSE.txt'))
  console.log(`${[...characters].length} characters, ${(subset.length / 1000).toFixed(0)} kB`)
} finally {
  rmSync(work, { recursive: true, force: true })
}
