import { expect, test } from 'vitest'

const IN_ARRAYS = ['findLast', 'findLastIndex', 'toReversed', 'toSorted', 'with']
const ADDED: readonly (readonly [owner: object, names: readonly string[]])[] = [
  [Array.prototype, [...IN_ARRAYS, 'toSpliced']],
  [Object.getPrototypeOf(Uint8Array.prototype), IN_ARRAYS],
  [Object, ['hasOwn']],
  [URL, ['canParse']],
  [AbortSignal, ['timeout']],
  [AbortSignal.prototype, ['throwIfAborted']],
  [CanvasRenderingContext2D.prototype, ['roundRect']],
]

const callInArray = (list: number[]) => [
  list.findLast((value) => value < 3),
  list.findLast((value) => value > 10),
  list.findLastIndex((value) => value > 2),
  list.findLastIndex((value) => value > 10),
  list.toReversed(),
  list.toSorted(),
  list.toSorted((a, b) => b - a),
  list.with(1, 0),
  list.with(-1, 0),
  list,
]

async function callAll() {
  const list = [3, 1, 2, 10]
  const signal = AbortSignal.timeout(1)
  signal.throwIfAborted()
  await new Promise((resolve) => signal.addEventListener('abort', resolve))
  expect(() => signal.throwIfAborted()).toThrow()
  const canvas = document.createElement('canvas').getContext('2d')!
  canvas.roundRect(2, 3, 40, 30, 8)
  canvas.fill()
  return {
    arrays: [callInArray(list), callInArray(Uint8Array.from(list) as unknown as number[])],
    spliced: [list.toSpliced(1, 2, 7, 8, 9), list.toSpliced(-1, 1), list],
    own: [Object.hasOwn({ a: undefined }, 'a'), Object.hasOwn({}, 'toString')],
    urls: [URL.canParse('https://example.com'), URL.canParse('example')],
    pixels: canvas.getImageData(0, 0, 50, 40).data,
  }
}

test('the application and all workers add the functions first', () => {
  const sources = import.meta.glob<string>(['../main.tsx', '../workers/*Worker.ts'], {
    query: '?raw',
    import: 'default',
    eager: true,
  })
  for (const [path, source] of Object.entries(sources)) expect(source, path).toMatch(/^import '.+utils\/polyfills'\n/)
})

test('the added functions do the same as those of the browser', async () => {
  const expected = await callAll()
  // Never restored, as each test file has its own page.
  for (const [owner, names] of ADDED) for (const name of names) Reflect.deleteProperty(owner, name)
  await import('./polyfills')
  expect(await callAll()).toEqual(expected)
})
