import { ChevronLeft } from 'lucide-react'
import type { ReactNode } from 'react'
import { IconButton } from './buttons'

type PageFrameProps = {
  title: string
  /** For a title that the user wrote: truncates it, and uses the font that has all characters. */
  written?: boolean
  /** The subtitle of the header, usually in English. */
  subtitle?: string
  onBack?: () => void
  actions?: ReactNode
  children: ReactNode
  /** For a screen of fixed height: only the content below the header scrolls. */
  fill?: boolean
}

/** The frame of every overlay page: back, title, actions, and the page's content. */
export function PageFrame({ title, written, subtitle, onBack, actions, children, fill }: PageFrameProps) {
  return (
    <div className={fill ? 'flex h-full flex-col' : ''}>
      <header className="page-head">
        {onBack && <IconButton icon={ChevronLeft} label="返回" size={24} onClick={onBack} />}
        <div>
          <h1 className={`page-title ${written ? 'truncate font-sans' : ''}`}>{title}</h1>
          {subtitle && <p className="page-sub">{subtitle}</p>}
        </div>
        {actions}
      </header>
      <main className={`px-gutter ${fill ? 'min-h-0 flex-1 overflow-y-auto pb-section' : ''}`}>{children}</main>
    </div>
  )
}

/** The small lines at the very end of a page. */
export const PageFooter = ({ lines }: { lines: readonly string[] }) => (
  <footer className="mt-section text-center text-faint text-micro">
    {lines.map((line) => (
      <p key={line}>{line}</p>
    ))}
  </footer>
)

type SectionHeadProps = { title: ReactNode; subtitle?: string; children?: ReactNode }

/** A section title, followed by a line. The children, such as a legend or one small action, are at its end. */
export function SectionHead({ title, subtitle, children }: SectionHeadProps) {
  return (
    <div className="section-head">
      <h2>{title}</h2>
      {subtitle && <small>{subtitle}</small>}
      {children && <div className="end">{children}</div>}
    </div>
  )
}
