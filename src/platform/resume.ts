import { shellPlugin } from './shell'

interface AppPlugin {
  addListener(event: 'resume', listener: () => void): unknown
}

/** Hears whenever the application comes back to the foreground of the phone. */
export const onResume = (listener: () => void) => void shellPlugin<AppPlugin>('App')?.addListener('resume', listener)
