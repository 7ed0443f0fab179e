import { useEffect, useEffectEvent } from 'react'
import { useIsDialogOpen } from '@/ui/TopDialogPortal'

type GameKeys = {
  onPress: (event: KeyboardEvent) => void
  /** Also called for held keys when the page loses focus or a dialog opens, as their `keyup` event would be missed. */
  onRelease?: (key: string) => void
}

/** Handles the keys of a game wherever the focus is, except while a dialog is open. */
export function useGameKeys({ onPress, onRelease }: GameKeys) {
  const covered = useIsDialogOpen()
  const press = useEffectEvent(onPress)
  const release = useEffectEvent((key: string) => onRelease?.(key))

  useEffect(() => {
    if (covered) return
    // By `code`: pressing Shift meanwhile changes the `key` of the `keyup` event.
    const pressedKeys = new Map<string, string>()
    const onKeyDown = (event: KeyboardEvent) => {
      if (event.ctrlKey || event.metaKey || event.altKey) return
      pressedKeys.set(event.code, event.key)
      press(event)
    }
    const onKeyUp = ({ code }: KeyboardEvent) => {
      const key = pressedKeys.get(code)
      if (pressedKeys.delete(code)) release(key!)
    }
    const releaseAll = () => {
      for (const key of pressedKeys.values()) release(key)
      pressedKeys.clear()
    }
    const listeners = new AbortController()
    const { signal } = listeners
    addEventListener('keydown', onKeyDown, { signal })
    addEventListener('keyup', onKeyUp, { signal })
    addEventListener('blur', releaseAll, { signal })
    document.addEventListener('visibilitychange', releaseAll, { signal })
    return () => {
      listeners.abort()
      releaseAll()
    }
  }, [covered])
}
