import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { steamDb } from '@/services/steam/steamDb'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { SteamPriceToolScreen } from './SteamPriceToolScreen'

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  await emptySteamDb()
})

test('lists a pasted library, and requests the missing data of its games', async () => {
  setSteamServices({ steamPrices: 'answers', steamStore: 'answers' })
  await steamDb.saveGamesBatch([{ id: 1, name: '别的游戏', currentPrice: 10 }])
  const screen = await render(<SteamPriceToolScreen onBack={() => {}} />)
  // Without a library, the tab shows the whole catalogue.
  await expect.element(screen.getByRole('tab', { name: '全部 (1)' })).toBeVisible()
  await screen.getByRole('button', { name: '同步设置' }).click()
  await screen.getByRole('textbox', { name: '粘贴的内容' }).fill('{"rgOwnedApps":[367520],"rgWishlist":[]}')
  await screen.getByRole('button', { name: '立即提取粘贴内容' }).click()
  const row = screen.getByRole('listitem').filter({ hasText: '空洞骑士' })
  await expect.element(row).toHaveTextContent('¥24.00¥48.00-50%')
  await expect.element(row).toHaveTextContent('OWNED')
  await expect.element(row).toHaveTextContent('低价参考 (数据库)土耳其 ¥9.50')
  await expect.element(screen.getByRole('tab', { name: '库存 (1)' })).toBeVisible()
})
