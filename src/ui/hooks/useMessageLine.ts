import { useRef, useState } from 'react'
import { useUnmount } from './useUnmount'

const MESSAGE_MS = 3000

/** A line for short confirmations: shows the latest message for 3 seconds. */
export function useMessageLine(): [message: string, show: (message: string) => void] {
  const [message, setMessage] = useState('')
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useUnmount(() => clearTimeout(timer.current))
  const show = (text: string) => {
    setMessage(text)
    clearTimeout(timer.current)
    timer.current = setTimeout(() => setMessage(''), MESSAGE_MS)
  }
  return [message, show]
}
