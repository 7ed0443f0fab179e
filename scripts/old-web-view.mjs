// Opens all tabs and screens of the built application in Chromium 92, which many phones in China still have as their web
// view. Each must be visible, throw no errors and have readable text. Then writes a chat message, plays two games, and
// undoes a restart.
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, mkdtempSync, renameSync, rmSync, writeFileSync } from 'node:fs'
import { homedir } from 'node:os'
import { join } from 'node:path'
import { brotliDecompressSync } from 'node:zlib'
import WebSocket from 'ws'
import { listScreens, serveBuiltApp } from './built-app.mjs'

const FOLDER = join(homedir(), '.cache/solvane')
const BROWSER = join(FOLDER, 'chromium-92')

/** Not installed with the other packages, as it has 50 MB and only runs on Linux. */
function installBrowser() {
  console.log('Fetching Chromium 92 ...')
  mkdirSync(FOLDER, { recursive: true })
  // Not shared with another run that may be fetching it, too.
  const cwd = mkdtempSync(join(FOLDER, 'fetching-'))
  try {
    const options = { cwd, maxBuffer: 2 ** 30, stdio: ['ignore', 'pipe', 'inherit'] }
    const pack = ['pack', '--loglevel=error', '@sparticuz/chromium@92.0.0']
    const archive = String(execFileSync('npm', pack, options)).trim()
    const program = execFileSync('tar', ['xOf', archive, 'package/bin/chromium.br'], options)
    writeFileSync(join(cwd, 'chromium'), brotliDecompressSync(program), { mode: 0o755 })
    renameSync(join(cwd, 'chromium'), BROWSER)
  } finally {
    rmSync(cwd, { recursive: true })
  }
}

/** Runs in the page, and resolves to its faults. */
async function findFaults(ids) {
  const faults = []
  let place = 'start'
  const report = (fault) => faults.push(`${place}: ${fault}`)
  addEventListener('error', ({ message }) => report(message))
  addEventListener('unhandledrejection', ({ reason }) => report(reason))

  /** Resolves to the first truthy result. Rejects after ten seconds. */
  const waitFor = async (find, description = find) => {
    for (const start = Date.now(); Date.now() - start < 10_000; ) {
      await new Promise((resolve) => setTimeout(resolve, 20))
      const found = find()
      if (found) return found
    }
    throw new Error(`${place}: timed out waiting for ${description}`)
  }
  /** Taps the button whose label or text begins with `text`, once it is on the screen and nothing covers it. */
  const tap = async (text) => {
    const isNamed = ({ ariaLabel, textContent }) => (ariaLabel ?? textContent).trim().startsWith(text)
    const findTarget = () => {
      const button = [...document.querySelectorAll('button')].find(isNamed)
      button?.scrollIntoView({ block: 'center' })
      const { x, y, width, height } = button?.getBoundingClientRect() ?? {}
      const target = button && document.elementFromPoint(x + width / 2, y + height / 2)
      return button?.contains(target) && target
    }
    const target = await waitFor(findTarget, `"${text}" to be visible`)
    target.dispatchEvent(new MouseEvent('click', { bubbles: true }))
  }
  const findVisible = (selector) => document.elementFromPoint(innerWidth / 2, 60)?.closest(selector)
  const isLoaded = (page) => page?.textContent.trim() && !page.querySelector('.appear-late')
  /** Waits until an element that matches `selector` is loaded and visible at the top of the page, and checks it. */
  const check = async (selector) => {
    const page = await waitFor(() => isLoaded(findVisible(selector)) && findVisible(selector))
    if (page.textContent.includes('这个页面出了点问题')) report('the screen failed')
    for (const element of page.querySelectorAll('*')) {
      const { color, backgroundColor } = getComputedStyle(element)
      if (color === backgroundColor && element.textContent.trim()) report(`unreadable text: ${element.textContent}`)
    }
  }
  const open = (id) => {
    place = id
    dispatchEvent(new CustomEvent('solvane_open_overlay', { detail: { id } }))
    return check('.overlay-area')
  }

  const close = () => {
    history.back()
    return waitFor(() => !document.querySelector('.overlay-area'), 'the screen to close')
  }

  const nav = await waitFor(() => document.querySelector('nav[aria-label="主导航"]'))
  for (const tab of nav.querySelectorAll('button')) {
    place = tab.textContent
    tab.click()
    await check('#root')
  }
  for (const id of ids) {
    await open(id)
    await close()
  }

  await open('agent_chat')
  const field = await waitFor(() => document.querySelector('textarea'))
  const height = field.clientHeight
  Object.getOwnPropertyDescriptor(HTMLTextAreaElement.prototype, 'value').set.call(field, '冬至\n'.repeat(5))
  field.dispatchEvent(new Event('input', { bubbles: true }))
  await waitFor(() => field.clientHeight > 2 * height, 'the message field to grow with its text')
  await close()

  await open('chess_arena')
  await tap('中国象棋')
  const board = await waitFor(() => document.querySelector('[aria-label="棋盘"]'))
  const readBoard = () => [...board.children].map(({ ariaLabel }) => ariaLabel).join()
  const start = readBoard()
  const [cannon, centre] = [7 * 9 + 1, 7 * 9 + 4]
  board.children[cannon].click()
  await waitFor(() => board.children[centre].ariaDisabled === 'false')
  board.children[centre].click()
  await waitFor(() => readBoard() !== start, 'a move in xiangqi')
  const moved = readBoard()
  await waitFor(() => readBoard() !== moved, "the computer's move in xiangqi")
  const position = readBoard()
  await tap('重开')
  await waitFor(() => readBoard() === start, 'a new game of xiangqi')
  await tap('撤销')
  await waitFor(() => readBoard() === position, 'the game before the restart')
  await close()

  place = '2048'
  await tap('休闲')
  await tap('展开全部游戏')
  await tap('2048')
  const readTiles = () => document.querySelector('.overlay-area [role="img"]')?.ariaLabel
  const tiles = await waitFor(readTiles)
  const keys = ['ArrowLeft', 'ArrowUp', 'ArrowRight']
  await waitFor(() => {
    dispatchEvent(new KeyboardEvent('keydown', { key: keys[0], code: keys.shift() }))
    return readTiles() !== tiles
  }, 'a move in 2048')
  await check('.overlay-area')
  return faults
}

