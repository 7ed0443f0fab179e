import { type ComponentType, useEffect, useEffectEvent, useLayoutEffect, useState } from 'react'
import { ModalLayer } from './Modal'
import { toast } from './notices'
import { ScreenFailure, WaitingState } from './states'

type Part<Props> = {
  load: () => Promise<ComponentType<Props>>
  /** Gives nothing when the code could not be fetched. */
  loading?: Promise<ComponentType<Props> | undefined>
  loaded?: ComponentType<Props>
  unasked: boolean
}

type LazyOptions = {
  /** It opens by itself, so nothing shows until it is there, and it is fetched again by itself. */
  unasked?: boolean
}

/**
 * A part of the interface whose code is fetched when it is first drawn, or before that by `fetchParts`. A tap on it is
 * answered at once: until it is there, a screen or a dialog says that it opens. Without a connection the dialog says so
 * and closes, and the screen offers another try.
 */
export function lazyPart<Props extends object>(
  load: () => Promise<ComponentType<Props>>,
  { unasked = false }: LazyOptions = {},
) {
  const part: Part<Props> = { load, unasked }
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

/** Fetches every part that was not opened yet, one after the other, so that it is there without a wait or a network. */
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
    console.warn('A part could not be fetched:', error)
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
    if (!failed || !part.unasked) return
    const timer = setTimeout(() => setFailed(false), UNASKED_AGAIN_MS)
    return () => clearTimeout(timer)
  }, [part, failed])
  if (Loaded) return <Loaded {...props} />
  if (part.unasked) return null

  const { onClose, onBack } = props as { onClose?: () => void; onBack?: () => void }
  if (failed && onClose) {
    const leave = () => {
      onClose()
      // For what this part shows besides, and still has to.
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

/** Shows only when something takes its time, so that all else opens without a flicker. */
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
