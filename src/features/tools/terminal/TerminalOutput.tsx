import { useEffect, useEffectEvent, useRef } from 'react'
import { AnsiOutput } from './AnsiOutput'

/** Debounces the selection, which changes while the finger moves. */
const SELECTION_DEBOUNCE_MS = 250

type TerminalOutputProps = { text: string; className: string; onSelect: (text: string) => void }

/** The output of a tab. Scrolls to the end when it changes. */
export function TerminalOutput({ text, className, onSelect }: TerminalOutputProps) {
  const view = useRef<HTMLDivElement>(null)
  const textAtEnd = useRef<string>(undefined)
  useEffect(() => {
    // The effect also runs when a screen that covered this one closes: then the user's scroll position stays.
    if (text === textAtEnd.current) return
    const frame = requestAnimationFrame(() => {
      view.current?.scrollTo({ top: view.current.scrollHeight })
      textAtEnd.current = text
    })
    return () => cancelAnimationFrame(frame)
  }, [text])

  const reportSelection = useEffectEvent(() => {
    const selection = getSelection()
    const selected = selection?.toString().trim()
    if (selected && view.current?.contains(selection?.anchorNode ?? null)) onSelect(selected)
  })
  useEffect(() => {
    let timer: ReturnType<typeof setTimeout>
    const reportLater = () => {
      clearTimeout(timer)
      timer = setTimeout(reportSelection, SELECTION_DEBOUNCE_MS)
    }
    document.addEventListener('selectionchange', reportLater)
    return () => {
      clearTimeout(timer)
      document.removeEventListener('selectionchange', reportLater)
    }
  }, [])
  return (
    <div
      ref={view}
      role="log"
      aria-label="终端输出"
      // biome-ignore lint/a11y/noNoninteractiveTabindex: the keyboard scrolls only elements that can be focused.
      tabIndex={0}
      className={`select-text overflow-y-auto scroll-smooth whitespace-pre-wrap font-mono text-label leading-relaxed wrap-anywhere motion-reduce:scroll-auto ${className}`}
    >
      <AnsiOutput text={text} />
    </div>
  )
}
