import { X } from 'lucide-react'
import {
  type DOMAttributes,
  type MouseEvent,
  type ReactNode,
  useEffectEvent,
  useId,
  useLayoutEffect,
  useRef,
} from 'react'
import { Buttons, IconButton } from './buttons'
import { useBack } from './hooks/backStack'
import { afterNextPaint } from './nextPaint'
import { Sky } from './Sky'
import { ignoreSecondTap } from './secondTap'
import { registerDialog } from './TopDialogPortal'

type TouchHandlers = Pick<DOMAttributes<Element>, 'onTouchStart' | 'onTouchMove' | 'onTouchEnd'>

type ModalLayerProps = TouchHandlers & {
  /** The id of the dialog's heading, for screen readers; `label` if it has none. */
  labelledBy?: string
  label?: string
  /** Called on a tap beside the content, Escape, or back. */
  onDismiss: () => void
  /**
   * Renders the layer first and makes it modal after the next paint: `showModal` makes the whole page inert, which is
   * slow on old phones. Only for a layer directly in the root, as until then others could cover or clip it.
   */
  opensAfterPaint?: boolean
  ignoresBackdropTap?: boolean
  children: ReactNode
}

/** Whether the user's last input was a key, not a tap; before any input, whether this is a computer. */
let usesKeys = globalThis.matchMedia?.('(hover: hover)').matches
const noteInput = ({ type }: Event) => {
  usesKeys = type === 'keydown'
}
globalThis.addEventListener?.('pointerdown', noteInput, { capture: true })
globalThis.addEventListener?.('keydown', noteInput, { capture: true })

/** Calls `run` after all layout effects of the current render. Returns a function that cancels it. */
function afterEffects(run: () => void) {
  let isCancelled = false
  queueMicrotask(() => {
    if (!isCancelled) run()
  })
  return () => {
    isCancelled = true
  }
}

/** The modal layer of `Modal`, also for content with another look. Render it only while it is open. */
export function ModalLayer({
  labelledBy,
  label,
  onDismiss,
  opensAfterPaint,
  ignoresBackdropTap,
  children,
  ...touches
}: ModalLayerProps) {
  const dialog = useRef<HTMLDialogElement>(null)
  useBack(true, onDismiss)
  const dismiss = useEffectEvent(onDismiss)
  useLayoutEffect(() => {
    const element = dialog.current!
    // A second Escape or back in a row closes a dialog even if `onCancel` prevents that, but `onDismiss` must decide.
    const reopen = () => {
      // The event is late: if the screen was covered only briefly, it arrives after the dialog has opened again.
      if (element.open) return
      element.showModal()
      dismiss()
    }
    let unregister = () => {}
    let focusedBefore: HTMLElement | null = null
    const open = () => {
      focusedBefore = document.activeElement as HTMLElement | null
      element.showModal()
      // This focuses "×", on which WebKit shows a focus ring even after a tap, and all browsers after typing.
      const wantsNoRing = !usesKeys || focusedBefore?.matches('input, textarea')
      if (wantsNoRing && element.querySelector(':focus-visible:not(input, textarea)')) element.focus()
      unregister = registerDialog(element)
    }
    const isInClosedDialog = element.parentElement?.closest('dialog:not([open])')
    let cancelOpening = () => {}
    if (opensAfterPaint) cancelOpening = afterNextPaint(open)
    // When a covered screen reappears, React runs the effect of an inner dialog first, but the outer one must open
    // first.
    else if (isInClosedDialog) cancelOpening = afterEffects(open)
    else open()
    ignoreSecondTap(element)
    element.addEventListener('close', reopen)
    return () => {
      cancelOpening()
      unregister()
      ignoreSecondTap()
      element.removeEventListener('close', reopen)
      // Before React removes the dialog: this returns the focus to the element that had it.
      element.close()
      // Chromium 92 leaves the focus in the closed dialog.
      if (element.contains(document.activeElement)) focusedBefore?.focus({ preventScroll: true })
    }
  }, [opensAfterPaint])

  const dismissOnBackdrop = (event: MouseEvent) => {
    if (event.target === event.currentTarget && !ignoresBackdropTap) onDismiss()
  }
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes the dialog as a tap beside it does.
    <dialog
      {...touches}
      ref={dialog}
      tabIndex={-1}
      className="modal"
      aria-labelledby={labelledBy}
      aria-label={label}
      onClick={dismissOnBackdrop}
      onCancel={(event) => {
        // A file field inside the dialog sends the same event.
        const isOwnEvent = event.target === event.currentTarget
        // A second Escape in a row can't be prevented: the dialog closes, and `reopen` handles it.
        if (!isOwnEvent || !event.cancelable) return
        event.preventDefault()
        onDismiss()
      }}
    >
      {children}
    </dialog>
  )
}

type ModalProps = {
  title: string
  onClose: () => void
  children: ReactNode
  /** `sheet`: at the bottom, for forms and choices. `dialog`: in the middle, for questions. `page`: full screen. */
  kind?: 'sheet' | 'dialog' | 'page'
  /** Buttons side by side, which stay visible while the content scrolls. */
  footer?: ReactNode
  /** Label of the close button, if "关闭" alone would be ambiguous for screen readers. */
  closeLabel?: string
  /** Only the dialog's own buttons close it. */
  locked?: boolean
  /** Called before "×", a tap beside the dialog, Escape or back closes it; `false` keeps it open. */
  mayDismiss?: () => boolean | Promise<boolean>
}

const SHAPES = {
  sheet: 'sheet mt-auto w-full max-h-[92dvh] modal-rise',
  dialog: 'dialog my-auto w-[calc(100%-2.5rem)] max-h-[86dvh] modal-appear',
  page: 'modal-page isolate h-dvh w-full modal-rise',
}

export function Modal({
  title,
  onClose,
  children,
  kind = 'sheet',
  footer,
  closeLabel = '关闭',
  locked,
  mayDismiss,
}: ModalProps) {
  const heading = useId()
  const dismiss = async () => {
    if (locked) return
    const isAllowed = (await mayDismiss?.()) ?? true
    if (isAllowed) onClose()
  }
  return (
    <ModalLayer labelledBy={heading} onDismiss={dismiss}>
      <div className={`flex flex-col ${SHAPES[kind]}`}>
        {kind === 'page' && <Sky />}
        <header className="flex items-center justify-between gap-3">
          <h2 id={heading} className="page-title">
            {title}
          </h2>
          {!locked && <IconButton icon={X} label={closeLabel} onClick={dismiss} className="at-edge" />}
        </header>
        {/* biome-ignore lint/a11y/noNoninteractiveTabindex: keys scroll a long text only when it can be focused. */}
        <div className="modal-body" tabIndex={0}>
          {children}
        </div>
        {footer && (
          <footer className="pt-4">
            <Buttons>{footer}</Buttons>
          </footer>
        )}
      </div>
    </ModalLayer>
  )
}
