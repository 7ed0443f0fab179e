import { Fragment, type ReactNode } from 'react'

/** The classes for the foreground colours of ANSI escape codes. */
const ANSI_COLOR_CLASSES: Readonly<Record<string, string>> = {
  30: 'text-faint',
  31: 'text-cinnabar font-bold',
  32: 'text-accent-home',
  33: 'text-ochre',
  34: 'text-azure',
  35: 'text-accent-healing',
  36: 'text-accent-leisure',
  37: 'text-soft',
  90: 'text-faint',
  91: 'text-accent-health font-bold',
  92: 'text-jade',
  93: 'text-gold',
  94: 'text-accent-user',
  95: 'text-emotional',
  96: 'text-physical',
  97: 'text-paper',
}

const ESCAPE = '\x1b'
/** A sequence such as `ESC[1;31m`. Captures its codes. */
const STYLE_CODE = new RegExp(`${ESCAPE}\\[([\\d;]*)m`)

/** Renders terminal output in its ANSI colours. Lines without any are coloured by their content, such as errors. */
export function AnsiOutput({ text }: { text: string }) {
  // Alternates between text and the codes of an escape sequence.
  const parts = text.split(STYLE_CODE)
  let colour = ''
  let bold = ''
  const spans: ReactNode[] = []
  for (const [index, part] of parts.entries()) {
    const isText = index % 2 === 0
    if (isText) {
      if (!part) continue
      const style = `${colour} ${bold}`.trim()
      spans.push(
        <span key={index} className={style || undefined}>
          {style ? part : <HighlightedLines text={part} />}
        </span>,
      )
      continue
    }
    for (const code of part.split(';')) {
      if (code === '' || code === '0') {
        colour = ''
        bold = ''
      } else if (code === '1') bold = 'font-bold'
      else colour = ANSI_COLOR_CLASSES[code] ?? colour
    }
  }
  return spans
}

const HighlightedLines = ({ text }: { text: string }) =>
  text.split('\n').map((line, index) => (
    <Fragment key={index}>
      {index > 0 && '\n'}
      {highlight(line)}
    </Fragment>
  ))

const wrapIn = (className: string) => (line: string) => <span className={className}>{line}</span>

/** The first matching pattern renders the line. Words also match within others, such as "books". */
const HIGHLIGHTS: readonly (readonly [pattern: RegExp, render: (line: string) => ReactNode])[] = [
  [/error|failed|exception|critical|denied|forbidden/i, wrapIn('font-bold text-cinnabar')],
  [/success|completed|done|ok|connected|starting|started/i, wrapIn('text-jade')],
  [/warning|warn|caution|deprecated/i, wrapIn('text-ochre')],
  // A command after its prompt.
  [
    /^[$#] /,
    (line) => (
      <>
        <span className="font-bold text-jade">{line.slice(0, 2)}</span>
        <span className="font-bold text-accent-leisure">{line.slice(2)}</span>
      </>
    ),
  ],
  // A file listed by `ls -l`.
  [
    /^[-drwx]{10}/,
    (line) => {
      const [permissions = ''] = line.split(' ')
      return (
        <>
          <span className="font-mono text-faint">{permissions}</span>
          {line.slice(permissions.length)}
        </>
      )
    },
  ],
  [/No such file/, wrapIn('text-cinnabar')],
]

const highlight = (line: string) => HIGHLIGHTS.find(([pattern]) => pattern.test(line))?.[1](line) ?? line
