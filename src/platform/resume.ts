import { shellPlugin } from './shell'

interface AppPlugin {
  addListener(event: 'resume', listener: () => void): unknown
}

/** Calls `listener` whenever the application returns to the foreground of the phone. */
export const onResume = (listener: () => void) => void shellPlugin<AppPlugin>('App')?.addListener('resume', listener)
