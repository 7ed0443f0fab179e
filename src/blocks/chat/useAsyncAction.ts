import { useRef, useState } from 'react'

/** However often it is tapped, a thing happens once. Also answers whether it is happening. */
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
