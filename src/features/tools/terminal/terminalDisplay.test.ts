import { expect, test, vi } from 'vitest'
import { MAX_OUTPUT_CHARACTERS, openDisplay } from './terminalDisplay'

vi.stubGlobal('requestAnimationFrame', (draw: () => void) => setTimeout(draw))

const trimLines = (text: string) => text.replace(/ +$/gm, '')

/** Waits until the display shows the expected text, as each piece may be drawn in a frame of its own. */
async function expectOutput(write: (display: ReturnType<typeof openDisplay>) => void, expected: string) {
  let shown = ''
  const display = openDisplay((output) => {
    shown = output
  })
  write(display)
  await vi.waitFor(() => expect(trimLines(shown)).toBe(expected), 10_000)
  display.close()
}

/** Fills the row after one character. zsh writes both before each prompt, to begin it on a new line. */
const BLANKS = ' '.repeat(79)

test.each([
  ['a word split between two pieces', ['total 8\r\nfi', 'le.txt\r\n'], 'total 8\nfile.txt\n'],
  ['an overwritten line', ['12:00:01 ready\r12:00:02\r\n'], '12:00:02 ready\n'],
  ['a correction with backspaces', ['abc\b \bd'], 'abd'],
  ['a progress line', ['Fetching 12345\r\x1b[KDone'], 'Done'],
  ['a prompt with a title', ['\x1b]0;root@srv\x07', '\x1b[?2004hroot@srv:~# '], 'root@srv:~#'],
  ['a cleared screen', ['old\r\n\x1b[H\x1b[2J', 'new'], 'new'],
  ['a cleared screen after many lines', ['old\r\n'.repeat(50), '\x1b[H\x1b[2Jnew'], 'new'],
  ['a zsh prompt after an unfinished line', [`abc#${BLANKS}\r \r\x1b[Jsrv# `], 'abc#\nsrv#'],
  ['a line of several rows', ['x'.repeat(200)], 'x'.repeat(200)],
  ['wide characters at the edge', [`a${'汉'.repeat(60)}`], `a${'汉'.repeat(60)}`],
  ['colours', ['\x1b[1;31mno\x1b[0m yes \x1b[96mhi'], '\x1b[0;1;31mno\x1b[0m yes \x1b[0;96mhi\x1b[0m'],
  ['bare line feeds', ['one\ntwo'], 'one\ntwo'],
])('renders %s like a terminal', async (_, pieces, shown) => {
  await expectOutput(({ write }) => pieces.forEach(write), shown)
})

test('starts a message of the app on a new line, even after an aborted full-screen program', async () => {
  const write = ({ write, append }: ReturnType<typeof openDisplay>) => {
    append('一')
    append('二')
    write('srv# x')
    append('三')
    write('$ vi\r\n\x1b[?1049h\x1b[H\x1b[31m~\r\n~')
    append('连接已关闭。')
  }
  await expectOutput(write, '一\n二\nsrv# x\n三\n$ vi\n连接已关闭。\n')
})

test('keeps only the end of a long output', async () => {
  const lines = Array.from({ length: 3000 }, (_, index) => `line ${index}`)
  const end = lines.join('\n').slice(-MAX_OUTPUT_CHARACTERS)
  await expectOutput(({ write }) => write(lines.join('\r\n')), `...\n${end}`)
})
