import { CircleAlert } from 'lucide-react'
import type { ReactNode } from 'react'
import { Button } from './buttons'

/** `fills` centres the state in the remaining height, for a page without other content. */
type Filling = { fills?: boolean }

const stateClass = (fills = false) => `state ${fills ? 'state-fills' : ''}`

type StateProps = Filling & {
  /** One large character that stands for the subject. */
  emblem: string
  /** Names what is missing. */
  heading: string
  /** Explains what will appear here. */
  text?: string
  /** The button that adds the first entry. */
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

/** `text` names the current work; the children, such as a button to cancel it, are shown below. */
export const WaitingState = ({ text, fills, children }: Filling & { text: string; children?: ReactNode }) => (
  <div className={stateClass(fills)} role="status">
    <i className="spinner mb-2" />
    <span>{text}</span>
    {children}
  </div>
)

type LineProps = { text: string | undefined; className?: string }

/** A spinner and `text` in one line, to be shown where the result will appear. */
export const WaitingLine = ({ text, className = '' }: LineProps) => (
  <span className={`flex items-center gap-3 text-small text-soft ${className}`} role="status">
    <i className="spinner" />
    {text}
  </span>
)

/** An error message, to be shown next to its cause. Renders nothing if `text` is empty. */
export const ErrorLine = ({ text, className = '' }: LineProps) =>
  text && (
    <p role="alert" className={`text-cinnabar text-small ${className}`}>
      {text}
    </p>
  )

/** Shows what failed; the children are buttons for the next step. */
export const FailedState = ({ heading, fills, children }: Filling & { heading: string; children?: ReactNode }) => (
  <div className={stateClass(fills)} role="alert">
    <CircleAlert className="mb-2 text-cinnabar" size={24} />
    <strong>{heading}</strong>
    {children && <div className="mt-3">{children}</div>}
  </div>
)

type ScreenFailureProps = { heading: string; onBack?: () => void; backLabel?: string; onRetry?: () => void }

/** Replaces a whole screen that failed, with buttons to go back and to retry. */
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
