import { useRef, useState } from 'react'
import { useUnmount } from './useUnmount'

const MESSAGE_MS = 3000

/** A line for short confirmations. */
export function useMessageLine(): [message: string, show: (message: string) => void] {
  const [message, setMessage] = useState('')
  const timers = useRef<ReturnType<typeof setTimeout>[]>([])
  useUnmount(() => timers.current.forEach(clearTimeout))
  const show = (text: string) => {
    setMessage(text)
    timers.current.push(setTimeout(() => setMessage(''), MESSAGE_MS))
  }
  return [message, show]
}
