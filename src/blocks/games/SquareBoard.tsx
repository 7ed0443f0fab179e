import type { HTMLAttributes, ReactNode } from 'react'

type SquareBoardProps = HTMLAttributes<HTMLDivElement> & {
  /** Lies over the board and the free space around it, while the board steps back. */
  panel?: ReactNode
}

/**
 * A board as large as the space that its column, of a fixed height, leaves free: so all of it is in view. The game also
 * hears what happens in the space around the board, where the thumb often is.
 */
export const SquareBoard = ({ panel, className = '', children, ...gestures }: SquareBoardProps) => (
  <div {...gestures} className="relative grid min-h-[280px] flex-1 place-items-center [container-type:size]">
    <div
      className={`relative aspect-square w-[min(100cqw,100cqh)] transition-opacity duration-move ${panel ? 'opacity-40' : ''} ${className}`}
    >
      {children}
    </div>
    {panel}
  </div>
)
