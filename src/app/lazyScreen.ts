import { type ComponentType, lazy } from 'react'
import { OVERLAYS } from './navigation/overlayTable'

const waiting: (() => Promise<unknown>)[] = []

/** A part of the frame that loads when it is first drawn, or earlier, while the application is idle. */
export function lazyScreen<Props>(load: () => Promise<ComponentType<Props>>) {
  waiting.push(load)
  return lazy(async () => ({ default: await load() }))
}

/** Fetches what can be opened next, one after the other, so that a tap finds it there, also without a network. */
export async function preloadScreens() {
  const isIdle = () =>
    new Promise<void>((resolve) => {
      if ('requestIdleCallback' in globalThis) requestIdleCallback(() => resolve())
      else setTimeout(resolve, 500)
    })
  for (const load of [...waiting.splice(0), ...Object.values(OVERLAYS).map(({ preload }) => preload)]) {
    await isIdle()
    await load().catch(() => {})
  }
}
