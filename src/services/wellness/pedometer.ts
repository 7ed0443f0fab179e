/** Computes the day's steps, distance, calories and active minutes from the phone's step counter. */

import { requestAndroidPermission } from '@/platform/permissions'
import { onResume } from '@/platform/resume'
import { getStepCounter, type StepCounterPlugin } from '@/platform/stepCounter'
import { getDateKey, MINUTE_MS } from '@/utils/days'
import { clamp } from '@/utils/numbers'
import { bodyMetrics, getBodySize } from './bodyMetrics'
import { type PedometerDay, readPedometerDay, storedPedometerDay } from './pedometerDays'

export type PedometerData = Readonly<
  PedometerDay & {
    /** Steps per minute, and the speed, between the last two updates. */
    cadenceSpm: number
    speedKph: number
    /** Whether the phone counts steps; `undefined` until that is known. */
    isAvailable?: boolean
    /** Why the phone doesn't count steps. */
    error: string | null
    stepLengthMeters?: number
  }
>

export const PEDOMETER_UPDATE_EVENT = 'solvane:pedometerUpdate'

const DEFAULT_STRIDE_METERS = 0.7
const MIN_STRIDE_METERS = 0.45
const MAX_STRIDE_METERS = 0.95
const STRIDE_PER_HEIGHT = 0.415

/** Estimates the length of a step from the body height. */
export const strideLengthMeters = (heightCm: number | undefined) =>
  heightCm ? clamp((heightCm * STRIDE_PER_HEIGHT) / 100, MIN_STRIDE_METERS, MAX_STRIDE_METERS) : DEFAULT_STRIDE_METERS

const KCAL_PER_KG_AND_KM = 1.036

export const walkingCaloriesKcal = (meters: number, weightKg = 0) => KCAL_PER_KG_AND_KM * weightKg * (meters / 1000)

const ACTIVITY_PERMISSION = 'android.permission.ACTIVITY_RECOGNITION'
export const PERMISSION_DENIED = '需要“身体活动”权限才能记录步数，请在设置中开启'
/** The shell's plugins may become available only some time after the page has loaded. */
const MAX_RETRIES = 20
const RETRY_MS = 300
/** Ignores more steps than this after a time in the background: they are not plausible. */
const MAX_BACKGROUND_STEPS = 10_000
/** Minutes with fewer steps don't count as active. */
const ACTIVE_CADENCE_SPM = 60
/** The permission dialog itself causes a resume event when it closes, which must not open the dialog again. */
const RECONNECT_PAUSE_MS = 1000

const createEmptyDay = (): PedometerDay => ({
  steps: 0,
  distanceMeters: 0,
  caloriesKcal: 0,
  activeMinutes: 0,
  timestamp: Date.now(),
})

export class PedometerService {
  private static instance: PedometerService | undefined
  static getInstance() {
    PedometerService.instance ??= new PedometerService()
    return PedometerService.instance
  }

  private dateKey = getDateKey()
  private data: PedometerData = {
    ...(readPedometerDay(this.dateKey) ?? createEmptyDay()),
    cadenceSpm: 0,
    speedKph: 0,
    error: null,
  }
  private started = false
  /** Whether the plugin was found. The permission may still be missing. */
  private connected = false
  private connecting = false
  private connectEndedAt = 0
  private retries = 0
  private counter: StepCounterPlugin | undefined
  /** The phone's own count at the last update. It grows over days, and begins again at 0 after a reset. */
  private lastCount = 0
  private isFirstUpdate = true
  /** Time of the last update, except for the first one after each start and those after a reset of the counter. */
  private lastUpdateAt = 0

  getCurrentData = () => this.data

  /** Today's steps; `undefined` if the counter doesn't work and none were counted before. */
  getKnownSteps() {
    // Just after midnight, `data` may still be that of yesterday.
    const steps = this.dateKey === getDateKey() ? this.data.steps : 0
    return this.data.isAvailable || steps > 0 ? steps : undefined
  }

  start() {
    if (this.started) return
    this.started = true
    onResume(() => {
      this.checkDayTransition()
      if (!this.connecting && Date.now() - this.connectEndedAt > RECONNECT_PAUSE_MS) void this.connect()
    })
    void this.connect()
  }

  /** Also connects if the plugin was missing when the application started. */
  refresh = () => {
    this.checkDayTransition()
    if (!this.connected) void this.connect()
    this.change({})
  }

