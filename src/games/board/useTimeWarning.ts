import { useOnChange } from '@/ui/hooks/useOnChange'
import { announce } from '@/ui/notices'

const WARNINGS_AT_SECONDS = [20, 10]

/** Has a screen reader say that the user's time for a move is running out; others see the clock. */
export function useTimeWarning(secondsLeft: number) {
  useOnChange(secondsLeft, () => {
    if (WARNINGS_AT_SECONDS.includes(secondsLeft)) announce(`本步还剩 ${secondsLeft} 秒`)
  })
}
