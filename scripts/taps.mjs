// Measures how long a tap on the home tab takes until its screen or dialog is drawn, with the processor slowed four
// times: the first tap ever, and the second.
import { openBuiltApp } from './built-app.mjs'

const SLOWED = 4
const GOAL_MS = 100

const { page, nav, close } = await openBuiltApp()
const device = await page.context().newCDPSession(page)
await device.send('Emulation.setCPUThrottlingRate', { rate: SLOWED })

/** From the tap to the frame after the one that holds the heading. */
const timeTap = (target) =>
  target.evaluate(async (button) => {
    const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))
    const start = performance.now()
    button.click()
    while (!document.querySelector('.overlay-area h1, .drawer, .sheet h2')) await nextFrame()
    await nextFrame()
    return performance.now() - start
  })

const tiles = await page.getByRole('navigation', { name: '快捷入口' }).getByRole('button').all()
const targets = [...tiles, page.getByRole('button', { name: '菜单' }), page.getByText('当前是示例资料')]
let slow = 0
for (const tile of targets) {
  const name = (await tile.innerText()) || (await tile.getAttribute('aria-label'))
  const times = []
  for (let tap = 0; tap < 2; tap++) {
    times.push(await timeTap(tile))
    await page.waitForLoadState('networkidle')
    await page.goBack()
    await nav.waitFor()
  }
  if (Math.max(...times) > GOAL_MS) slow++
  console.log(`${times.map((time) => `${time.toFixed(0).padStart(5)} ms`).join('')}  ${name}`)
}
console.log(`${slow} of ${targets.length} taps take longer than ${GOAL_MS} ms.`)
await close()
