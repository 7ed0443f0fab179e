import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import { endGame } from './endGame'
import { createEngine } from './engine'
import { createGameClock } from './gameClock'
import { GameRecordsStore } from './gameRecords'

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('stopping the clock pauses the play time and all timers', () => {
  const clock = createGameClock()
  const run = vi.fn()
  clock.after(1000, run)
  clock.start()
  vi.advanceTimersByTime(700)
  clock.stop()
  vi.advanceTimersByTime(60_000)
  expect(clock.now()).toBe(700)
  clock.start()
  vi.advanceTimersByTime(299)
  expect(run).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(run).toHaveBeenCalledTimes(1)
})

test('a cancelled timer of the clock never runs', () => {
  const clock = createGameClock()
  const run = vi.fn()
  clock.start()
  const cancel = clock.after(100, run)
  cancel()
  vi.advanceTimersByTime(1000)
  expect(run).not.toHaveBeenCalled()
})

class FakeWorker extends EventTarget {
  terminate = vi.fn()
  postMessage = () => {}
  /** The ids of requests begin at 1, as do the values in these tests. */
  reply = (id: number) => this.dispatchEvent(new MessageEvent('message', { data: { id, doubled: 2 * id } }))
}

function startEngine() {
  const workers: FakeWorker[] = []
  const clock = createGameClock()
  clock.start()
  const createWorker = () => {
    workers.push(new FakeWorker())
    return workers.at(-1) as unknown as Worker
  }
  const engine = createEngine<{ value: number }, { doubled: number }>(createWorker, clock)
  return { workers, ask: (value: number) => engine.ask({ value }, 500) }
}

test('matches the replies of an engine to the requests, in whatever order they arrive', async () => {
  const { workers, ask } = startEngine()
  const [first, second] = [ask(1), ask(2)]
  workers[0]!.reply(2)
  workers[0]!.reply(1)
  expect((await first).doubled).toBe(2)
  expect((await second).doubled).toBe(4)
})

test('replaces a worker that does not reply in time, and ignores its late reply', async () => {
  const { workers, ask } = startEngine()
  const silent = expect(ask(1)).rejects.toThrow('did not reply')
  vi.advanceTimersByTime(500)
  await silent
  expect(workers[0]!.terminate).toHaveBeenCalled()

  const next = ask(2)
  workers[0]!.reply(1)
  workers[1]!.reply(2)
  expect((await next).doubled).toBe(4)
})

test('rejects a request if the worker throws', async () => {
  const { workers, ask } = startEngine()
  const failed = expect(ask(1)).rejects.toThrow('no memory')
  workers[0]!.dispatchEvent(Object.assign(new Event('error'), { message: 'no memory' }))
  await failed
})

test('runs all steps at the end of a game, even if some fail', async () => {
  const log = vi.spyOn(console, 'error').mockImplementation(() => {})
  const fail = () => {
    throw new Error('no room')
  }
  const [report, show] = [vi.fn(), vi.fn()]
  const recorded = endGame({ record: fail, gameId: 'gomoku', playedMs: 5000, statistics: fail, report, show })
  expect(report).toHaveBeenCalledBefore(show)
  expect(await recorded).toBe(false)
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.gomoku).toBe(5000)
  expect(log).toHaveBeenCalledTimes(2)
})

test('resolves to `true` if the record of a finished game was saved', async () => {
  expect(await endGame({ record: async () => true })).toBe(true)
})
