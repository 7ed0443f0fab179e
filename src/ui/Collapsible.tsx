import { ChevronDown, ChevronUp } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { SectionHead } from './PageFrame'

/** Whether something is folded out. An arrow to the side would promise another page. */
export function FoldMark({ isOpen, size = 18 }: { isOpen: boolean; size?: number }) {
  const Chevron = isOpen ? ChevronUp : ChevronDown
  return <Chevron size={size} className="flex-none text-faint" />
}

type FoldingProps = {
  title: ReactNode
  /** A small action in the head. */
  end?: ReactNode
  /** For a page that keeps by itself whether the section is open. */
  isOpen?: boolean
  onToggle?: (isOpen: boolean) => void
  children: ReactNode
}

/** A section that its whole head folds and unfolds. */
export function Collapsible({ title, end, isOpen: given, onToggle, children }: FoldingProps) {
  const [own, setOwn] = useState(true)
  const isOpen = given ?? own
  return (
    <section className="mt-section first:mt-6">
      <div className="relative">
        <SectionHead
          title={
            <button
              type="button"
              className="text-left after:absolute after:-inset-y-2.5 after:inset-x-0"
              aria-expanded={isOpen}
              onClick={() => (onToggle ?? setOwn)(!isOpen)}
            >
              {title}
            </button>
          }
        >
          <span className="flex items-center gap-3">
            {end && <span className="relative">{end}</span>}
            <FoldMark isOpen={isOpen} />
          </span>
        </SectionHead>
      </div>
      {isOpen && children}
    </section>
  )
}
