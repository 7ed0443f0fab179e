import { useEffectEvent, useLayoutEffect } from 'react'
import { shellPlugin } from '@/platform/shell'

/**
 * What the phone's back key and the browser's back close: the newest of the open layers (a screen, a menu, a dialog).
 * Each layer has one entry in the browser's history, so back never leaves the application while something is open.
 */

type Layer = { close: () => void }

const layers: Layer[] = []
/** The place in the history at which the page stands, counted in entries of ours. */
let position = 0
let travelling = false
let settling = false

const readPosition = (state: unknown) => (state as { solvaneLayer?: number } | null)?.solvaneLayer ?? 0

/** Brings the history into line with the open layers, after all changes of the moment. */
function settleSoon() {
  if (settling) return
  settling = true
  queueMicrotask(() => {
    settling = false
    if (travelling) return
    while (position < layers.length) {
      position += 1
      history.pushState({ solvaneLayer: position }, '')
    }
    if (position > layers.length) {
      travelling = true
      history.go(layers.length - position)
    }
  })
}

function onPopState({ state }: PopStateEvent) {
  position = readPosition(state)
  if (travelling) travelling = false
  else if (position < layers.length) layers.at(-1)?.close()
  settleSoon()
}

interface AppPlugin {
  addListener(event: 'backButton', listener: () => void): unknown
  minimizeApp(): Promise<void>
}

/** Runs once, when the application starts: entries left by an earlier load belong to nothing that is open now. */
export function startBackStack() {
  position = readPosition(history.state)
  addEventListener('popstate', onPopState)
  settleSoon()
  // The shell leaves its back key to who listens to it.
  const app = shellPlugin<AppPlugin>('App')
  app?.addListener('backButton', () => (layers.length > 0 ? history.back() : void app.minimizeApp()))
}

/** While `active`, back calls `close`. */
export function useBack(active: boolean, close: () => void) {
  const onBack = useEffectEvent(close)
  // With the layer's first picture, so that no press of the key comes before it.
  useLayoutEffect(() => {
    if (!active) return
    const layer = { close: () => onBack() }
    layers.push(layer)
    settleSoon()
    return () => {
      layers.splice(layers.indexOf(layer), 1)
      settleSoon()
    }
  }, [active])
}
