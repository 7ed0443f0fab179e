// Opens the built application in Chromium, with the settings of a phone in China.
import { chromium } from 'playwright'
import { preview } from 'vite'
import { findChromium } from './setup.mjs'

const PICTURE = '<svg xmlns="http://www.w3.org/2000/svg" width="184" height="69"/>'

/** Replies to requests for outside services with empty data, so that no check uses the internet. */
const answerHere = (route) =>
  route.fulfill({
    headers: { 'access-control-allow-origin': '*' },
    ...(route.request().resourceType() === 'image'
      ? { contentType: 'image/svg+xml', body: PICTURE }
      : { contentType: 'application/json', body: '{}' }),
  })

/** Opens a fresh installation. Calls `onError` with each error that the page logs, except for missing API keys. */
export async function openBuiltApp(onError = () => {}) {
  const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
  const browser = await chromium.launch({ executablePath: await findChromium() })
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
  })
  await context.route((url) => url.hostname !== '127.0.0.1' || url.pathname === '/api/ssh-gateway', answerHere)
  const page = await context.newPage()
  page.on('console', (message) => {
    if (message.type() === 'error' && !message.text().includes('API Key')) onError(message.text())
  })
  page.on('pageerror', (error) => onError(error.message))
  await page.goto(server.resolvedUrls.local[0])
  const nav = page.getByRole('navigation', { name: '主导航' })
  await nav.waitFor()
  const close = async () => {
    await browser.close()
    await server.close()
  }
  return { page, nav, close }
}
