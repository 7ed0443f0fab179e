import type { KeyboardEvent, ReactNode } from 'react'

type BoardPanelProps = {
  /** Shown above the title. */
  emoji?: string
  title: string
  children?: ReactNode
  buttons: ReactNode
}

/** A panel over the dimmed board while a game is paused or has ended. It fills the nearest positioned element. */
export const BoardPanel = ({ emoji, title, children, buttons }: BoardPanelProps) => (
  <section
    aria-label={title}
    className="absolute inset-0 z-10 grid grid-cols-1 place-items-center overflow-y-auto opacity-100 transition-opacity duration-move starting:opacity-0"
    onKeyDown={leaveSpaceToButtons}
  >
    <div className="dialog w-full max-w-[19rem] text-center large-text:p-4">
      {emoji && <p className="emoji mb-1 text-figure">{emoji}</p>}
      <h2 className="font-display font-semibold text-title tracking-wider">{title}</h2>
      {children}
      <div className="mt-5 flex flex-col gap-2">{buttons}</div>
    </div>
  </section>
)

/** Lets the space bar press the focused button: the game may use it for something else. */
function leaveSpaceToButtons(event: KeyboardEvent) {
  if (event.key === ' ') event.stopPropagation()
}
