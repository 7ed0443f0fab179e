import { useRef, useState } from 'react'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { announce } from '@/ui/notices'

const RESULT_MS = 3000

type TestState = 'idle' | 'testing' | 'success' | 'error'

/** Tests a connection, and shows the result for three seconds. */
export function useConnectionTest(test: () => Promise<boolean>): [state: TestState, run: () => void] {
  const [state, setState] = useState<TestState>('idle')
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useUnmount(() => clearTimeout(timer.current))

  const run = async () => {
    clearTimeout(timer.current)
    setState('testing')
    const passed = await test().catch(() => false)
    setState(passed ? 'success' : 'error')
    announce(passed ? '连接成功' : '连接失败')
    timer.current = setTimeout(() => setState('idle'), RESULT_MS)
  }
  return [state, () => void run()]
}
