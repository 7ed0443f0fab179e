const FALLING_AT_ONCE = 21
const BURST_COINS = 30
const BURST_MS = 1000

const drawIn = (low: number, high: number) => low + Math.random() * (high - low)

function createCoin(className: string) {
  const coin = document.createElement('span')
  coin.textContent = '¥'
  coin.className = `absolute grid size-7 place-items-center rounded-full border border-gold bg-surface font-display text-gold text-small ${className}`
  return coin
}

/** Shows a coin for the duration of its animation. */
function release(layer: HTMLElement, coin: HTMLElement, frames: Keyframe[], timing: KeyframeAnimationOptions) {
  layer.append(coin)
  coin.animate(frames, { fill: 'both', ...timing }).onfinish = () => coin.remove()
}

/** Drops a coin from top to bottom; removes the oldest one if there are too many. */
export function addFallingCoin(layer: HTMLElement) {
  const falling = layer.querySelectorAll('.falling')
  if (falling.length >= FALLING_AT_ONCE) falling[0]!.remove()
  const coin = createCoin('falling -top-8')
  coin.style.left = `${drawIn(0, 100)}%`
  const opacity = drawIn(0.5, 1)
  release(
    layer,
    coin,
    [
      { transform: 'none', opacity },
      { transform: `translateY(${layer.clientHeight * 1.1}px) rotate(360deg)`, opacity },
    ],
    { duration: drawIn(4000, 7000), delay: drawIn(0, 2000) },
  )
}

/** Coins fly outwards from the centre. */
export function burstCoins(layer: HTMLElement) {
  for (let index = 0; index < BURST_COINS; index++) {
    const turn = (2 * Math.PI * index) / BURST_COINS
    const distance = drawIn(200, 350)
    const [x, y] = [Math.cos(turn) * distance, Math.sin(turn) * distance]
    release(
      layer,
      createCoin('top-1/2 left-1/2'),
      [
        { transform: 'none', opacity: 1 },
        { transform: `translate(${x}px, ${y}px) rotate(${drawIn(0, 360)}deg)`, opacity: 0 },
      ],
      { duration: BURST_MS, easing: 'ease-out' },
    )
  }
}
