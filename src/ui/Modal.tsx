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
  /** The id of the heading that names the dialog. */
  labelledBy?: string
  label?: string
  /** A tap beside the content, Escape, or back. */
  onDismiss: () => void
  /**
   * Shows first and holds the focus right after that: to put the whole page out of reach takes a slow phone longer than
   * to draw the layer. Only for a layer that lies directly in the root, where nothing can cover or cut it.
   */
  drawnFirst?: boolean
  /** A tap beside the content does nothing for now. */
  ignoresTapBeside?: boolean
  children: ReactNode
}

/** What floats above everything else and holds the focus. Draw it only while it is open. */
export function ModalLayer({
  labelledBy,
  label,
  onDismiss,
  drawnFirst,
  ignoresTapBeside,
  children,
  ...touches
}: ModalLayerProps) {
  const dialog = useRef<HTMLDialogElement>(null)
  useBack(true, onDismiss)
  const dismiss = useEffectEvent(onDismiss)
  useLayoutEffect(() => {
    const element = dialog.current!
    // A second Escape or back in a row closes a dialog without asking, but its owner may still want it open.
    const reopen = () => {
      element.showModal()
      dismiss()
    }
    let closeDialog = () => {}
    const open = () => {
      element.showModal()
      closeDialog = registerDialog(element)
    }
    const callOff = drawnFirst ? afterNextPaint(open) : open()
    ignoreSecondTap(element)
    element.addEventListener('close', reopen)
    return () => {
      callOff?.()
      closeDialog()
      ignoreSecondTap()
      element.removeEventListener('close', reopen)
      // Closed while it is still in the page, the dialog gives the focus back to where it came from.
      element.close()
    }
  }, [drawnFirst])

  const onBackdrop = (event: MouseEvent) => {
    if (event.target === event.currentTarget && !ignoresTapBeside) onDismiss()
  }
  return (
    // biome-ignore lint/a11y/useKeyWithClickEvents: Escape closes the dialog as a tap beside it does.
    <dialog
      {...touches}
      ref={dialog}
      className="modal"
      aria-labelledby={labelledBy}
      aria-label={label}
      onClick={onBackdrop}
      onCancel={(event) => {
        if (event.target !== event.currentTarget || !event.cancelable) return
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
  /** A sheet rises from the bottom and is for choosing; a dialog lies in the middle and asks; a page fills the screen. */
  kind?: 'sheet' | 'dialog' | 'page'
  /** Buttons side by side, which stay in reach while the content scrolls. */
  footer?: ReactNode
  /** The name of the close button, where "关闭" alone would not tell which of several. */
  closeLabel?: string
  /** Only the dialog's own buttons close it. */
  locked?: boolean
  /** Asked before the cross, a tap beside the dialog, Escape or back closes it: none of them may cost typed text. */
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
    if (!locked && (await (mayDismiss?.() ?? true))) onClose()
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
