import { Component, lazy, type ReactNode, Suspense, useMemo } from 'react'
import { parseCsvText } from '@/utils/csv'
import { indentJson } from '@/utils/indentJson'
import { fetchWhenIdle } from './lazyPart'

const PlainParagraphs = ({ text }: { text: string }) => <p className="ai-text whitespace-pre-line">{text}</p>

// Loaded lazily: most screens show no Markdown, and its renderer is larger than the pages that use it. If it can't be
// loaded, the text is shown as it is.
const loadMarkdown = () =>
  import('./Markdown').then(
    (module) => ({ default: module.Markdown }),
    () => ({ default: PlainParagraphs }),
  )
const Markdown = lazy(loadMarkdown)
fetchWhenIdle(loadMarkdown)

/** A line that opens more than 50 nested quotes or lists: the renderer takes seconds for it, and then throws. */
const TOO_DEEP = /^(?:[ \t]*(?:>|[-+*][ \t]|\d{1,9}[.)][ \t])){51}/m

/** In characters. A longer text would block the page for more than a second. */
const MAX_MARKDOWN_LENGTH = 1_000_000

type PlainOnFailureProps = { text: string; plain: ReactNode; children: ReactNode }

/** Error boundary: text from outside must not crash its page. Tries again when the text changes. */
class PlainOnFailure extends Component<PlainOnFailureProps, { text: string; failed: boolean }> {
  override state = { text: this.props.text, failed: false }
  static getDerivedStateFromError = () => ({ failed: true })
  static getDerivedStateFromProps = ({ text }: PlainOnFailureProps, state: { text: string }) =>
    text === state.text ? null : { text, failed: false }
  override render = () => (this.state.failed ? this.props.plain : this.props.children)
}

type ContentRendererProps = {
  content: string | undefined
  /** Any other value means plain text. */
  format: 'markdown' | 'json' | 'csv' | (string & {})
  /** For AI answers: single line feeds become line breaks, and lines that contain only 【…】 become headings. */
  lineBreaks?: boolean
}

/** Renders a text in the given format, or as plain text if that fails. */
export function ContentRenderer({ content = '', format, lineBreaks }: ContentRendererProps) {
  if (format === 'markdown') {
    if (content.length > MAX_MARKDOWN_LENGTH)
      return (
        <>
          <Notice text="文档很长，已按纯文本展示" />
          <PlainText text={content} />
        </>
      )
    const plain = <PlainParagraphs text={content} />
    if (TOO_DEEP.test(content)) return plain
    return (
      <PlainOnFailure text={content} plain={plain}>
        <Suspense fallback={plain}>
          <Markdown text={content} lineBreaks={lineBreaks} />
        </Suspense>
      </PlainOnFailure>
    )
  }
  if (format === 'json') return <JsonText text={content} />
  if (format === 'csv') return <CsvTable text={content} />
  return <PlainText text={content} />
}

const LINES_IN_BLOCK = 200
/** The height of 300 lines, as some wrap. The first property is for Chromium before 95, which ignores the second. */
const ESTIMATED_SIZE = { containIntrinsicSize: '0 378rem', containIntrinsicHeight: 'auto 378rem' }

/** The browser lays out each block only when the user scrolls near it, so that even a whole book opens quickly. */
const PlainText = ({ text }: { text: string }) => (
  <pre className="whitespace-pre-wrap break-words font-mono text-small">
    {splitIntoBlocks(text).map((block, index) => (
      <div key={index} className="[content-visibility:auto]" style={ESTIMATED_SIZE}>
        {block}
      </div>
    ))}
  </pre>
)

function splitIntoBlocks(text: string): string[] {
  const lines = text.split(/(?<=\n)/)
  const starts = Array.from({ length: Math.ceil(lines.length / LINES_IN_BLOCK) }, (_, index) => index * LINES_IN_BLOCK)
  return starts.map((start) => lines.slice(start, start + LINES_IN_BLOCK).join(''))
}

const Notice = ({ text }: { text: string }) => <p className="mb-3 text-small text-ochre">{text}</p>

function JsonText({ text }: { text: string }) {
  // Memoised, as a document of several megabytes takes a second.
  const indented = useMemo(() => indentJson(text), [text])
  if (indented !== undefined) return <PlainText text={indented} />
  return (
    <>
      <Notice text="JSON 解析失败，已按纯文本展示" />
      <PlainText text={text} />
    </>
  )
}

const MAX_ROWS = 200

/** Shows only as many columns as the first row has. */
function CsvTable({ text }: { text: string }) {
  const rows = parseCsvText(text)
  const [header = [], ...body] = rows.slice(0, MAX_ROWS)
  return (
    <>
      {rows.length > MAX_ROWS && <Notice text={`已仅展示前 ${MAX_ROWS} 行（共 ${rows.length} 行）`} />}
      <div className="table-frame">
        <table className="table-text">
          <thead>
            <tr>
              {header.map((name, column) => (
                <th key={column}>{name || `列${column + 1}`}</th>
              ))}
            </tr>
          </thead>
          <tbody>
            {body.map((row, index) => (
              <tr key={index}>
                {header.map((_, column) => (
                  <td key={column}>{row[column]}</td>
                ))}
              </tr>
            ))}
          </tbody>
        </table>
      </div>
    </>
  )
}
