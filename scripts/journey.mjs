// End-to-end test of a user's first day: opens screens and returns, enters a birth date, exports a backup, deletes
// everything and restores the backup.
import assert from 'node:assert/strict'
import { openBuiltApp } from './built-app.mjs'

const { page, nav, closeScreen, close } = await openBuiltApp((error) => assert.fail(error))
const tap = (name, role = 'button') => page.getByRole(role, { name }).click()
const sampleNotice = page.getByText('当前是示例资料')
const openUserPage = async (name) => {
  await nav.getByRole('button', { name: '用户' }).click()
  await page.getByRole('navigation', { name: '用户中心' }).getByRole('button', { name }).click()
}
const waitForRestart = () => page.waitForEvent('load')
/** The zodiac sign of the birth date that is entered below. */
const zodiacSign = page.getByText('狮子座').first()

// The second tap of a double tap must not reach the screen that the first one opened: the calendar stays on today.
const today = await page.evaluate(() => new Date().getDate())
await page
  .getByRole('navigation', { name: '快捷入口' })
  .getByRole('button', { name: '黄历择吉' })
  .dblclick({ delay: 30 })
await page.locator('.overlay-area').getByText(`月${today}日`).first().waitFor()
await closeScreen()

await tap('打开时间感知仪表板')
await nav.waitFor({ state: 'hidden' })
await closeScreen()

await sampleNotice.click()
await page.getByLabel(/出生日期/).fill('1992-08-01')
await tap('女', 'radio')
await tap('保存配置')
await sampleNotice.waitFor({ state: 'hidden' })
await openUserPage('用户面板')
await zodiacSign.waitFor()

await openUserPage('数据/知识')
const download = page.waitForEvent('download')
await tap('导出')
const backup = await (await download).path()

await tap('清空')
await Promise.all([waitForRestart(), tap('清空数据')])
await sampleNotice.waitFor()

await openUserPage('数据/知识')
const chooser = page.waitForEvent('filechooser')
await tap('导入')
await Promise.all([waitForRestart(), (await chooser).setFiles(backup)])
await openUserPage('用户面板')
await zodiacSign.waitFor()

await close()
console.log('First day passed: the birth date was restored from the backup.')
