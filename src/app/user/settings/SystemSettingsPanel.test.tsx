import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { readSettings } from '@/services/settings'
import { SystemSettingsPanel } from './SystemSettingsPanel'

const ignore = () => {}
const setters = {
  setUseAIInterpretation: ignore,
  setSelectedAIModelId: ignore,
  setDebugEnabled: ignore,
  setHomeTimeAwareEnabled: ignore,
  setHomeBiorhythmEnabled: ignore,
  setAutoUpdateEnabled: ignore,
}

test('marks proxy settings that have not been saved, and keeps them for the next time', async () => {
  const screen = await render(<SystemSettingsPanel {...readSettings()} {...setters} />)
  const row = screen.getByRole('button', { name: /^代理设置/ })
  await expect.element(row).toHaveTextContent(/关闭$/)
  await row.click()
  await screen.getByRole('switch', { name: '启用代理' }).click()
  await screen.getByRole('button', { name: '关闭' }).click()
  await expect.element(row).toHaveTextContent('系统代理（未保存）')
  await row.click()
  await screen.getByRole('button', { name: '保存配置' }).click()
  await expect.element(row).toHaveTextContent(/系统代理$/)
})
