import { useRef, useState } from 'react'

/** `once` runs an async action, but does nothing and resolves to `false` while the previous one is still running. */
export function useAsyncAction() {
  const running = useRef(false)
  const [isRunning, setIsRunning] = useState(false)
  const once = async <T>(act: () => Promise<T>): Promise<T | false> => {
    if (running.current) return false
    running.current = true
    setIsRunning(true)
    try {
      return await act()
    } finally {
      running.current = false
      setIsRunning(false)
    }
  }
  return { once, isRunning }
}
