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
afterEach(() => void vi.useRealTimers())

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
  const cancel = clock.after(100, run)
  cancel()
  vi.advanceTimersByTime(299)
  expect(run).not.toHaveBeenCalled()
  vi.advanceTimersByTime(1)
  expect(run).toHaveBeenCalledTimes(1)
})

class FakeWorker extends EventTarget {
  asked: { id: number; value: number }[] = []
  terminate = vi.fn()
  postMessage = (message: { id: number; value: number }) => void this.asked.push(message)
  reply = (id: number) => this.dispatchEvent(new MessageEvent('message', { data: { id, doubled: 2 * id } }))
}

test('matches replies to requests, and replaces a worker that does not reply', async () => {
  const workers: FakeWorker[] = []
  const clock = createGameClock()
  clock.start()
  const engine = createEngine<{ value: number }, { doubled: number }>(() => {
    workers.push(new FakeWorker())
    return workers.at(-1) as unknown as Worker
  }, clock)
  const [first, second] = [engine.ask({ value: 1 }, 500), engine.ask({ value: 2 }, 500)]
  workers[0]!.reply(2)
  workers[0]!.reply(1)
  expect((await first).doubled).toBe(2)
  expect((await second).doubled).toBe(4)

  const silent = expect(engine.ask({ value: 3 }, 500)).rejects.toThrow('did not reply')
  vi.advanceTimersByTime(500)
  await silent
  expect(workers[0]!.terminate).toHaveBeenCalled()

  const failed = expect(engine.ask({ value: 4 }, 500)).rejects.toThrow('no memory')
  workers[0]!.reply(3)
  workers[1]!.dispatchEvent(Object.assign(new Event('error'), { message: 'no memory' }))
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
  expect(await endGame({ record: async () => true })).toBe(true)
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.gomoku).toBe(5000)
  expect(log).toHaveBeenCalledTimes(2)
  log.mockRestore()
})
