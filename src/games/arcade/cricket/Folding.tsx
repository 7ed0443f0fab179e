import { ChevronDown, ChevronRight } from 'lucide-react'
import { type ReactNode, useState } from 'react'
import { SectionHead } from '@/ui/PageFrame'

type FoldingProps = { title: ReactNode; end?: ReactNode; children: ReactNode }

/** A section that its own title opens and closes. */
export function Folding({ title, end, children }: FoldingProps) {
  const [isOpen, setIsOpen] = useState(true)
  const Arrow = isOpen ? ChevronDown : ChevronRight
  return (
    <section>
      <SectionHead
        title={
          <button
            type="button"
            className="flex min-h-touch items-center gap-2 text-left"
            aria-expanded={isOpen}
            onClick={() => setIsOpen(!isOpen)}
          >
            {title}
            <Arrow size={16} className="text-faint" />
          </button>
        }
      >
        {end}
      </SectionHead>
      {isOpen && children}
    </section>
  )
}
