import ReactMarkdown, { type Components } from 'react-markdown'
import remarkBreaks from 'remark-breaks'
import remarkGfm from 'remark-gfm'

const SAFE_LINK = /^(https?|mailto):/i

/** Code of a block that names its language stands plainly in the block; all other code is a small framed chip. */
const COMPONENTS: Components = {
  a: ({ href, children }) =>
    href && SAFE_LINK.test(href) ? (
      <a href={href} target="_blank" rel="noopener noreferrer">
        {children}
      </a>
    ) : (
      <span>{children}</span>
    ),
  code: ({ className, children }) => <code className={className ? 'plain' : ''}>{children}</code>,
  table: ({ children }) => (
    <div className="table-frame">
      <table className="table-text">{children}</table>
    </div>
  ),
  // A picture would load from wherever a text from outside says.
  img: ({ alt }) => <span>{alt}</span>,
}

/** A block of code, also one whose end has not come yet, or a line that is only 【…】: so models write headings. */
const CODE_OR_HEADING = /^ {0,3}(`{3,}|~{3,})[\s\S]*?(?:^ {0,3}\1|(?![\s\S]))|^【[^】\n]+】(?=[ \t]*$)/gm

const markHeadings = (text: string) =>
  text.replace(CODE_OR_HEADING, (found, fence?: string) => (fence ? found : `### ${found}`))

/** Markdown with tables and autolinks. Raw HTML in it is shown as text and links lead only to the web and to mail. */
export const Markdown = ({ text, lineBreaks }: { text: string; lineBreaks?: boolean }) => (
  <div className="markdown">
    <ReactMarkdown
      remarkPlugins={lineBreaks ? [remarkGfm, remarkBreaks] : [remarkGfm]}
      components={COMPONENTS}
      urlTransform={(url) => url}
    >
      {lineBreaks ? markHeadings(text) : text}
    </ReactMarkdown>
  </div>
)
