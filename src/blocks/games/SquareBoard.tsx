import type { HTMLAttributes, ReactNode } from 'react'

type SquareBoardProps = HTMLAttributes<HTMLDivElement> & {
  /** Styles the board. All other attributes belong to the free space that contains it. */
  className?: string
  /** Covers the board and the free space around it. Dims the board. */
  panel?: ReactNode
}

/** Sets `--board-size` to the smaller side of the free space, as Chromium before 105 has no container units. */
function measureSpace(space: HTMLDivElement) {
  const observer = new ResizeObserver(([entry]) => {
    const { width, height } = entry!.contentRect
    space.style.setProperty('--board-size', `${Math.min(width, height)}px`)
  })
  observer.observe(space)
  return () => observer.disconnect()
}

/**
 * A square board that fills the free space of a flex column of fixed height, so that all of it is visible. The event
 * handlers also cover the space around the board, where the thumb often is. In a low window, the board comes first, and
 * leaves room for the header and for the row below, by which the user can scroll.
 */
export const SquareBoard = ({ panel, className = '', children, ...attributes }: SquareBoardProps) => (
  <div
    {...attributes}
    ref={measureSpace}
    className="relative grid min-h-[min(280px,100dvh-104px-2rem)] flex-1 grid-cols-1 place-items-center low-window:order-first"
  >
    <div
      className={`relative aspect-square w-(--board-size) transition-opacity duration-move ${panel ? 'opacity-40' : ''} ${className}`}
    >
      {children}
    </div>
    {panel}
  </div>
)
