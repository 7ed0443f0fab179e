// Opens all tabs, screens and games of the built application in Chromium. Each must render, log no errors, have no
// serious accessibility problem, and show all of its text if the user has enlarged it.
import { readFileSync } from 'node:fs'
import { createRequire } from 'node:module'
import { listScreens, openBuiltApp } from './built-app.mjs'

const axeSource = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8')
const faults = []

async function checkPage(page, name) {
  let text = ''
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
  const lost = await page.evaluate(async () => {
    document.documentElement.style.fontSize = '200%'
    await new Promise((resolve) => requestAnimationFrame(() => requestAnimationFrame(resolve)))
    /** The left and right edge between which a text is visible, or can be scrolled into view. */
    const findRoom = (element) => {
      const room = { left: 0, right: innerWidth }
      for (let box = element; box && box !== document.body; box = box.parentElement) {
        const { overflowX } = getComputedStyle(box)
        if (overflowX === 'auto' || overflowX === 'scroll') break
        if (overflowX === 'visible') continue
        const { left, right } = box.getBoundingClientRect()
        room.left = Math.max(room.left, left)
        room.right = Math.min(room.right, right)
      }
      return room
    }
    const texts = document.createTreeWalker(document.body, NodeFilter.SHOW_TEXT)
    const found = []
    while (texts.nextNode()) {
      const { data, parentElement } = texts.currentNode
      if (
        !data.trim() ||
        parentElement.closest('svg, .sr-only, .truncate, .overflow-x-auto, .table-frame') ||
        !parentElement.checkVisibility()
      )
        continue
      const range = document.createRange()
      range.selectNodeContents(texts.currentNode)
      const { left, right } = range.getBoundingClientRect()
      const room = findRoom(parentElement)
      if (left < room.left - 1 || right > room.right + 1) found.push(data.trim().slice(0, 20))
    }
    document.documentElement.style.fontSize = ''
    return found
  })
  faults.push(...lost.map((text) => `${name}: large text is cut off: ${text}`))
}

let place = 'start'
const { page, nav, openScreen, closeScreen, close } = await openBuiltApp((error) => faults.push(`${place}: ${error}`))
// The content security policy blocks script tags, but not this.
await page.evaluate(axeSource)

for (const tab of await nav.getByRole('button').all()) {
  place = await tab.innerText()
  await tab.click()
  await page.waitForLoadState('networkidle')
  await checkPage(page, place)
  await checkLargeText(page, place)
}
const ids = listScreens()
for (const id of ids) {
  place = id
  await openScreen(id)
  await page.waitForLoadState('networkidle')
  await checkPage(page, id)
  await checkLargeText(page, id)
  await closeScreen()
}
await nav.getByText('休闲').click()
await page.getByRole('button', { name: /^展开全部游戏/ }).click()
const games = await page
  .locator('section', { has: page.getByRole('heading', { name: '精选游戏' }) })
  .getByRole('button')
  .filter({ hasText: /./, hasNotText: '精选游戏' })
  .all()
for (const game of games) {
  place = (await game.innerText()).split('\n')[0]
  await game.click()
  await nav.waitFor({ state: 'hidden' })
  await page.waitForLoadState('networkidle')
  await checkPage(page, place)
  await checkLargeText(page, place)
  await page.getByRole('button', { name: /^(返回|Back to Lobby)$/ }).click()
  await nav.waitFor()
}
await close()

if (faults.length > 0) {
  console.error(`${faults.length} faults in the built application:\n${faults.join('\n')}`)
  process.exit(1)
}
console.log(`Opened 5 tabs, ${ids.length} screens and ${games.length} games without faults.`)
