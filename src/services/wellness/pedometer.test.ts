/*
 * Runs `PedometerService` against a simulated Android shell, with fake timers and a fixed date.
 * Each test prepares the store, permission or plugins before `start`, because the service reads
 * the saved day when it is constructed. After that, emitted counts, resume events and advanced
 * time drive it, and the results are read from its current data or from the store.
 */
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { PERMISSION_DENIED, PedometerService } from './pedometer'

/** Simulates a shell with a step counter. The tests change its plugins and emit its events. */
const shell = vi.hoisted(() => {
  // Holds one listener for each event name. A later registration replaces the earlier one, so
  // `steps` reaches the service that registered last.
  const listeners = new Map<string, (detail?: unknown) => void>()
  const addListener = (event: string, listener: (detail?: unknown) => void) => void listeners.set(event, listener)
  const state = { plugins: {} as Record<string, object>, granted: true, available: true }
  const plugins = {
    App: { addListener },
    Permissions: {
      check: async () => ({ granted: state.granted }),
      request: vi.fn(async () => ({ granted: state.granted })),
    },
    StepCounter: {
      addListener,
      // Reads `state` at the time of the call, so a test can change the answer after the service
      // has started.
      isAvailable: async () => ({ available: state.available }),
      start: async () => {},
      // Rejects even after a start. The service has to ignore this, or it would never get to
      // `start`.
      stop: async () => Promise.reject(new Error('never started')),
    },
  }
  return { state, plugins, emit: (event: string, detail?: unknown) => listeners.get(event)?.(detail) }
})
vi.mock('@/platform/shell', () => ({
  isAndroidShell: () => true,
  shellPlugin: (name: string) => shell.state.plugins[name],
}))

const TODAY = 'pedometer_data_2026-12-23'
/** Emits the phone's own count. The first one after a start is not added, as it includes steps of earlier days. */
const count = (steps: unknown) => shell.emit('steps', { count: steps })
const readStored = (key = TODAY) => JSON.parse(readText(key) ?? 'null')
const wait = (ms: number) => vi.advanceTimersByTimeAsync(ms)
/** Lets the service finish its calls of the plugins. */
const settle = () => wait(0)
/** A resume event right after the last connection is ignored: closing the permission dialog causes one. */
const comeBack = async () => {
  // Longer than the pause of one second that the service requires between the end of a connection
  // and the next one.
  await wait(5000)
  shell.emit('resume')
  await settle()
}

