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
  fetchWhenIdle(() => fetchPart(part))
  return (props: Props) => <DrawnPart part={part} props={props} />
}

const waiting: (() => Promise<unknown>)[] = []

export const fetchWhenIdle = (load: () => Promise<unknown>) => void waiting.push(load)

const untilIdle = () =>
  new Promise<void>((resolve) => {
    if ('requestIdleCallback' in globalThis) requestIdleCallback(() => resolve())
    else setTimeout(resolve, 500)
  })

/** Loads all parts one after the other while the browser is idle, so that they open without delay, even offline. */
export async function fetchParts() {
  while (waiting.length > 0) {
    await untilIdle()
    await waiting.shift()?.()
  }
}

async function loadPart<Props>(part: Part<Props>) {
  try {
    part.loaded = await part.load()
  } catch (error) {
    console.warn('A component could not be loaded:', error)
    part.loading = undefined
  }
  return part.loaded
}

function fetchPart<Props>(part: Part<Props>) {
  part.loading ??= loadPart(part)
  return part.loading
}

const UNASKED_AGAIN_MS = 5000

type PartProps<Props> = { part: Part<Props>; props: Props }

function DrawnPart<Props extends object>({ part, props }: PartProps<Props>) {
  const [Loaded, setLoaded] = useState(() => part.loaded)
  const [failed, setFailed] = useState(false)
  useLayoutEffect(() => {
    if (Loaded || failed) return
    let left = false
    void fetchPart(part).then((Fetched) => {
      if (left) return
      setLoaded(() => Fetched)
      setFailed(!Fetched)
    })
    return () => {
      left = true
    }
  }, [part, Loaded, failed])
  useEffect(() => {
    if (!failed || !part.opensAutomatically) return
    const timer = setTimeout(() => setFailed(false), UNASKED_AGAIN_MS)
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
