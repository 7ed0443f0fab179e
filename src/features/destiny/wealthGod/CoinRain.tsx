import { type RefObject, useEffect, useEffectEvent, useRef, useState } from 'react'
import { vibrate } from '@/platform/screenAndSound'
import { useWhileInView } from '@/ui/hooks/useWhileInView'
import { prefersReducedMotion } from '@/ui/reducedMotion'
import { addFallingCoin, burstCoins } from './coins'

const FIRST_COINS_MS = 12_000
const FIRST_COINS_INTERVAL_MS = 800
const COIN_INTERVAL_MS = 3000

const RITUAL_MS = 1000
const RITUAL_COINS = 15
const RITUAL_COIN_INTERVAL_MS = 100

/** Coins that fall behind the page: many in the first 12 seconds, then one every 3 seconds. */
export function CoinRain({ layer }: { layer: RefObject<HTMLDivElement | null> }) {
  const openedAt = useRef(Date.now())
  useWhileInView(() => {
    const container = layer.current!
    if (prefersReducedMotion()) return () => {}
    const addCoin = () => addFallingCoin(container)
    const firstCoins = setInterval(addCoin, FIRST_COINS_INTERVAL_MS)
    // Counted from the first opening, even if another screen has covered this one meanwhile.
    const endOfFirstCoins = setTimeout(() => clearInterval(firstCoins), openedAt.current + FIRST_COINS_MS - Date.now())
    const coins = setInterval(addCoin, COIN_INTERVAL_MS)
    return () => {
      clearInterval(firstCoins)
      clearTimeout(endOfFirstCoins)
      clearInterval(coins)
      container.replaceChildren()
    }
  })
  return <div ref={layer} className="pointer-events-none fixed inset-0 -z-1 overflow-hidden" aria-hidden />
}

/** Returns a function that plays a coin animation, then calls `onReceived`. Until then, further calls do nothing. */
export function useReceiveWealthRitual(layer: RefObject<HTMLDivElement | null>, onReceived: () => void) {
  const [isRunning, setIsRunning] = useState(false)
  const end = useEffectEvent(() => {
    setIsRunning(false)
    vibrate([50, 100, 50])
    onReceived()
  })
  useEffect(() => {
    if (!isRunning) return
    if (prefersReducedMotion()) return end()
    const container = layer.current!
    burstCoins(container)
    // Never cancelled: the last of these coins appear after the ritual has ended.
    for (let index = 0; index < RITUAL_COINS; index++) {
      setTimeout(() => addFallingCoin(container), index * RITUAL_COIN_INTERVAL_MS)
    }
    const ending = setTimeout(end, RITUAL_MS)
    return () => clearTimeout(ending)
  }, [isRunning, layer])
  return () => setIsRunning(true)
}
