import { CircleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from './buttons'

/** For a page that holds nothing else yet: the state stands in the middle of the height that is left. */
type Filling = { fills?: boolean }

const stateClass = (fills = false) => `state ${fills ? 'state-fills' : ''}`

type StateProps = Filling & {
  /** One large character of the subject. */
  emblem: string
  /** What is missing. */
  heading: string
  /** What will stand here. */
  text?: string
  /** The button by which something comes here. */
  children?: ReactNode
}

export const EmptyState = ({ emblem, heading, text, fills, children }: StateProps) => (
  <div className={stateClass(fills)}>
    <b aria-hidden>{emblem}</b>
    <strong>{heading}</strong>
    {text && <span>{text}</span>}
    {children && <div className="mt-4">{children}</div>}
  </div>
)

/** The text names the work that is being done; below it is room for more words and a way out. */
export const WaitingState = ({ text, fills, children }: Filling & { text: string; children?: ReactNode }) => (
  <div className={stateClass(fills)} role="status">
    <i className="spinner mb-2" />
    <span>{text}</span>
    {children}
  </div>
)

type LineProps = { text: string | undefined; className?: string }

/** The same in one line, at the place where the result will stand. */
export const WaitingLine = ({ text, className = '' }: LineProps) => (
  <span className={`flex items-center gap-3 text-small text-soft ${className}`} role="status">
    <i className="spinner" />
    {text}
  </span>
)

/** What went wrong, beside what it concerns; nothing while there is nothing to say. */
export const ErrorLine = ({ text, className = '' }: LineProps) =>
  text && (
    <p role="alert" className={`text-cinnabar text-small ${className}`}>
      {text}
    </p>
  )

/** Says what failed; the children offer the next step. */
export const FailedState = ({ heading, fills, children }: Filling & { heading: string; children?: ReactNode }) => (
  <div className={stateClass(fills)} role="alert">
    <CircleAlert className="mb-2 text-cinnabar" size={24} />
    <strong>{heading}</strong>
    {children && <div className="mt-3">{children}</div>}
  </div>
)

type ScreenFailureProps = { heading: string; onBack?: () => void; backLabel?: string; onRetry?: () => void }

/** Stands in the place of a whole screen, with the ways on from there. */
export const ScreenFailure = ({ heading, onBack, backLabel = '返回', onRetry }: ScreenFailureProps) => (
  <div className="grid min-h-[60dvh] place-content-center">
    <FailedState heading={heading}>
      <div className="flex gap-3">
        {onBack && (
          <Button small onClick={onBack}>
            {backLabel}
          </Button>
        )}
        {onRetry && (
          <Button small onClick={onRetry}>
            重新打开
          </Button>
        )}
      </div>
    </FailedState>
  </div>
)
