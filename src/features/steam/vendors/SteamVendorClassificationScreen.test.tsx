import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import * as csvFiles from '@/platform/csvFiles'
import { setSteamServices } from '@/test/steamServices'
import { SteamVendorClassificationScreen } from './SteamVendorClassificationScreen'

vi.mock('@/platform/csvFiles', { spy: true })

beforeEach(() => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
})

/** Opens the screen and fetches the games of 2K, which is selected at first. */
async function openAndFetch() {
  setSteamServices({ steamSpy: 'answers' })
  const screen = await render(<SteamVendorClassificationScreen onBack={() => {}} />)
  const fetchButton = screen.getByRole('button', { name: '抓取' })
  await fetchButton.click()
  const status = screen.getByRole('status')
  await expect.element(status).toHaveTextContent('抓取成功：1 款游戏')
  return { screen, fetchButton, status, vendors: screen.getByRole('combobox', { name: '供应商' }) }
}

test('exports a list under the publisher that it was fetched for, even if another is selected', async () => {
  const saveCsvFile = vi.mocked(csvFiles.saveCsvFile).mockResolvedValueOnce(true)
  const { screen, vendors } = await openAndFetch()
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('类型: Action, Indie | 发行: Team Cherry')
  await vendors.selectOptions('★ Valve')
  await screen.getByRole('button', { name: '导出 CSV' }).click()
  expect(saveCsvFile).toHaveBeenCalledWith('2K_vendor_games.csv', expect.stringContaining('Hollow Knight'))
})

test('shows the cached list of a publisher if the service fails, and an error if there is none', async () => {
  const { screen, fetchButton, status, vendors } = await openAndFetch()
  setSteamServices({ steamSpy: '500' })
  await vendors.selectOptions('★ Valve')
  await fetchButton.click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('HTTP 500')
  await expect.element(status).toHaveTextContent('抓取失败，且本地没有可用缓存')
  await vendors.selectOptions('★ 2K')
  await fetchButton.click()
  await expect.element(status).toHaveTextContent('已读取本地缓存 (1 款)')
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
})
