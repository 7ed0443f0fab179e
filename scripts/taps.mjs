// Measures how long a tap on a tile of the home tab takes until its screen is drawn, with the processor slowed four
// times. The first tap also fetches the screen, the second finds it there.
import { openBuiltApp } from './built-app.mjs'

const SLOWED = 4
const GOAL_MS = 100

const { page, nav, close } = await openBuiltApp()
const device = await page.context().newCDPSession(page)
await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })

/** From the tap to the frame after the one that holds the screen's heading. */
const timeTap = (tile) =>
  tile.evaluate(async (button) => {
    const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))
    const start = performance.now()
    button.click()
    while (!document.querySelector('.overlay-area h1')) await nextFrame()
    await nextFrame()
    return performance.now() - start
  })

const tiles = page.getByRole('navigation', { name: '快捷入口' }).getByRole('button')
const count = await tiles.count()
let slow = 0
for (let index = 0; index < count; index++) {
  const tile = tiles.nth(index)
  const name = await tile.innerText()
  const times = []
  for (let tap = 0; tap < 2; tap++) {
    times.push(await timeTap(tile))
    await page.waitForLoadState('networkidle')
    await page.goBack()
    await nav.waitFor()
  }
  if (times[1] > GOAL_MS) slow++
  console.log(`${times.map((time) => `${time.toFixed(0).padStart(5)} ms`).join('')}  ${name}`)
}
console.log(`${slow} of ${count} screens take longer than ${GOAL_MS} ms when they are there.`)
await close()
