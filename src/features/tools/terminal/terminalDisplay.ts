/** Emulates a terminal with 80 columns, and returns its content as text with colour codes. */

import type { IBufferCell, IBufferLine, Terminal } from '@xterm/headless'

const COLUMNS = 80
const ROWS = 24
export const MAX_OUTPUT_CHARACTERS = 8000
/** Enough for the longest output, as each row has at least a line break. */
const MAX_SCROLLBACK_ROWS = MAX_OUTPUT_CHARACTERS

/**
 * Starts a new line for the app's own messages, wherever the session left the cursor: leaves a full-screen program,
 * resets the colours, and writes a row of spaces, which wraps into the next line unless the current one is empty.
 * `1049l` leaves the alternate screen, and restores the cursor, which `1049h` must have saved before.
 */
const FRESH_LINE = `\x1b[?1049h\x1b[?1049l\x1b[!p${' '.repeat(COLUMNS)}\r\x1b[J`

export const trimTerminalOutput = (output: string) =>
  output.length > MAX_OUTPUT_CHARACTERS ? `...\n${output.slice(-MAX_OUTPUT_CHARACTERS)}` : output

const endLine = (text: string) => (text.endsWith('\n') ? text : `${text}\n`)

/** Calls `onDraw` with the new content, at most once per frame. */
export function openDisplay(onDraw: (output: string) => void) {
  let isFrameRequested = false
  let clearedAt: { readonly line: number } | undefined
  const opening = import('@xterm/headless').then(({ Terminal }) => {
    const terminal = new Terminal({
      cols: COLUMNS,
      rows: ROWS,
      scrollback: MAX_SCROLLBACK_ROWS,
      convertEol: true,
      // Needed for `parser`, `buffer` and `registerMarker`.
      allowProposedApi: true,
    })
    terminal.parser.registerCsiHandler({ final: 'J' }, ([range]) => {
      // Clearing the screen also hides the scrollback. The marker is on its last line.
      if (range === 2) clearedAt = terminal.registerMarker(-terminal.buffer.active.cursorY - 1)
      return false
    })
    return terminal
  })
  const draw = (terminal: Terminal) => {
    if (isFrameRequested) return
    isFrameRequested = true
    requestAnimationFrame(() => {
      isFrameRequested = false
      onDraw(trimTerminalOutput(readScreen(terminal, (clearedAt?.line ?? -1) + 1)))
    })
  }
  const write = (text: string) => void opening.then((terminal) => terminal.write(text, () => draw(terminal)))
  return {
    /** Writes output of the session. A piece may end anywhere, even within an escape sequence. */
    write,
    /** Writes a message of the app on a new line. */
    append: (text: string) => write(FRESH_LINE + endLine(text)),
    close: () => void opening.then((terminal) => terminal.dispose()),
  }
}

export type Display = ReturnType<typeof openDisplay>

/** Reads the rows backwards from the end, as only the last `MAX_OUTPUT_CHARACTERS` are shown. */
function readScreen(terminal: Terminal, firstRow: number): string {
  const buffer = terminal.buffer.active
  const start = buffer.type === 'normal' ? firstRow : 0
  const lines: string[] = []
  let length = 0
  let row = buffer.length - 1
  // Skips empty rows below the cursor.
  while (row > buffer.baseY + buffer.cursorY && !buffer.getLine(row)?.translateToString(true)) row--
  while (row >= start && length <= MAX_OUTPUT_CHARACTERS) {
    const rows: IBufferLine[] = []
    let line: IBufferLine | undefined
    // A wrapped row continues the one above it.
    do {
      line = buffer.getLine(row--)
      if (line) rows.unshift(line)
    } while (line?.isWrapped && row >= start)
    const text = readLine(rows)
    lines.unshift(text)
    length += text.length + 1
  }
  return lines.join('\n')
}

/** Joins the rows of one wrapped line. */
function readLine(rows: readonly IBufferLine[]): string {
  const cells = rows.flatMap((row, index) => readCells(row, rows[index + 1]))
  while (cells.at(-1)?.text === ' ') cells.pop()
  let style = ''
  let line = ''
  for (const cell of cells) {
    if (cell.style !== style) line += `\x1b[${cell.style ? `0;${cell.style}` : '0'}m`
    style = cell.style
    line += cell.text
  }
  return style ? `${line}\x1b[0m` : line
}

function readCells(row: IBufferLine, next: IBufferLine | undefined) {
  const cells: { text: string; style: string }[] = []
  for (let column = 0; column < row.length; column++) {
    const cell = row.getCell(column)
    // The second cell of a wide character has the width 0.
    if (!cell || cell.getWidth() === 0) continue
    // A wide character that didn't fit at the end of the row leaves an empty cell there.
    const isEmptyAtEnd = column === row.length - 1 && !cell.getChars()
    const isGap = isEmptyAtEnd && next?.getCell(0)?.getWidth() === 2
    if (!isGap) cells.push({ text: cell.getChars() || ' ', style: readStyle(cell) })
  }
  return cells
}

/** The palette begins with 8 normal and 8 bright colours. */
const FIRST_BRIGHT = 8
const ANSI_COLOURS = 16

/** The codes of an escape sequence, such as "1;31" for bold red. */
function readStyle(cell: IBufferCell): string {
  const colour = cell.isFgPalette() ? cell.getFgColor() : undefined
  const codes = [cell.isBold() && 1, colour !== undefined && colour < ANSI_COLOURS && codeOf(colour)]
  return codes.filter(Boolean).join(';')
}

/** The codes of the normal colours begin at 30, those of the bright ones at 90. */
const codeOf = (colour: number) => (colour < FIRST_BRIGHT ? 30 + colour : 90 + colour - FIRST_BRIGHT)
