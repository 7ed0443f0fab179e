import { ChevronDown, ChevronUp } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { SectionHead } from './PageFrame'

/** An arrow up or down. One to the right would suggest that a tap opens another page. */
export function FoldMark({ isOpen, size = 18 }: { isOpen: boolean; size?: number }) {
  const Chevron = isOpen ? ChevronUp : ChevronDown
  return <Chevron size={size} className="flex-none text-faint" />
}

type CollapsibleProps = {
  title: ReactNode
  /** A small action at the end of the title line. */
  end?: ReactNode
  /** Together with `onToggle`, makes this a controlled component; otherwise it is open at first. */
  isOpen?: boolean
  onToggle?: (isOpen: boolean) => void
  children: ReactNode
}

/** A section that collapses and expands at a tap anywhere on its title line. */
export function Collapsible({ title, end, isOpen: controlled, onToggle, children }: CollapsibleProps) {
  const [uncontrolled, setUncontrolled] = useState(true)
  const isOpen = controlled ?? uncontrolled
  return (
    <section className="mt-section first:mt-6">
      <div className="relative">
        <SectionHead
          title={
            <button
              type="button"
              className="text-left after:absolute after:-inset-y-2.5 after:inset-x-0"
              aria-expanded={isOpen}
              onClick={() => (onToggle ?? setUncontrolled)(!isOpen)}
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
