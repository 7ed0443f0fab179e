import { shellPlugin } from './shell'

/** The phone's step sensor. Where it lacks a method, calling that fails. */
export interface StepCounterPlugin {
  isAvailable(): Promise<{ available: boolean }>
  start(): Promise<void>
  stop(): Promise<void>
  /** The count since it was started, or one that only grows. */
  addListener(event: 'steps', listener: (update: { count?: unknown }) => void): unknown
  addListener(event: 'error', listener: (error?: { message?: string }) => void): unknown
}

export const getStepCounter = () => shellPlugin<StepCounterPlugin>('StepCounter')
