import { type ComponentType, use, useEffect, useEffectEvent, useReducer } from 'react'
import { toast } from './notices'
import { ScreenFailure } from './states'

type Part<Props> = {
  load: () => Promise<ComponentType<Props>>
  /** Gives nothing when the code could not be fetched. */
  loading?: Promise<ComponentType<Props> | undefined>
}

/**
 * A part of the interface whose code is fetched when it is first drawn. Without a connection that fails: a dialog then
 * says so and closes, a screen offers another try.
 */
export function lazyPart<Props extends object>(load: () => Promise<ComponentType<Props>>) {
  const part: Part<Props> = { load }
  return (props: Props) => <FetchedPart part={part} props={props} />
}

function FetchedPart<Props extends object>({ part, props }: { part: Part<Props>; props: Props }) {
  const [, drawAgain] = useReducer((count: number) => count + 1, 0)
  part.loading ??= part.load().catch((error) => void console.warn('A part could not be fetched:', error))
  const Component = use(part.loading)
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
