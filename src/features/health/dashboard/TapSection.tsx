import { ChevronRight } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from '@/ui/buttons'
import { SectionHead } from '@/ui/PageFrame'

export type TapSectionProps = {
  title: string
  subtitle?: string
  /** Note on how the content is adapted, in Chinese and English: 时令滋润, Seasonal Optimized. */
  basis?: readonly [string, string]
  action: string
  onOpen: () => void
  children: ReactNode
}

/** A section that opens a screen wherever it is tapped: the `::after` of its button covers the section. */
export const TapSection = ({ title, subtitle, basis, action, onOpen, children }: TapSectionProps) => (
  <section className="relative transition-opacity duration-press active:opacity-80">
    {basis ? (
      <div className="mb-4 *:mb-0">
        <SectionHead title={title}>
          <span className="text-small text-soft">{basis[0]}</span>
        </SectionHead>
        <p className="flex flex-wrap justify-between gap-x-4 text-faint text-micro">
          <span>{subtitle}</span>
          <span>{basis[1]}</span>
        </p>
      </div>
    ) : (
      <SectionHead title={title} subtitle={subtitle} />
    )}
    {children}
    <Button kind="link" className="no-underline after:absolute after:inset-0" onClick={onOpen}>
      {action}
      <ChevronRight size={16} className="text-faint" />
    </Button>
  </section>
)
