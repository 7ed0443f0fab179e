import { useRef } from 'react'
import { offerUndo } from '../deletion'
import { useUnmount } from './useUnmount'

/** Returns an `offerUndo` for changes to a component's state: the toast disappears when the component unmounts. */
export function useUndoOffer() {
  const withdrawals = useRef<(() => void)[]>([])
  useUnmount(() => {
    for (const withdraw of withdrawals.current) withdraw()
  })
  return (text: string, undo: () => void) => {
    withdrawals.current.push(offerUndo(text, undo))
  }
}