if (process.platform !== 'linux' || process.arch !== 'x64') {
  console.log('Skipped the old web view: Chromium 92 is only available for Linux on x64.')
  process.exit()
}
if (!existsSync(BROWSER)) installBrowser()

const server = await serveBuiltApp()
const options = [
  '--headless',
  '--no-sandbox',
  '--no-zygote',
  '--disable-gpu',
  '--no-proxy-server',
  '--disable-ipc-flooding-protection', // allows more than 200 changes of the history in ten seconds
  '--window-size=390,844',
  '--host-resolver-rules=MAP * ~NOTFOUND, EXCLUDE 127.0.0.1',
  '--remote-debugging-port=0',
]
const browser = spawn(BROWSER, [...options, server.resolvedUrls.local[0]], { stdio: ['ignore', 'ignore', 'pipe'] })
process.on('exit', () => browser.kill())
let log = ''
let port
for await (const text of browser.stderr) {
  log += text
  port = /DevTools listening on ws:..127.0.0.1:(\d+)/.exec(log)?.[1]
  if (port) break
}
if (!port) throw new Error(`Chromium 92 doesn't start: ${log}`)

let page
while (page?.title !== 'Solvane') {
  const pages = await (await fetch(`http://127.0.0.1:${port}/json/list`)).json()
  page = pages.find(({ type }) => type === 'page')
}
const socket = new WebSocket(page.webSocketDebuggerUrl, { perMessageDeflate: false })
await once(socket, 'open')
socket.on('close', () => {
  throw new Error('Chromium 92 has crashed')
})
const expression = `(${findFaults})(${JSON.stringify(listScreens())})`
const params = { expression, awaitPromise: true, returnByValue: true }
socket.send(JSON.stringify({ id: 1, method: 'Runtime.evaluate', params }))
const [answer] = await once(socket, 'message')
const { result, exceptionDetails } = JSON.parse(answer).result
const faults = exceptionDetails ? [exceptionDetails.exception.description] : result.value
if (faults.length > 0) {
  console.error(`${faults.length} faults in Chromium 92:\n${faults.join('\n')}`)
  process.exit(1)
}
console.log('Opened all screens and played two games in Chromium 92 without faults.')
process.exit()
