/*
 * Shows the current sort direction as an icon button, and reports the opposite one on a click. It
 * keeps no state, so the parent must pass the new direction back.
 */
import { ArrowDownWideNarrow, ArrowUpNarrowWide } from 'lucide-react'
import { IconButton } from '@/ui/buttons'

export type Direction = 'asc' | 'desc'

type DirectionButtonProps = { direction: Direction; onChange: (direction: Direction) => void; className?: string }

export function DirectionButton({ direction, onChange, className }: DirectionButtonProps) {
  const isAscending = direction === 'asc'
  return (
    <IconButton
      icon={isAscending ? ArrowUpNarrowWide : ArrowDownWideNarrow}
      label={isAscending ? '升序，点按改为降序' : '降序，点按改为升序'}
      className={className}
      onClick={() => onChange(isAscending ? 'desc' : 'asc')}
    />
  )
}
