/**
 * The phone's back key and the browser's back button close the newest open layer (a screen, a menu, a dialog). Each
 * layer has one entry in the browser history, so back never leaves the application while one is open.
 */

import { useEffectEvent, useLayoutEffect, useRef } from 'react'
import { shellPlugin } from '@/platform/shell'

type Layer = { close: () => void; openingNumber: number }

/** Sorted by `openingNumber`. */
const layers: Layer[] = []
let openingCount = 0
/** The current position in the browser history, counting only our entries. */
let position = 0
/** While `history.go` runs: its `popstate` event must not close a layer. */
let isNavigating = false
let isSyncQueued = false

const readPosition = (state: unknown) => (state as { solvaneLayer?: number } | null)?.solvaneLayer ?? 0

/** Adds or removes history entries until there is one per layer. Runs once for all layers that change together. */
function queueHistorySync() {
  if (isSyncQueued) return
  isSyncQueued = true
  queueMicrotask(() => {
    isSyncQueued = false
    if (isNavigating) return
    while (position < layers.length) {
      position += 1
      history.pushState({ solvaneLayer: position }, '')
    }
    if (position > layers.length) {
      isNavigating = true
      history.go(layers.length - position)
    }
  })
}

function onPopState({ state }: PopStateEvent) {
  position = readPosition(state)
  if (isNavigating) isNavigating = false
  else if (position < layers.length) layers.at(-1)?.close()
  queueHistorySync()
}

interface AppPlugin {
  addListener(event: 'backButton', listener: () => void): unknown
  minimizeApp(): Promise<void>
}

/** Runs once at startup. After a reload, goes back over the history entries of layers that are no longer open. */
export function startBackStack() {
  position = readPosition(history.state)
  addEventListener('popstate', onPopState)
  queueHistorySync()
  // With this listener, the shell no longer handles its back key itself.
  const app = shellPlugin<AppPlugin>('App')
  app?.addListener('backButton', () => {
    if (layers.length > 0) history.back()
    else void app.minimizeApp()
  })
}

/** While `active`, back calls `close`. */
export function useBack(active: boolean, close: () => void) {
  const onBack = useEffectEvent(close)
  // Stays while a screen is covered: React then restores inner layers before the outer ones, which opened earlier.
  const openingNumber = useRef<number>(undefined)
  // Before the layer is painted, so that back already closes it when the user first sees it.
  useLayoutEffect(() => {
    if (!active) {
      openingNumber.current = undefined
      return
    }
    openingNumber.current ??= openingCount++
    const layer = { close: () => onBack(), openingNumber: openingNumber.current }
    layers.push(layer)
    layers.sort((first, second) => first.openingNumber - second.openingNumber)
    queueHistorySync()
    return () => {
      layers.splice(layers.indexOf(layer), 1)
      queueHistorySync()
    }
  }, [active])
}
