// Opens the built application in Chromium, as a person in China holds it.
import { chromium } from 'playwright'
import { preview } from 'vite'
import { findChromium } from './setup.mjs'

/** A fresh installation. `onError` hears what the page logs as an error, except that no model has a key yet. */
export async function openBuiltApp(onError = () => {}) {
  const server = await preview({ preview: { port: 0, host: '127.0.0.1' }, logLevel: 'error' })
  const browser = await chromium.launch({ executablePath: await findChromium() })
  const context = await browser.newContext({
    viewport: { width: 390, height: 844 },
    locale: 'zh-CN',
    timezoneId: 'Asia/Shanghai',
    reducedMotion: 'reduce',
  })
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
