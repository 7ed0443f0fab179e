import { habitStore } from '@/features/tools/habits/habitStore'
import { todoList } from '@/features/tools/todo/todos'
import { useNow } from '@/ui/hooks/useClock'
import { useStored } from '@/ui/hooks/useStored'
import { MINUTE_MS } from '@/utils/days'

/** Re-renders when a to-do or habit changes, and every minute, as due times pass. */
export function useWorkUpdates() {
  useStored(todoList)
  useStored(habitStore)
  useNow(MINUTE_MS)
}
