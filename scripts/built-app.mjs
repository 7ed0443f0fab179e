// Opens the built application in Chromium, with the settings of a phone in China.
import { readdirSync, readFileSync } from 'node:fs'
import { join } from 'node:path'
import { fileURLToPath } from 'node:url'
import { chromium } from 'playwright'
import { preview } from 'vite'
import { findChromium } from './setup.mjs'

/** As large as Steam's small cover images. */
const PICTURE = '<svg xmlns="http://www.w3.org/2000/svg" width="184" height="69"/>'

/** Replies to requests for outside services with empty data, so that no check uses the internet. */
function replyLocally(route) {
  const headers = { 'access-control-allow-origin': '*' }
  const isImage = route.request().resourceType() === 'image'
  if (isImage) return route.fulfill({ headers, contentType: 'image/svg+xml', body: PICTURE })
  return route.fulfill({ headers, contentType: 'application/json', body: '{}' })
}

/**
 * Returns the ids of all screens, for the event `solvane_open_overlay`. Reads them from the source code, as Node.js
 * can't import the tables of screens.
 */
export function listScreens() {
  const source = fileURLToPath(new URL('../src', import.meta.url))
  const areas = ['features', 'games'].flatMap((top) =>
    readdirSync(join(source, top), { withFileTypes: true })
      .filter((entry) => entry.isDirectory())
      .map((entry) => join(source, top, entry.name, 'overlays.tsx')),
  )
  return areas.flatMap((file) => {
    const [, table] = readFileSync(file, 'utf8').split('Overlays = {')
    return [...table.matchAll(/^ {2}(\w+): /gm)].map(([, id]) => id)
  })
}

/** Playwright needs this function of Chromium 105. The application doesn't get it: its scripts have other globals. */
async function addCheckVisibility(page) {
  const expression = 'Element.prototype.checkVisibility ??= function () { return this.getClientRects().length > 0 }'
  const session = await page.context().newCDPSession(page)
  session.on('Runtime.executionContextCreated', ({ context: { id, auxData } }) => {
    // Rejects if the page has navigated meanwhile; the next context then gets the function.
    if (!auxData.isDefault) session.send('Runtime.evaluate', { contextId: id, expression }).catch(() => {})
  })
  await session.send('Runtime.enable')
}

/**
 * Opens a fresh installation. Calls `onError` with each error that the page logs, except for missing API keys.
 * `launchOptions` can choose another browser than the one of the tests.
 */
export async function openBuiltApp(onError = () => {}, launchOptions) {
  const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
  const browser = await chromium.launch(launchOptions ?? { executablePath: await findChromium() })
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
  })
  // The SSH gateway has the address of the page, but isn't running here.
  const isOutsideService = ({ hostname, pathname }) => hostname !== '127.0.0.1' || pathname === '/api/ssh-gateway'
  await context.route(isOutsideService, replyLocally)
  const page = await context.newPage()
  await addCheckVisibility(page)
  page.on('console', (message) => {
    if (message.type() === 'error' && !message.text().includes('API Key')) onError(message.text())
  })
  page.on('pageerror', (error) => onError(error.message))
  await page.goto(server.resolvedUrls.local[0])
  const nav = page.getByRole('navigation', { name: '主导航' })
  await nav.waitFor()
  const openScreen = async (id) => {
    await page.evaluate((detail) => window.dispatchEvent(new CustomEvent('solvane_open_overlay', { detail })), { id })
    await nav.waitFor({ state: 'hidden' })
  }
  const closeScreen = async () => {
    await page.goBack()
    await nav.waitFor()
  }
  const close = async () => {
    await browser.close()
    await server.close()
  }
  return { page, nav, openScreen, closeScreen, close }
}
