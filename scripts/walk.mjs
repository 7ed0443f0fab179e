// Opens all tabs, screens and games of the built application in Chromium. Each must render, log no errors, have no
// serious accessibility problem, and show all of its text if the user has enlarged it.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { listScreens, openBuiltApp } from './built-app.mjs'

const axeSource = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')

/** Drawings, hidden texts, and boxes that scroll or may cut off their text. */
const MAY_BE_CUT_OFF = 'svg, .sr-only, .truncate, .overflow-x-auto, .table-frame'

const faults = []

async function checkPage(page, name) {
  let text = ''
  // Waits up to five seconds.
  for (let tries = 0; tries < 50 && !text; tries++) {
    text = (await page.locator('#root').innerText()).trim()
    if (!text) await page.waitForTimeout(100)
  }
  if (!text) faults.push(`${name}: nothing is rendered`)
  if (text.includes('这个页面出了点问题')) faults.push(`${name}: the screen failed`)
  const found = await page.evaluate(async () => {
    const { violations } = await window.axe.run(document, { resultTypes: ['violations'] })
    return violations
      .filter(({ impact }) => impact === 'serious' || impact === 'critical')
      .map(({ id, nodes }) => `${id} at ${nodes[0].target.join(' ')}`)
  })
  faults.push(...found.map((fault) => `${name}: ${fault}`))
}

/** Doubles the text size, as many users do, and finds texts that leave the screen or are cut off by a box. */
async function checkLargeText(page, name) {
  const cutOff = await page.evaluate(async (exceptions) => {
    document.documentElement.style.fontSize = '200%'
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))
    /** The left and right edge between which a text is visible, or can be scrolled into view. */
    const findVisibleRange = (element) => {
      const visible = { left: 0, right: innerWidth }
      for (let box = element; box && box !== document.body; box = box.parentElement) {
        const { overflowX } = getComputedStyle(box)
        if (overflowX === 'auto' || overflowX === 'scroll') break
        if (overflowX === 'visible') continue
        const { left, right } = box.getBoundingClientRect()
        visible.left = Math.max(visible.left, left)
        visible.right = Math.min(visible.right, right)
      }
      return visible
    }
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    const found = []
    while (texts.nextNode()) {
      const { data, parentElement } = texts.currentNode
      const text = data.trim()
      if (!text || parentElement.closest(exceptions) || !parentElement.checkVisibility()) continue
      const range = document.createRange()
      range.selectNodeContents(texts.currentNode)
      const { left, right } = range.getBoundingClientRect()
      const visible = findVisibleRange(parentElement)
      // Positions may be rounded by a pixel.
      if (left < visible.left - 1 || right > visible.right + 1) found.push(text.slice(0, 20))
    }
    document.documentElement.style.fontSize = ''
    return found
  }, MAY_BE_CUT_OFF)
  faults.push(...cutOff.map((text) => `${name}: large text is cut off: ${text}`))
}

let currentPage = 'start'
const { page, nav, openScreen, closeScreen, close } = await openBuiltApp((error) =>
  faults.push(`${currentPage}: ${error}`),
)
// The content security policy blocks script tags, but not this.
await page.evaluate(axeSource)

const tabs = await nav.getByRole('button').all()
for (const tab of tabs) {
  currentPage = await tab.innerText()
  await tab.click()
  await page.waitForLoadState('networkidle')
  await checkPage(page, currentPage)
  await checkLargeText(page, currentPage)
}
const ids = listScreens()
for (const id of ids) {
  currentPage = id
  await openScreen(id)
  await page.waitForLoadState('networkidle')
  await checkPage(page, id)
  await checkLargeText(page, id)
  await closeScreen()
}
await nav.getByText('休闲').click()
await page.getByRole('button', { name: /^展开全部游戏/ }).click()
// Without the button of each favourite, which has no text, and the one that collapses the list.
const games = await page
  .locator('section', { has: page.getByRole('heading', { name: '精选游戏' }) })
  .getByRole('button')
  .filter({ hasText: /./, hasNotText: '精选游戏' })
  .all()
for (const game of games) {
  currentPage = (await game.innerText()).split('\n')[0]
  await game.click()
  await nav.waitFor({ state: 'hidden' })
  await page.waitForLoadState('networkidle')
  await checkPage(page, currentPage)
  await checkLargeText(page, currentPage)
  await page.getByRole('button', { name: /^(返回|Back to Lobby)$/ }).click()
  await nav.waitFor()
}
await close()

if (faults.length > 0) {
  console.error(`${faults.length} faults in the built application:\n${faults.join('\n')}`)
  process.exit(1)
}
console.log(`Opened ${tabs.length} tabs, ${ids.length} screens and ${games.length} games without faults.`)
