/** The one value that a course of play consists of. Screens follow it like a stored value. */
export type GameState<T> = {
  read: () => T
  change: (apply: (current: T) => T) => void
  subscribe: (listener: () => void) => () => void
}

export function gameState<T>(first: T): GameState<T> {
  const listeners = new Set<() => void>()
  let value = first
  return {
    read: () => value,
    change(apply) {
      const next = apply(value)
      if (next === value) return
      value = next
      for (const listener of [...listeners]) listener()
    },
    subscribe(listener) {
      listeners.add(listener)
      return () => void listeners.delete(listener)
    },
  }
}
