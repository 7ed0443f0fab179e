import { Bug } from 'lucide-react'
import { useLayoutEffect, useState } from 'react'
import { TopDialogPortal } from '@/ui/TopDialogPortal'
import { captureOutput } from './captureOutput'
import { DebugPanel } from './DebugPanel'
import { useFloatingButton } from './useFloatingButton'

/** A floating, draggable button, and the log panel that it opens. */
export function ActiveConsole() {
  const [open, setOpen] = useState(false)
  const { style, handlers } = useFloatingButton(() => setOpen((shown) => !shown))
  // A layout effect, so that output is captured as soon as the button is visible.
  useLayoutEffect(captureOutput, [])
  return (
    <TopDialogPortal>
      <div data-swipes>
        {open && <DebugPanel onClose={() => setOpen(false)} />}
        <button
          type="button"
          aria-label="Debug"
          aria-expanded={open}
          className="fixed top-0 left-0 z-50 grid touch-none place-items-center rounded-full border border-line-strong bg-raised text-soft shadow-float"
          style={style}
          {...handlers}
        >
          <Bug size={20} />
        </button>
      </div>
    </TopDialogPortal>
  )
}
