// npm run taps: measures the time from a tap until its screen or dialog is visible, for the first tap and the second,
// with the CPU slowed down four times. On a fresh installation it opens the screens of the home tab; with a year of
// records, it opens the pages that list them, and adds a food.
import { openBuiltApp } from './built-app.mjs'
import { createYearOfRecords } from './year-of-records.mjs'

const CPU_SLOWDOWN = 4
const GOAL_MS = 100
const SECOND_TAP_MS = 600
const TIMEOUT_MS = 20_000

const { page, nav, openScreen, close } = await openBuiltApp()
const session = await page.context().newCDPSession(page)
await session.send('Emulation.setCPUThrottlingRate', { rate: CPU_SLOWDOWN })

/**
 * Taps an element, or opens a screen by its id. Returns the milliseconds until an element that matches the selector
 * `expected` has been painted.
 */
const measure = async (elementOrId, expected) =>
  page.evaluate(
    async ({ target, expected, timeout }) => {
      const nextFrame = () => new Promise((resolve) => requestAnimationFrame(resolve))
      const start = performance.now()
      if (typeof target === 'string') {
        dispatchEvent(new CustomEvent('solvane_open_overlay', { detail: { id: target } }))
      } else target.click()
      while (!document.querySelector(expected)) {
        if (performance.now() - start > timeout) throw new Error(`"${expected}" did not appear.`)
        await nextFrame()
      }
      await nextFrame()
      return performance.now() - start
    },
    {
      target: typeof elementOrId === 'string' ? elementOrId : await elementOrId.elementHandle(),
      expected,
      timeout: TIMEOUT_MS,
    },
  )

let slowCount = 0
let measuredCount = 0
function report(name, times) {
  measuredCount++
  if (Math.max(...times) > GOAL_MS) slowCount++
  console.log(`${times.map((time) => `${time.toFixed(0).padStart(5)} ms`).join('')}  ${name}`)
}

const OPENED_SCREEN = '.overlay-area h1, .drawer, .sheet h2'

async function measureTwice(name, elementOrId) {
  const times = []
  for (let tap = 0; tap < 2; tap++) {
    times.push(await measure(elementOrId, OPENED_SCREEN))
    await page.waitForLoadState('networkidle')
    // Right after a change of screens, a tap would be ignored as the second half of a double tap.
    await page.waitForTimeout(SECOND_TAP_MS)
    if (typeof elementOrId === 'string') await page.getByRole('button', { name: '返回' }).click()
    // A tile of the home tab may also open a drawer or sheet, which has no such button.
    else await page.goBack()
    await nav.waitFor()
  }
  report(name, times)
}

const tiles = await page.getByRole('navigation', { name: '快捷入口' }).getByRole('button').all()
for (const tile of [...tiles, page.getByRole('button', { name: '菜单' }), page.getByText('当前是示例资料')])
  await measureTwice((await tile.innerText()) || (await tile.getAttribute('aria-label')), tile)

// Written directly into the application's database, which it reads when the page loads.
await page.evaluate(async (entries) => {
  const database = await new Promise((resolve) => {
    indexedDB.open('solvane_store').onsuccess = ({ target }) => resolve(target.result)
  })
  const transaction = database.transaction('entries', 'readwrite')
  for (const [key, value] of Object.entries(entries)) transaction.objectStore('entries').put(JSON.stringify(value), key)
  await new Promise((resolve) => {
    transaction.oncomplete = resolve
  })
}, createYearOfRecords())
await page.reload()
await nav.waitFor()
await page.waitForLoadState('networkidle')

console.log('\nWith a year of records:')
const PAGES = {
  exercise_tracking: '运动追踪',
  tasks: '日程清单',
  countdown_events: '倒数日',
  blood_pressure: '血压记录',
  weight_trend_detail: '体重趋势',
  diet_log: '饮食记录',
}
for (const [id, name] of Object.entries(PAGES)) await measureTwice(name, id)

await openScreen('diet_log')
const times = []
for (const food of ['苹果', '米饭']) {
  await page.getByRole('button', { name: '添加记录' }).click()
  await page.getByLabel('名称').fill(food)
  const add = page.getByRole('button', { name: /^添加 \(/ })
  await add.waitFor()
  times.push(await measure(add, 'body:not(:has(.sheet))'))
}
report('添加一种食物', times)

console.log(`${slowCount} of ${measuredCount} taps took longer than ${GOAL_MS} ms.`)
await close()
