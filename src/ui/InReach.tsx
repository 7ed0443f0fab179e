import { type ReactNode, useSyncExternalStore } from 'react'
import { createPortal } from 'react-dom'

/** The open dialogs, the topmost last. */
let dialogs: readonly HTMLElement[] = []
const listeners = new Set<() => void>()

const change = (next: readonly HTMLElement[]) => {
  dialogs = next
  for (const listener of [...listeners]) listener()
}
const subscribe = (listener: () => void) => {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

/** Every modal dialog says that it is open; the answer tells that it no longer is. */
export function openDialog(dialog: HTMLElement) {
  change([...dialogs, dialog])
  return () => change(dialogs.filter((other) => other !== dialog))
}

/** A modal dialog takes all taps from what lies outside it. What must stay in reach is drawn inside the topmost one. */
export function InReach({ children }: { children: ReactNode }) {
  const dialog = useSyncExternalStore(subscribe, () => dialogs.at(-1))
  return dialog ? createPortal(children, dialog) : children
}
