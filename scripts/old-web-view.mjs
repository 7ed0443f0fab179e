// Opens all tabs and screens of the built application in Chromium 92, which many phones in China still have as their
// web view. Each must be visible, log no errors and have readable text. Then writes a chat message, plays two games,
// and undoes a restart.
import assert from 'node:assert/strict'
import { execFileSync } from 'node:child_process'
import { existsSync, mkdirSync, mkdtempSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { brotliDecompressSync } from 'node:zlib'
import { expect } from 'playwright/test'
import { listScreens, openBuiltApp } from './built-app.mjs'

const FOLDER = join(homedir(), '.cache/solvane')
const BROWSER = join(FOLDER, 'chromium-92')

/** Returns the name of the archive; `undefined` if it can't be fetched, such as without a network. */
function fetchArchive(options) {
  try {
    return String(execFileSync('npm', ['pack', '--loglevel=error', '@sparticuz/chromium@92.0.0'], options)).trim()
  } catch {
    return undefined
  }
}

/** Not installed with the other packages, as it has 50 MB and only runs on Linux. */
function installBrowser() {
  console.log('Fetching Chromium 92 ...')
  mkdirSync(FOLDER, { recursive: true })
  // Not shared with another run that may be fetching it, too.
  const cwd = mkdtempSync(join(FOLDER, 'fetching-'))
  try {
    const options = { cwd, maxBuffer: 2 ** 30, stdio: ['ignore', 'pipe', 'inherit'] }
    const archive = fetchArchive(options)
    if (!archive) return
    const program = execFileSync('tar', ['xOf', archive, 'package/bin/chromium.br'], options)
    writeFileSync(join(cwd, 'chromium'), brotliDecompressSync(program), { mode: 0o755 })
    renameSync(join(cwd, 'chromium'), BROWSER)
  } finally {
    rmSync(cwd, { recursive: true })
  }
}

if (process.platform !== 'linux' || process.arch !== 'x64') {
  console.log('Skipped the old web view: Chromium 92 is only available for Linux on x64.')
  process.exit()
}
if (!existsSync(BROWSER)) installBrowser()
if (!existsSync(BROWSER)) {
  console.log('Skipped the old web view: Chromium 92 could not be fetched.')
  process.exit()
}

let step = 'start'
process.on('exit', (code) => {
  if (code !== 0) console.error(`Failed in Chromium 92: ${step}`)
})

const { page, nav, openScreen, closeScreen, close } = await openBuiltApp((error) => assert.fail(error), {
  executablePath: BROWSER,
  // With a GPU process, this version often hangs while it opens a page.
  args: ['--disable-gpu'],
})
const tap = (name) => page.getByRole('button', { name }).first().click()

/**
 * Runs in the page. Returns `undefined` until an element that matches `selector` is visible at the top, and no longer
 * shows that it is loading (`.appear-late`).
 */
function findUnreadableTexts(selector) {
  const screen = document.elementFromPoint(innerWidth / 2, 60)?.closest(selector)
  if (!screen?.textContent.trim() || screen.querySelector('.appear-late')) return undefined
  const isUnreadable = (element) => {
    const { color, backgroundColor } = getComputedStyle(element)
    return color === backgroundColor && element.textContent.trim()
  }
  return [...screen.querySelectorAll('*')].filter(isUnreadable).map(({ textContent }) => textContent)
}
async function checkReadable(selector) {
  const texts = await page.waitForFunction(findUnreadableTexts, selector)
  assert.deepEqual(await texts.jsonValue(), [], 'unreadable texts')
}

for (const tab of await nav.getByRole('button').all()) {
  step = await tab.innerText()
  await tab.click()
  await checkReadable('#root')
}
for (const id of listScreens()) {
  step = id
  await openScreen(id)
  await checkReadable('.overlay-area')
  await closeScreen()
}

step = 'a chat message of five lines'
await openScreen('agent_chat')
const field = page.getByLabel('输入')
await field.fill('一\n二\n三\n四\n五')
assert.equal(await field.evaluate((area) => area.scrollHeight - area.clientHeight), 0, 'the field hides some lines')
await closeScreen()

step = 'a move in xiangqi'
await openScreen('chess_arena')
await page.getByLabel('难度').selectOption('难度：入门')
const getPoint = (row, column) =>
  page
    .getByLabel('棋盘')
    .getByRole('button')
    .nth(9 * row + column)
const cannon = getPoint(7, 1)
const target = getPoint(7, 4)
await cannon.click()
await target.click()
await expect(target).toHaveAccessibleName('e7，红炮')
step = "the computer's move in xiangqi"
await page.getByText('红方行棋').waitFor()
step = 'undo of a restart in xiangqi'
await tap('重开')
await expect(target).toHaveAccessibleName('e7，空')
const undo = page.getByRole('button', { name: '撤销' })
// Before the tap, which would scroll to the button.
await expect(undo).toBeInViewport({ ratio: 1 })
await undo.click()
await expect(target).toHaveAccessibleName('e7，红炮')
await closeScreen()

step = 'a move in 2048 with motion'
await page.emulateMedia({ reducedMotion: 'no-preference' })
await tap('休闲')
await tap('展开全部游戏')
await tap('2048')
const tiles = page.locator('.overlay-area').getByRole('img')
const tilesAtStart = await tiles.getAttribute('aria-label')
// From any start, at least one of these moves a tile.
for (const key of ['ArrowLeft', 'ArrowUp', 'ArrowRight']) await page.keyboard.press(key)
await expect(tiles).not.toHaveAttribute('aria-label', tilesAtStart)
await close()
console.log('Opened all screens and played two games in Chromium 92 without faults.')
