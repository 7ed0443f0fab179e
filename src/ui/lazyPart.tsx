import { type ComponentType, use, useEffect, useEffectEvent, useReducer, useState } from 'react'
import { toast } from './notices'
import { ScreenFailure } from './states'

type Part<Props> = {
  load: () => Promise<ComponentType<Props>>
  /** Gives nothing when the code could not be fetched. */
  loading?: Promise<ComponentType<Props> | undefined>
  loaded?: ComponentType<Props>
}

/**
 * A part of the interface whose code is fetched when it is first drawn, or before that by `fetchParts`. Without a
 * connection that fails: a dialog then says so and closes, a screen offers another try.
 */
export function lazyPart<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const part: Part<Props> = { load }
  fetchWhenIdle(async () => {
    if (!(await fetchPart(part))) part.loading = undefined
  })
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
  }
  return part.loaded
}

function fetchPart<Props>(part: Part<Props>) {
  part.loading ??= loadPart(part)
  return part.loading
}

type PartProps<Props> = { part: Part<Props>; props: Props }

/** React holds back what a promise gives, even when it is there, so a part that was fetched before needs none. */
function DrawnPart<Props extends object>({ part, props }: PartProps<Props>) {
  const [Loaded] = useState(() => part.loaded)
  return Loaded ? <Loaded {...props} /> : <FetchedPart part={part} props={props} />
}

function FetchedPart<Props extends object>({ part, props }: PartProps<Props>) {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0)
  const Component = use(fetchPart(part))
  if (Component) return <Component {...props} />

  const forget = () => {
    part.loading = undefined
  }
  const retry = () => {
    forget()
    drawAgain()
  }
  const { onClose, onBack } = props as { onClose?: () => void; onBack?: () => void }
  if (onClose) return <Unavailable onClose={onClose} onLeave={forget} />
  return <ScreenFailure heading="没有加载出来，请检查网络" onBack={onBack} onRetry={retry} />
}

function Unavailable({ onClose, onLeave }: { onClose: () => void; onLeave: () => void }) {
  const leave = useEffectEvent(() => {
    toast('没有加载出来，请检查网络', { tone: 'warning' })
    onLeave()
    onClose()
  })
  useEffect(() => leave(), [])
  return null
}
