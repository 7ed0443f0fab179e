import type { ReactNode } from 'react'
import { createPortal } from 'react-dom'
import { observable } from '@/utils/observable'
import { useStored } from './hooks/useStored'

/** The open dialogs, the topmost last. */
const dialogs = observable<readonly HTMLElement[]>([])

/** Every modal dialog says that it is open; the answer tells that it no longer is. */
export function registerDialog(dialog: HTMLElement) {
  dialogs.change((open) => [...open, dialog])
  return () => dialogs.change((open) => open.filter((other) => other !== dialog))
}

/** Whether a dialog lies over the screens, and takes their taps and keys. */
export const useIsDialogOpen = () => useStored(dialogs).length > 0

/** A modal dialog takes all taps from what lies outside it. What must stay in reach is drawn inside the topmost one. */
export function TopDialogPortal({ children }: { children: ReactNode }) {
  const dialog = useStored(dialogs).at(-1)
  return dialog ? createPortal(children, dialog) : children
}
