import type { ReactNode } from 'react'
import { createPortal } from 'react-dom'
import { observable } from '@/utils/observable'
import { useStored } from './hooks/useStored'

/** The open dialogs, the topmost last. */
const dialogs = observable<readonly HTMLElement[]>([])

/** Call this when a modal dialog opens, and the returned function when it closes. */
export function registerDialog(dialog: HTMLElement) {
  dialogs.change((open) => [...open, dialog])
  return () => dialogs.change((open) => open.filter((other) => other !== dialog))
}

/** Whether a modal dialog covers the screens, which then get no taps and keys. */
export const useIsDialogOpen = () => useTopDialog() !== undefined

export const useTopDialog = () => useStored(dialogs).at(-1)

/** Renders its children inside the topmost modal dialog, if there is one: everything outside it is inert. */
export function TopDialogPortal({ children }: { children: ReactNode }) {
  const dialog = useTopDialog()
  return dialog ? createPortal(children, dialog) : children
}