  /** Starts a new day if the date has changed. */
  checkDayTransition() {
    const today = getDateKey()
    if (today === this.dateKey) return
    console.log(`Pedometer: Day transition detected from ${this.dateKey} to ${today}`)
    this.dateKey = today
    this.lastCount = 0
    this.isFirstUpdate = true
    const { isAvailable, error } = this.data
    // After a flight to the west, the new date may be a day that already has steps.
    const saved = readPedometerDay(today)
    this.data = { ...(saved ?? createEmptyDay()), cadenceSpm: 0, speedKph: 0, isAvailable, error }
    // Without a working counter, saved zeros would look like a measurement.
    if (isAvailable && !saved) this.save()
    this.change({})
  }

  private async connect() {
    const counter = getStepCounter()
    if (!counter) return this.waitForCounter()
    this.connected = true
    this.connecting = true
    try {
      const isAllowed = await requestAndroidPermission(ACTIVITY_PERMISSION)
      if (!isAllowed) return this.fail(PERMISSION_DENIED)
      this.listenTo(counter)
      await this.startUpdates(counter)
    } catch (error) {
      this.fail((error as Error | undefined)?.message || 'Pedometer init error')
    } finally {
      this.connecting = false
      this.connectEndedAt = Date.now()
    }
  }

  private waitForCounter() {
    if (this.retries >= MAX_RETRIES) return this.fail('Pedometer plugin not found')
    this.retries += 1
    setTimeout(() => {
      if (!this.connected) void this.connect()
    }, RETRY_MS)
  }

  private listenTo(counter: StepCounterPlugin) {
    if (this.counter === counter) return
    this.counter = counter
    counter.addListener('steps', ({ count }) => this.processUpdate(count))
    counter.addListener('error', (error) => {
      console.error('Pedometer update error:', error)
      this.fail(error?.message || 'Pedometer error')
    })
  }

  /** Restarts the counter, as it then also reports the steps that were taken in the background. */
  private async startUpdates(counter: StepCounterPlugin) {
    // Rejects if the counter was never started.
    await counter.stop().catch(() => {})
    this.isFirstUpdate = true
    // If this check fails, `start` shows whether the counter works.
    const { available } = await counter.isAvailable().catch(() => ({ available: true }))
    if (!available) return this.fail('Step counter not available on this device')
    await counter.start()
    this.change({ isAvailable: true, error: null })
  }

  private processUpdate(count: unknown) {
    // Ignores updates without a count. If they were treated as 0, the next update would add the whole count.
    if (typeof count !== 'number' || !Number.isFinite(count)) return
    this.checkDayTransition()
    const added = count - this.lastCount
    const isFirst = this.isFirstUpdate
    // Without an earlier count, the first one may include steps of earlier days.
    const isPlausible = !isFirst || (this.lastCount > 0 && added < MAX_BACKGROUND_STEPS)
    this.isFirstUpdate = false
    this.lastCount = count
    if (added > 0 && isPlausible) this.addSteps(added)
    // The first count tells only how many steps were taken in the background, not when.
    if (!isFirst && added >= 0) this.lastUpdateAt = Date.now()
    this.change({ isAvailable: true, error: null })
  }

  private addSteps(added: number) {
    const { heightCm, weightKg } = getBodySize(bodyMetrics.read())
    const now = Date.now()
    const stride = strideLengthMeters(heightCm)
    const distanceMeters = this.data.distanceMeters + added * stride
    this.data = {
      ...this.data,
      ...this.measurePace(added, stride, now - this.lastUpdateAt),
      steps: this.data.steps + added,
      distanceMeters,
      caloriesKcal: walkingCaloriesKcal(distanceMeters, weightKg),
      timestamp: now,
      stepLengthMeters: stride,
    }
    this.save()
  }

  private measurePace(added: number, stride: number, elapsedMs: number) {
    if (this.lastUpdateAt === 0 || elapsedMs <= 0) return {}
    const minutes = elapsedMs / MINUTE_MS
    const cadenceSpm = added / minutes
    return {
      cadenceSpm,
      // Metres per millisecond are kilometres per second.
      speedKph: ((added * stride) / elapsedMs) * 3600,
      activeMinutes: this.data.activeMinutes + (cadenceSpm >= ACTIVE_CADENCE_SPM ? minutes : 0),
    }
  }

  private async save() {
    const { steps, distanceMeters, caloriesKcal, activeMinutes } = this.data
    const day = { steps, distanceMeters, caloriesKcal, activeMinutes, timestamp: Date.now() }
    const isSaved = await storedPedometerDay(this.dateKey).write(day)
    if (!isSaved) console.error('Failed to save pedometer data')
  }

  private fail = (error: string) => this.change({ isAvailable: false, error })

  /** Changes the data, and notifies the listeners, even if `status` is empty. */
  private change(status: Partial<PedometerData>) {
    this.data = { ...this.data, ...status }
    dispatchEvent(new CustomEvent(PEDOMETER_UPDATE_EVENT, { detail: this.data }))
  }
}
