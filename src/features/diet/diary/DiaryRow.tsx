import { Pencil, Trash2 } from 'lucide-react'
import { type ReactNode, useRef } from 'react'
import { useSwipeToReveal } from '@/ui/hooks/useSwipeToReveal'
import { Row } from '@/ui/rows'

type DiaryRowProps = {
  /** For the labels of its two buttons. */
  name: string
  isRevealed: boolean
  onReveal: (isRevealed: boolean) => void
  onEdit: () => void
  onRemove: () => void
  children: ReactNode
}

/** A tap edits the entry; a swipe to the left reveals buttons to edit and delete it. */
export function DiaryRow({ name, isRevealed, onReveal, onEdit, onRemove, children }: DiaryRowProps) {
  const reveal = () => onReveal(true)
  // A swipe with the mouse ends with a click, which must not edit the entry.
  const wasSwiped = useRef(false)
  const resetSwipe = () => {
    wasSwiped.current = false
  }
  const swipe = useSwipeToReveal(onReveal, () => {
    wasSwiped.current = true
  })
  const edit = () => {
    onReveal(false)
    onEdit()
  }
  const remove = () => {
    onReveal(false)
    onRemove()
  }
  return (
    <li
      className="relative touch-pan-y overflow-clip"
      {...swipe}
      onPointerDown={resetSwipe}
      // After a swipe with the mouse, Enter must edit the entry.
      onKeyDown={resetSwipe}
    >
      <Row as="button" onClick={() => !wasSwiped.current && edit()}>
        {children}
      </Row>
      {/* The hidden buttons can be reached with the keyboard: the focus reveals them. */}
      <div
        className={`absolute inset-y-0 right-0 flex w-35 bg-ground transition duration-move *:static *:w-auto *:flex-1 ${isRevealed ? '' : 'translate-x-full opacity-0'}`}
      >
        <button
          type="button"
          className="swipe-action bg-raised text-paper"
          aria-label={`编辑 ${name}`}
          onFocus={reveal}
          onClick={edit}
        >
          <Pencil size={18} />
          编辑
        </button>
        <button type="button" className="swipe-action" aria-label={`删除 ${name}`} onFocus={reveal} onClick={remove}>
          <Trash2 size={18} />
          删除
        </button>
      </div>
    </li>
  )
}