async function start() {
  const service = new PedometerService()
  service.start()
  await settle()
  return service
}

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers({ now: new Date(2026, 11, 23, 9) })
  vi.stubGlobal('dispatchEvent', vi.fn())
  vi.spyOn(console, 'log').mockImplementation(() => {})
  // Tests replace these values, so each one begins with a working counter and a granted
  // permission.
  Object.assign(shell.state, { plugins: shell.plugins, granted: true, available: true })
  shell.plugins.Permissions.request.mockClear()
})
afterEach(() => {
  vi.useRealTimers()
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

test('adds new steps to those already saved, also after the counter was reset', async () => {
  void writeText(TODAY, JSON.stringify({ steps: 1200, distanceMeters: 840, caloriesKcal: 0, activeMinutes: 3 }))
  const service = await start()
  const read = (steps: unknown) => {
    count(steps)
    return service.getCurrentData().steps
  }
  const afterReset = [10, 25]
  // 5000 only sets the base, 5030 adds 30, and `broken` leaves the base at 5030, so 5040 adds 10.
  // The reset to 10 adds nothing but becomes the new base, so 25 adds 15.
  expect([5000, 5030, 5030, 'broken', 5040, ...afterReset].map(read)).toEqual([
    1200, 1230, 1230, 1230, 1240, 1240, 1255,
  ])
  expect(readStored()).toMatchObject({ steps: 1255, activeMinutes: 3 })
})

test('computes distance, calories and active minutes from height, weight and time', async () => {
  void writeText('user_body_metrics', JSON.stringify({ height: '180', weight: 60 }))
  const service = await start()
  count(100)
  // Adds 10 steps but no pace, as there is no earlier update to measure the time from.
  count(110)
  await wait(60_000)
  // 120 steps in one minute reach the limit of 60 for an active minute; the 50 steps further below
  // don't.
  count(230)
  expect(service.getCurrentData()).toMatchObject({ steps: 130, cadenceSpm: 120, activeMinutes: 1 })
  // 180 cm × 0.415 / 100, which lies within the limits for a stride. 130 such steps are 97.11 m,
  // and 1.036 × 60 kg × 0.09711 km gives about 6.036 kcal.
  const strideMeters = 0.747
  expect(service.getCurrentData().distanceMeters).toBeCloseTo(130 * strideMeters)
  expect(service.getCurrentData().caloriesKcal).toBeCloseTo(6.036)
  await wait(60_000)
  count(280)
  expect(service.getCurrentData()).toMatchObject({ cadenceSpm: 50, activeMinutes: 1 })
})

test('adds steps taken in the background, unless there are implausibly many', async () => {
  const service = await start()
  count(1000)
  await comeBack()
  count(1800)
  expect(readStored().steps).toBe(800)
  await comeBack()
  // Exactly 10,000 more than before, which is already too many. The count still becomes the new
  // base, so the next update adds 1.
  count(11_800)
  count(11_801)
  expect(service.getCurrentData().steps).toBe(801)
})

test('starts a new day at midnight, and continues the old one if its date returns', async () => {
  const service = await start()
  count(1000)
  count(1500)
  vi.setSystemTime(new Date(2026, 11, 24, 0, 1))
  // No update has arrived since midnight, so the service still holds the data of the 23rd, but
  // must not report its 500 steps as today's.
  expect(service.getKnownSteps()).toBe(0)
  // The first count of a day only sets the base, so the 100 steps since the last update belong to
  // neither day.
  count(1600)
  expect(readStored('pedometer_data_2026-12-24').steps).toBe(0)
  count(1610)
  expect(service.getCurrentData().steps).toBe(10)
  expect(readStored().steps).toBe(500)

  // After a flight to the west, the date is that of the day before.
  vi.setSystemTime(new Date(2026, 11, 23, 18))
  // Loads the 500 saved steps and sets the base again; only the next count adds 30.
  count(1620)
  count(1650)
  expect(readStored().steps).toBe(530)
})

test('reports a denied permission, and requests it again only when the user comes back later', async () => {
  shell.state.granted = false
  const service = await start()
  expect(service.getCurrentData()).toMatchObject({ isAvailable: false, error: PERMISSION_DENIED })
  // Neither call may ask again: the resume comes too early, and `refresh` connects only if the
  // plugin wasn't found.
  shell.emit('resume')
  service.refresh()
  await settle()
  expect(shell.plugins.Permissions.request).toHaveBeenCalledOnce()

  shell.state.granted = true
  await comeBack()
  expect(service.getCurrentData()).toMatchObject({ isAvailable: true, error: null })
})

test('saves no day with 0 steps while the permission is missing', async () => {
  shell.state.granted = false
  const service = await start()
  vi.setSystemTime(new Date(2026, 11, 24, 8))
  service.refresh()
  expect(readStored('pedometer_data_2026-12-24')).toBeNull()
})

test('waits six seconds for the plugin, and reports a missing or unavailable step counter', async () => {
  shell.state.plugins = {}
  const service = await start()
  // 20 retries at intervals of 300 ms end after 6000 ms, so no error may appear before that.
  await wait(5900)
  expect(service.getCurrentData().error).toBeNull()
  await wait(100)
  expect(service.getCurrentData().error).toBe('Pedometer plugin not found')

  shell.state.plugins = shell.plugins
  shell.state.available = false
  service.refresh()
  await settle()
  expect(service.getCurrentData().error).toBe('Step counter not available on this device')
})
