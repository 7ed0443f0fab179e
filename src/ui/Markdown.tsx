import ReactMarkdown, { type Components } from 'react-markdown'
import remarkBreaks from 'remark-breaks'
import remarkGfm from 'remark-gfm'

const SAFE_LINK = /^(https?|mailto):/i

const COMPONENTS: Components = {
  a: ({ href, children }) =>
    href && SAFE_LINK.test(href) ? (
      <a href={href} target="_blank" rel="noopener noreferrer">
        {children}
      </a>
    ) : (
      <span>{children}</span>
    ),
  // Only blocks that name their language get a class name. All other code has a small frame, even in a block.
  code: ({ className, children }) => <code className={className ? 'plain' : ''}>{children}</code>,
  table: ({ children }) => (
    <div className="table-frame">
      <table className="table-text">{children}</table>
    </div>
  ),
  // Shows only the description: a text from outside could load images from any server.
  img: ({ alt }) => <span>{alt}</span>,
}

/**
 * A line that contains only 【…】, as AI models write headings. Also matches whole code blocks, whose lines must stay as
 * they are; one that is still streaming reaches to the end of the text, `(?![\s\S])`.
 */
const CODE_OR_HEADING = /^ {0,3}(`{3,}|~{3,})[\s\S]*?(?:^ {0,3}\1|(?![\s\S]))|^【[^】\n]+】(?=[ \t]*$)/gm

const markHeadings = (text: string) =>
  text.replace(CODE_OR_HEADING, (found, fence?: string) => (fence ? found : `### ${found}`))

type MarkdownProps = {
  text: string
  /** For AI answers: single line feeds become line breaks, and lines that contain only 【…】 become headings. */
  lineBreaks?: boolean
}

/** Renders Markdown with tables and autolinks. Raw HTML is shown as text, and only web and mail links work. */
export const Markdown = ({ text, lineBreaks }: MarkdownProps) => (
  <div className="markdown">
    <ReactMarkdown
      remarkPlugins={lineBreaks ? [remarkGfm, remarkBreaks] : [remarkGfm]}
      components={COMPONENTS}
      // `COMPONENTS` decides which links work.
      urlTransform={(url) => url}
    >
      {lineBreaks ? markHeadings(text) : text}
    </ReactMarkdown>
  </div>
)
