import type { ReactNode } from 'react'
import { Figure } from './measures'
import { getColour, type Tint } from './tint'

export type Fact = {
  name: string
  value: ReactNode
  unit?: string
  note?: ReactNode
  /** What the value means. A count of nothing means nothing, and has no colour. */
  tint?: Tint
  /** The one that the page was opened for: the others step back from it. */
  leads?: boolean
  /** Where it can be changed. */
  onOpen?: () => void
}

type FactsProps = {
  facts: readonly Fact[]
  /** For facts in several lines. Else they share one line, and go on in the next where their text needs the room. */
  columns?: keyof typeof COLUMNS
  /** `title` for words, and for numbers beside something larger. */
  size?: 'figure' | 'title'
  className?: string
}

const COLUMNS = {
  2: 'grid grid-cols-2 large-text:grid-cols-1',
  3: 'grid grid-cols-3 large-text:grid-cols-1',
}

/** Numbers side by side, each over its name. */
export function Facts({ facts, columns, size = 'figure', className = '' }: FactsProps) {
  const hasLead = facts.some(({ leads }) => leads)
  return (
    <dl className={`gap-x-4 gap-y-5 ${columns ? COLUMNS[columns] : 'flex flex-wrap'} ${className}`}>
      {facts.map(({ name, value, unit, note, tint, leads, onOpen }) => (
        <div key={name} className="relative flex flex-1 flex-col">
          <dt className="mt-1.5 whitespace-nowrap text-label text-soft">
            {onOpen ? (
              // Above and below its name, it takes the tap on the number too.
              <button type="button" className="after:absolute after:inset-0" onClick={onOpen}>
                {name} <span aria-hidden>›</span>
              </button>
            ) : (
              name
            )}
          </dt>
          {/* As high as the largest, so that all stand on one line. */}
          <Figure as="dd" size={hasLead ? 'display' : size} className="order-first whitespace-nowrap">
            <Figure
              size={leads ? 'display' : size}
              className={hasLead && !leads ? 'text-soft' : ''}
              style={{ color: tint && value !== 0 ? getColour(tint) : undefined }}
            >
              {value}
            </Figure>
            {unit && <span className="ml-1 font-sans text-faint text-label">{unit}</span>}
          </Figure>
          {note && <dd className="nums mt-1 text-faint text-label">{note}</dd>}
        </div>
      ))}
    </dl>
  )
}
