/**
 * Creates a `ref` that calls `act` once for each new element. React also sets the ref again when a screen that covered
 * this one closes.
 */
export function onNewElement(act: (element: HTMLElement) => void) {
  const knownElements = new WeakSet<HTMLElement>()
  return (element: HTMLElement | null) => {
    if (!element || knownElements.has(element)) return
    knownElements.add(element)
    act(element)
  }
}
