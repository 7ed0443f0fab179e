import { useEffectEvent, useLayoutEffect, useRef } from 'react'

/**
 * Calls `act` when the component mounts and when `value` changes, before the next paint. An effect would also run when
 * a screen that covered this one closes, and would scroll, send or apply something again.
 */
export function useOnChange(value: unknown, act: () => void) {
  const lastValue = useRef<{ value: unknown }>(undefined)
  const onChange = useEffectEvent(act)
  useLayoutEffect(() => {
    if (lastValue.current && Object.is(lastValue.current.value, value)) return
    lastValue.current = { value }
    onChange()
  }, [value])
}
