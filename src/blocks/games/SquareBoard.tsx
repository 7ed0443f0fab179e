import type { HTMLAttributes, ReactNode } from 'react'

type SquareBoardProps = HTMLAttributes<HTMLDivElement> & {
  /** Styles the board. All other attributes belong to the free space that contains it. */
  className?: string
  /** Covers the board and the free space around it. Dims the board. */
  panel?: ReactNode
}

/**
 * A square board that fills the free space of a flex column of fixed height, so that all of it is visible. The event
 * handlers also cover the space around the board, where the thumb often is. `max-w-full` is for Chromium before 105,
 * which measures the screen instead of the free space.
 */
export const SquareBoard = ({ panel, className = '', children, ...attributes }: SquareBoardProps) => (
  <div
    {...attributes}
    className="relative grid min-h-[280px] flex-1 grid-cols-1 place-items-center [container-type:size]"
  >
    <div
      className={`relative aspect-square w-[min(100cqw,100cqh)] max-w-full transition-opacity duration-move ${panel ? 'opacity-40' : ''} ${className}`}
    >
      {children}
    </div>
    {panel}
  </div>
)
