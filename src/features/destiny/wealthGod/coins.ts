const MAX_FALLING_COINS = 21
const BURST_COINS = 30
const BURST_MS = 1000

const randomBetween = (low: number, high: number) => low + Math.random() * (high - low)

function createCoin(className: string) {
  const coin = document.createElement('span')
  coin.textContent = '¥'
  coin.className = `absolute grid size-7 place-items-center rounded-full border border-gold bg-surface font-display text-gold text-small ${className}`
  return coin
}

/** Shows a coin for the duration of its animation. */
function animateCoin(layer: HTMLElement, coin: HTMLElement, frames: Keyframe[], timing: KeyframeAnimationOptions) {
  layer.append(coin)
  coin.animate(frames, { fill: 'both', ...timing }).onfinish = () => coin.remove()
}

/** Drops a coin from top to bottom; removes the oldest one if there are too many. */
export function addFallingCoin(layer: HTMLElement) {
  const falling = layer.querySelectorAll('.falling')
  if (falling.length >= MAX_FALLING_COINS) falling[0]!.remove()
  const coin = createCoin('falling -top-8')
  coin.style.left = `${randomBetween(0, 100)}%`
  const opacity = randomBetween(0.5, 1)
  animateCoin(
    layer,
    coin,
    [
      { transform: 'none', opacity },
      { transform: `translateY(${layer.clientHeight * 1.1}px) rotate(360deg)`, opacity },
    ],
    { duration: randomBetween(4000, 7000), delay: randomBetween(0, 2000) },
  )
}

/** Coins fly outwards from the centre. */
export function burstCoins(layer: HTMLElement) {
  for (let index = 0; index < BURST_COINS; index++) {
    const angle = (2 * Math.PI * index) / BURST_COINS
    const distance = randomBetween(200, 350)
    const x = Math.cos(angle) * distance
    const y = Math.sin(angle) * distance
    animateCoin(
      layer,
      createCoin('top-1/2 left-1/2'),
      [
        { transform: 'none', opacity: 1 },
        { transform: `translate(${x}px, ${y}px) rotate(${randomBetween(0, 360)}deg)`, opacity: 0 },
      ],
      { duration: BURST_MS, easing: 'ease-out' },
    )
  }
}
