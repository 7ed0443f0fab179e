import type { CSSProperties, ReactNode } from 'react'
import { Bar } from '../measures'

type ScoreBar = {
  name: string
  /** Shown after the name, such as its English translation. */
  note?: string
  /** A number or letter that identifies it, such as the type of an enneagram. */
  sign?: string
  value: ReactNode
  percent: number
  color?: string
  /** Emphasises the score that the result is named after. */
  leads?: boolean
  /** Shown below the bar, such as an explanation of the score. */
  children?: ReactNode
}

type ScoreBarsProps = { label?: string; scores: readonly ScoreBar[]; className?: string }

/** A list of scores, each with its name above a bar. */
export const ScoreBars = ({ label, scores, className = 'gap-5' }: ScoreBarsProps) => (
  <ul aria-label={label} className={`grid *:min-w-0 ${className}`}>
    {scores.map(({ name, note, sign, value, percent, color, leads, children }) => (
      <li key={name} style={{ '--tint': color } as CSSProperties}>
        <p className="flex items-baseline gap-3">
          {sign && (
            <span className={`figure w-[1.1em] text-heading ${leads ? 'text-(--tint)' : 'text-faint'}`}>{sign}</span>
          )}
          <span className="min-w-0 flex-1 [overflow-wrap:anywhere]">
            {name} {note && <small className="text-faint text-label">{note}</small>}
          </span>
          <span className="nums text-small text-soft">{value}</span>
        </p>
        <Bar percent={percent} className="mt-2" />
        {children}
      </li>
    ))}
  </ul>
)
