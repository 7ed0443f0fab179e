/** A value in memory that components can follow with `useStored`, like a stored one. */
export type Observable<T> = {
  read: () => T
  change: (apply: (current: T) => T) => void
  subscribe: (listener: () => void) => () => void
}

export function observable<T>(first: T): Observable<T> {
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
