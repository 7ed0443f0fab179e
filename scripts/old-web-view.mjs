// Opens all tabs and screens of the built application in Chromium 92, which many phones in China still have as their web
// view. Each must be visible, throw no errors and have readable text, and a toast must be at the bottom of the screen.
import { execFileSync, spawn } from 'node:child_process'
import { once } from 'node:events'
import { existsSync, mkdirSync, renameSync, rmSync, writeFileSync } from 'node:fs'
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
  const options = { cwd: FOLDER, maxBuffer: 2 ** 30 }
  const archive = String(execFileSync('npm', ['pack', '--silent', '@sparticuz/chromium@92.0.0'], options)).trim()
  const program = execFileSync('tar', ['xOf', archive, 'package/bin/chromium.br'], options)
  writeFileSync(`${BROWSER}.part`, brotliDecompressSync(program), { mode: 0o755 })
  renameSync(`${BROWSER}.part`, BROWSER)
  rmSync(join(FOLDER, archive))
}

/** Runs in the page, and resolves to its faults. */
async function findFaults(ids) {
  const faults = []
  let place = 'start'
  const report = (fault) => faults.push(`${place}: ${fault}`)
  addEventListener('error', ({ message }) => report(message))
  addEventListener('unhandledrejection', ({ reason }) => report(reason))

  /** Resolves to the first truthy result. Rejects after ten seconds. */
  const waitFor = async (find) => {
    for (const start = Date.now(); Date.now() - start < 10_000; ) {
      await new Promise((resolve) => setTimeout(resolve, 20))
      const found = find()
      if (found) return found
    }
    throw new Error(`${place}: timed out waiting for ${find}`)
  }
  const findButton = (text) =>
    [...document.querySelectorAll('button')].find(({ textContent }) => textContent.trim() === text)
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

  const nav = await waitFor(() => document.querySelector('nav[aria-label="主导航"]'))
  for (const tab of nav.querySelectorAll('button')) {
    place = tab.textContent
    tab.click()
    await check('#root')
  }
  for (const id of ids) {
    await open(id)
    history.back()
    await waitFor(() => !document.querySelector('.overlay-area'))
  }
  await open('goals')
  findButton('Reflect').click()
  ;(await waitFor(() => findButton('AI 总结'))).click()
  const toast = await waitFor(() => document.querySelector('.toast'))
  const { top, bottom } = toast.getBoundingClientRect()
  if (top < innerHeight / 2 || bottom > innerHeight) report('the toast is not at the bottom of the screen')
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
  '--force-prefers-reduced-motion',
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
console.log('Opened all tabs and screens in Chromium 92 without faults.')
process.exit()
