import type { ComponentType } from 'react'
import { lazyPart } from '@/ui/lazyPart'

const waiting: (() => Promise<unknown>)[] = []

/** A part of the frame that loads when it is first drawn, or earlier, while the application is idle. */
export function lazyScreen<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  waiting.push(load)
  return lazyPart(load)
}

/** Fetches what will probably be opened next, one after the other, so that a tap finds it there. */
export async function preloadScreens() {
  const isIdle = () =>
    new Promise<void>((resolve) => {
      if ('requestIdleCallback' in globalThis) requestIdleCallback(() => resolve())
      else setTimeout(resolve, 500)
    })
  for (const load of waiting.splice(0)) {
    await isIdle()
    await load().catch(() => {})
  }
}
