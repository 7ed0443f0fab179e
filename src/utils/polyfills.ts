// Adds functions that the application uses and Chromium 92 lacks. Import this first in `main.tsx` and each worker. The
// compiler reports most other new functions, as `lib` in `tsconfig.json` leaves them out.
export {}

const add = (target: object | undefined, functions: object) => {
  for (const [name, value] of Object.entries(functions))
    if (target && !(name in target)) Object.defineProperty(target, name, { value, writable: true, configurable: true })
}

type Test = (value: unknown, index: number, list: unknown[]) => unknown

const inArrays = {
  findLastIndex(this: unknown[], test: Test) {
    for (let index = this.length - 1; index >= 0; index--) if (test(this[index], index, this)) return index
    return -1
  },
  findLast(this: unknown[], test: Test) {
    return this[this.findLastIndex(test)]
  },
  toReversed(this: unknown[]) {
    return this.slice().reverse()
  },
  toSorted(this: unknown[], compare?: (a: unknown, b: unknown) => number) {
    return this.slice().sort(compare)
  },
  with(this: unknown[], index: number, value: unknown) {
    const copy = this.slice()
    copy[index < 0 ? index + copy.length : index] = value
    return copy
  },
}
add(Array.prototype, inArrays)
add(Object.getPrototypeOf(Uint8Array.prototype), inArrays)

add(Array.prototype, {
  toSpliced(this: unknown[], ...change: [start: number, deleteCount: number, ...items: unknown[]]) {
    const copy = this.slice()
    copy.splice(...change)
    return copy
  },
})

add(Object, { hasOwn: (object: object, key: PropertyKey) => !!Object.getOwnPropertyDescriptor(object, key) })

add(URL, {
  canParse(text: string) {
    try {
      return !!new URL(text)
    } catch {
      return false
    }
  },
})

add(AbortSignal, {
  /** Aborts with an `AbortError`, as Chromium does until version 123. */
  timeout(ms: number) {
    const controller = new AbortController()
    setTimeout(() => controller.abort(), ms)
    return controller.signal
  },
})

add(AbortSignal.prototype, {
  throwIfAborted(this: AbortSignal) {
    if (this.aborted) throw new DOMException('Aborted', 'AbortError')
  },
})

add(globalThis.CanvasRenderingContext2D?.prototype, {
  roundRect(this: CanvasRenderingContext2D, x: number, y: number, width: number, height: number, radius: number) {
    const [right, bottom] = [x + width, y + height]
    this.moveTo(x + radius, y)
    this.arcTo(right, y, right, bottom, radius)
    this.arcTo(right, bottom, x, bottom, radius)
    this.arcTo(x, bottom, x, y, radius)
    this.arcTo(x, y, right, y, radius)
    this.closePath()
  },
})
