import { shellPlugin } from './shell'

/** The phone's step sensor. Calls reject if the plugin lacks the method. */
export interface StepCounterPlugin {
  isAvailable(): Promise<{ available: boolean }>
  start(): Promise<void>
  stop(): Promise<void>
  /** Steps since a varying starting point; use differences. */
  addListener(event: 'steps', listener: (update: { count?: unknown }) => void): unknown
  addListener(event: 'error', listener: (error?: { message?: string }) => void): unknown
}

export const getStepCounter = () => shellPlugin<StepCounterPlugin>('StepCounter')
