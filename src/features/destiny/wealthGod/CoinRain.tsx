import { type RefObject, useEffect, useRef, useState } from 'react'
import { vibrate } from '@/platform/screenAndSound'
import { useWhileInView } from '@/ui/hooks/useWhileInView'
import { prefersReducedMotion } from '@/ui/reducedMotion'
import { addFallingCoin, burstCoins } from './coins'

const FIRST_COINS_MS = 12_000
const RITUAL_MS = 1000
const RITUAL_COINS = 15

/** Coins that fall behind the page: many in the first 12 seconds, then one every 3 seconds. */
export function CoinRain({ layer }: { layer: RefObject<HTMLDivElement | null> }) {
  const openedAt = useRef(Date.now())
  useWhileInView(() => {
    const sky = layer.current!
    if (prefersReducedMotion()) return () => {}
    const drop = () => addFallingCoin(sky)
    const first = setInterval(drop, 800)
    const enough = setTimeout(() => clearInterval(first), openedAt.current + FIRST_COINS_MS - Date.now())
    const further = setInterval(drop, 3000)
    return () => {
      clearInterval(first)
      clearTimeout(enough)
      clearInterval(further)
      sky.replaceChildren()
    }
  })
  return <div ref={layer} className="pointer-events-none fixed inset-0 -z-1 overflow-hidden" aria-hidden />
}

/** Returns a function that plays a coin animation, then calls `onReceived`. Until then, further calls do nothing. */
export function useReceiveWealthRitual(layer: RefObject<HTMLDivElement | null>, onReceived: () => void) {
  const [running, setRunning] = useState(false)
  // biome-ignore lint/correctness/useExhaustiveDependencies: a new `onReceived` must not restart it.
  useEffect(() => {
    if (!running) return
    const end = () => {
      setRunning(false)
      vibrate([50, 100, 50])
      onReceived()
    }
    if (prefersReducedMotion()) return end()
    const sky = layer.current!
    burstCoins(sky)
    for (let index = 0; index < RITUAL_COINS; index++) setTimeout(() => addFallingCoin(sky), index * 100)
    const ending = setTimeout(end, RITUAL_MS)
    return () => clearTimeout(ending)
  }, [running])
  return () => setRunning(true)
}
