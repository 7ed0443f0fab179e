import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { AnsiOutput } from './AnsiOutput'

const RED = 'font-bold text-cinnabar'
const GREEN = 'text-jade'

test.each([
  ['a coloured word', '\x1b[31mred\x1b[0m plain', { red: 'text-cinnabar font-bold' }],
  ['a log message after it', '\x1b[31mred\x1b[0m ok', { red: 'text-cinnabar font-bold', ' ok': GREEN }],
  [
    'words with changing colours',
    '\x1b[31;32mgo\x1b[1mon\x1b[mplain',
    { go: 'text-accent-home', on: 'text-accent-home font-bold' },
  ],
  [
    'log messages',
    'Connected, then FAILED\nStarting\nwarn',
    { 'Connected, then FAILED': RED, Starting: GREEN, warn: 'text-ochre' },
  ],
  ['a command', '$ ls', { '$ ': 'font-bold text-jade', ls: 'font-bold text-accent-leisure' }],
  ['a name that contains an error', 'TypeError: x', { 'TypeError: x': RED }],
  ['a list of files', 'drwxr-xr-x 2 home', { 'drwxr-xr-x': 'font-mono text-faint' }],
])('renders the colours of %s', async (_, text, colours) => {
  const { container } = await render(<AnsiOutput text={text} />)
  const rendered = [...container.querySelectorAll('span[class]')].map((span) => [span.textContent, span.className])
  expect(Object.fromEntries(rendered)).toEqual(colours)
  expect(container.textContent).not.toContain('\x1b')
})
