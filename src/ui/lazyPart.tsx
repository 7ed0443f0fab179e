import { type ComponentType, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { ModalLayer } from './Modal'
import { toast } from './notices'
import { ScreenFailure, WaitingState } from './states'

type Part<Props> = {
  load: () => Promise<ComponentType<Props>>
  /** Resolves to `undefined` if the code could not be loaded. */
  loading?: Promise<ComponentType<Props> | undefined>
  loaded?: ComponentType<Props>
  opensAutomatically: boolean
}

type LazyOptions = {
  /** For a component that opens automatically: shows nothing until it is loaded, and retries automatically. */
  opensAutomatically?: boolean
}

/**
 * A screen or dialog whose code is loaded when it first renders, or earlier by `fetchParts`. While loading, it shows a
 * spinner. If loading fails, a dialog (with `onClose`) shows a toast and closes, and a screen offers to retry.
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { opensAutomatically = false }: LazyOptions = {},
) {
  const part: Part<Props> = { load, opensAutomatically }
  fetchWhenIdle(() => loadOnce(part))
  return (props: Props) => <PartView part={part} props={props} />
}

const queuedLoads: (() => Promise<unknown>)[] = []

export const fetchWhenIdle = (load: () => Promise<unknown>) => void queuedLoads.push(load)

/** For browsers without `requestIdleCallback`, such as Safari. */
const IDLE_DELAY_MS = 500

const waitUntilIdle = () =>
  new Promise<void>((resolve) => {
    if ('requestIdleCallback' in globalThis) requestIdleCallback(() => resolve())
    else setTimeout(resolve, IDLE_DELAY_MS)
  })

/** Loads all parts one after the other while the browser is idle, so that they open without delay, even offline. */
export async function fetchParts() {
  while (queuedLoads.length > 0) {
    await waitUntilIdle()
    await queuedLoads.shift()?.()
  }
}

async function tryToLoad<Props>(part: Part<Props>) {
  try {
    part.loaded = await part.load()
  } catch (error) {
    console.warn('A component could not be loaded:', error)
    part.loading = undefined
  }
  return part.loaded
}

function loadOnce<Props>(part: Part<Props>) {
  part.loading ??= tryToLoad(part)
  return part.loading
}

const AUTOMATIC_RETRY_MS = 5000

type PartProps<Props> = { part: Part<Props>; props: Props }

function PartView<Props extends object>({ part, props }: PartProps<Props>) {
  const [Loaded, setLoaded] = useState(() => part.loaded)
  const [failed, setFailed] = useState(false)
  // A layout effect, so that loading starts before the first paint.
  useLayoutEffect(() => {
    if (Loaded || failed) return
    let isUnmounted = false
    void loadOnce(part).then((Fetched) => {
      if (isUnmounted) return
      setLoaded(() => Fetched)
      setFailed(!Fetched)
    })
    return () => {
      isUnmounted = true
    }
  }, [part, Loaded, failed])
  useEffect(() => {
    if (!failed || !part.opensAutomatically) return
    const timer = setTimeout(() => setFailed(false), AUTOMATIC_RETRY_MS)
    return () => clearTimeout(timer)
  }, [part, failed])
  if (Loaded) return <Loaded {...props} />
  if (part.opensAutomatically) return null

  const { onClose, onBack } = props as { onClose?: () => void; onBack?: () => void }
  if (failed && onClose) {
    const leave = () => {
      onClose()
      // Loads again if this stays mounted: `onClose` may have closed only the topmost of several screens.
      setFailed(false)
    }
    return <Unavailable onClose={leave} />
  }
  if (failed) {
    return <ScreenFailure heading="没有加载出来，请检查网络" onBack={onBack} onRetry={() => setFailed(false)} />
  }
  if (!onClose) return <Opening />
  return (
    <ModalLayer label="正在打开" onDismiss={onClose}>
      <Opening />
    </ModalLayer>
  )
}

/** Appears only after 0.6 seconds, so that nothing flickers if loading is fast. */
const Opening = () => (
  <div className="appear-late my-auto grid min-h-[60dvh] place-content-center">
    <WaitingState text="正在打开" />
  </div>
)

function Unavailable({ onClose }: { onClose: () => void }) {
  const leave = useEffectEvent(() => {
    toast('没有加载出来，请检查网络', { tone: 'warning' })
    onClose()
  })
  useEffect(() => leave(), [])
  return null
}
