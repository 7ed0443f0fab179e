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

test('imports CSV into an empty library', async () => {
  // A game of the catalogue, which the library doesn't contain.
  await steamDb.saveGamesBatch([{ id: 9, name: '不在库里' }])
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  await expect.element(screen.getByText('暂无同步数据')).toBeVisible()
  await expect.element(screen.getByRole('tab', { name: '全部 0' })).toBeVisible()
  await screen.getByRole('button', { name: '更多' }).click()
  await screen.getByRole('button', { name: '导入 CSV' }).click()
  await screen.getByRole('button', { name: '使用模板' }).click()
  await screen.getByRole('button', { name: '导入数据' }).click()
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('仁王3Nioh 3 · 标准版¥348.00ID 3681010OWNED')
  await expect.element(screen.getByRole('tab', { name: '已拥有 1' })).toBeVisible()
})

test('shows games that were added elsewhere after a tap on refresh', async () => {
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  await expect.element(screen.getByText('暂无同步数据')).toBeVisible()
  await steamDb.saveLibraryBatch(toLibraryItems([7], 'owned'))
  await screen.getByRole('button', { name: '刷新库存' }).click()
  await expect.element(screen.getByText('AppID: 7')).toBeVisible()
})

test('finds English names after a tap on search, and shows all games again once the field is empty', async () => {
  await steamDb.saveGamesBatch([
    { id: 1, name: '仁王3', englishName: 'Nioh 3' },
    { id: 2, name: '蔚蓝' },
  ])
  await steamDb.saveLibraryBatch(toLibraryItems([1, 2], 'owned'))
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  const field = screen.getByRole('textbox', { name: '搜索库存' })
  const other = screen.getByRole('button', { name: '蔚蓝' })
  await expect.element(other).toBeVisible()
  // During typing, only the Chinese names are filtered.
  await field.fill('nioh')
  await expect.element(screen.getByText('没有匹配的游戏')).toBeVisible()
  await screen.getByRole('button', { name: '搜索', exact: true }).click()
  await expect.element(screen.getByRole('button', { name: '仁王3' })).toBeVisible()
  await expect.element(other).not.toBeInTheDocument()
  await field.fill('')
  await expect.element(other).toBeVisible()
})

test('compares the regional prices in the details of a game, the cheapest first', async () => {
  const prices = [
    { code: 'RU', name: '俄罗斯' },
    { code: 'KZ', name: '哈萨克斯坦', display: '₸ 7000', cny: 120 },
    { code: 'TR', name: '土耳其', display: '$ 9.9', cny: 70 },
  ]
  await steamDb.saveGamesBatch([{ id: 1, name: '仁王3', currentPrice: 100, rating: 81.26, ratingCount: 12345, prices }])
  await steamDb.saveLibraryBatch(toLibraryItems([1], 'owned'))
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  await screen.getByRole('button', { name: '仁王3' }).click()
  const details = screen.getByRole('dialog')
  await expect.element(details).toHaveTextContent('¥100.00')
  await expect.element(details).toHaveTextContent('81.3(12,345)')
  await expect.element(details).toHaveTextContent('土耳其$ 9.9-30%¥70.00哈萨克斯坦₸ 7000¥120.00俄罗斯N/A')
})

test('shows the prices of the chosen region in the list and in groups, which round them', async () => {
  await steamDb.saveGamesBatch([
    { id: 1, name: '免费', currentPrice: 0 },
    { id: 2, name: '未发售', currentPrice: null },
    // The Turkish price is unknown (0), so the Chinese one is shown.
    { id: 3, name: '在售', currentPrice: 42, prices: [{ code: 'TR', name: '土耳其', cny: 0 }] },
    { id: 4, name: '更便宜', currentPrice: 42, prices: [{ code: 'TR', name: '土耳其', cny: 20.5 }] },
  ])
  await steamDb.saveLibraryBatch(toLibraryItems([1, 2, 3, 4], 'owned'))
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  await screen.getByRole('combobox', { name: '区域' }).selectOptions('土耳其')
  const items = screen.getByRole('listitem')
  const view = screen.getByRole('combobox', { name: '视图' })
  const expectPrices = async (...prices: string[]) => {
    for (const [index, price] of prices.entries()) await expect.element(items.nth(index)).toHaveTextContent(price)
  }
  await expectPrices('免费FREEID', '未发售¥N/A', '在售¥42.00中国区', '更便宜¥20.50ID')
  await view.selectOptions('分组')
  await expectPrices('免费FREE', '未发售N/A', '在售¥42 中国区', '更便宜¥21')
})

test('keeps a group collapsed while the games are shown as a list', async () => {
  await steamDb.saveLibraryBatch(toLibraryItems([1], 'owned'))
  const screen = await render(<SteamLibraryInventoryScreen onBack={() => {}} />)
  const view = screen.getByRole('combobox', { name: '视图' })
  await view.selectOptions('分组')
  const group = screen.getByRole('button', { name: '未分类' })
  await group.click()
  await view.selectOptions('列表')
  await view.selectOptions('分组')
  await expect.element(group).toHaveAttribute('aria-expanded', 'false')
})
