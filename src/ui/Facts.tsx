import type { ReactNode } from 'react'
import { Figure } from './measures'
import { getColour, type Tint } from './tint'

export type Fact = {
  name: string
  value: ReactNode
  unit?: string
  note?: ReactNode
  /** Colour of the value. A 0 has none, as it counts nothing of that kind. */
  tint?: Tint
  /** Emphasises the page's main fact: it is larger, and the others are dimmed. */
  leads?: boolean
  /** Makes the fact tappable, for example to edit its value. */
  onOpen?: () => void
}

type FactsProps = {
  facts: readonly Fact[]
  /** Arranges the facts in a grid. By default they share one line, and wrap if it is too short. */
  columns?: keyof typeof COLUMNS
  /** `title` for words, and for numbers beside something larger. */
  size?: 'figure' | 'title'
  className?: string
}

const COLUMNS = {
  2: 'grid grid-cols-2 large-text:grid-cols-1',
  3: 'grid grid-cols-3 large-text:grid-cols-1',
}

/** Numbers side by side, each above its name. */
export function Facts({ facts, columns, size = 'figure', className = '' }: FactsProps) {
  const hasLead = facts.some(({ leads }) => leads)
  return (
    <dl className={`gap-x-4 gap-y-5 ${columns ? COLUMNS[columns] : 'flex flex-wrap'} ${className}`}>
      {facts.map(({ name, value, unit, note, tint, leads, onOpen }) => (
        <div key={name} className="relative flex flex-1 flex-col">
          <dt className="mt-1.5 whitespace-nowrap text-label text-soft">
            {onOpen ? (
              // `after:` extends the button over the whole fact, so that a tap on the number counts, too.
              <button type="button" className="after:absolute after:inset-0" onClick={onOpen}>
                {name} <span aria-hidden>›</span>
              </button>
            ) : (
              name
            )}
          </dt>
          {/* As high as the largest figure, so that all names are on one line. */}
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
