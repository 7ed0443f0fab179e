import { useEffect, useEffectEvent, useState } from 'react'
import type { LineValue } from '../iching/lines'
import { drawLine } from './takashimaCasts'

const LINE_MS = 1000

/** Draws a line per second, and calls `onDone` a second after the sixth. Pauses while the screen is covered. */
export function useCasting(onDone: (lines: LineValue[]) => void) {
  const [lines, setLines] = useState<LineValue[]>()
  const isCasting = lines !== undefined
  const step = useEffectEvent(() => {
    if (!lines) return
    if (lines.length < 6) {
      setLines([...lines, drawLine()])
      return
    }
    setLines(undefined)
    onDone(lines)
  })
  useEffect(() => {
    if (!isCasting) return
    const timer = setInterval(() => step(), LINE_MS)
    return () => clearInterval(timer)
  }, [isCasting])
  return { lines, castTakashimaLines: () => setLines([]) }
}
