import { appendFileSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import type { Plugin } from 'vite'

const FILE = 'licenses.md'

/** Licences that Vite doesn't find: it only lists packages in the page's scripts, not in workers or style sheets. */
const OTHERS = {
  'Display font: Noto Serif SC, reduced to fewer characters': 'src/ui/theme/display/LICENSE.txt',
  'Strokes of Chinese characters: Unicode Han Database': 'src/utils/names/strokes.LICENSE.txt',
  '@xterm/headless, whose package lacks the text': 'src/features/tools/terminal/xterm.LICENSE.txt',
  '@noble/hashes, included in otpauth': 'node_modules/@noble/hashes/LICENSE',
  'tailwindcss, in the style sheets': 'node_modules/tailwindcss/LICENSE',
}

const readText = (file: string) => readFileSync(new URL(`../${file}`, import.meta.url), 'utf8').trim()

/** Writes the licences of everything in the build that others made. */
export const licenses: Plugin = {
  name: 'licenses',
  apply: 'build',
  config: () => ({ build: { license: { fileName: FILE } } }),
  writeBundle({ dir = '' }) {
    for (const [title, file] of Object.entries(OTHERS))
      appendFileSync(join(dir, FILE), `\n## ${title}\n\n${readText(file)}\n`)
  },
}
