import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { toLibraryItems } from '@/services/steam/libraryImport'
import { steamDb } from '@/services/steam/steamDb'
import { emptySteamDb, setSteamServices } from '@/test/steamServices'
import { SteamLibraryInventoryScreen } from './SteamLibraryInventoryScreen'

beforeEach(async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  setSteamServices()
  await emptySteamDb()
})

test('a table fills an empty library, and what came in elsewhere shows after a refresh', async () => {
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  await expect.element(screen.getByText('暂无同步数据')).toBeVisible()
  await screen.getByRole('button', { name: '更多' }).click()
  await screen.getByRole('button', { name: '导入 CSV' }).click()
  await screen.getByRole('button', { name: '使用模板' }).click()
  await screen.getByRole('button', { name: '导入数据' }).click()
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('仁王3Nioh 3 · 标准版¥348.00ID 3681010OWNED')
  await expect.element(screen.getByRole('tab', { name: '已拥有 1' })).toBeVisible()
  await steamDb.saveLibraryBatch(toLibraryItems([7], 'owned'))
  await screen.getByRole('button', { name: '刷新库存' }).click()
  await expect.element(screen.getByText('AppID: 7')).toBeVisible()
})

test('a search shows what it found, and the details compare the regions', async () => {
  const prices = [
    { code: 'RU', name: '俄罗斯' },
    { code: 'KZ', name: '哈萨克斯坦', display: '₸ 7000', cny: 120 },
    { code: 'TR', name: '土耳其', display: '$ 9.9', cny: 70 },
  ]
  await steamDb.saveGamesBatch([
    { id: 1, name: '仁王3', englishName: 'Nioh 3', currentPrice: 100, rating: 81.26, ratingCount: 12345, prices },
    { id: 2, name: '蔚蓝', currentPrice: 42 },
  ])
  await steamDb.saveLibraryBatch(toLibraryItems([1, 2], 'owned'))
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  await screen.getByRole('textbox', { name: '搜索库存' }).fill('nioh')
  await expect.element(screen.getByText('没有匹配的游戏')).toBeVisible()
  await screen.getByRole('button', { name: '搜索', exact: true }).click()
  await screen.getByRole('button', { name: '仁王3' }).click()
  const details = screen.getByRole('dialog')
  await expect.element(details).toHaveTextContent('¥100.00')
  await expect.element(details).toHaveTextContent('81.3(12,345)')
  await expect.element(details).toHaveTextContent('土耳其$ 9.9-30%¥70.00哈萨克斯坦₸ 7000¥120.00俄罗斯N/A')
  await details.getByRole('button', { name: '关闭' }).click()
  await screen.getByRole('textbox', { name: '搜索库存' }).fill('')
  await expect.element(screen.getByRole('button', { name: '蔚蓝' })).toBeVisible()
})
