import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { AlmanacPage } from './AlmanacPage'

beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-01-01T12:00'), toFake: ['Date'] }))
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const highlight = { kind: 'good', date: '2026-01-04', title: '适合签约', note: '评分93' }
const guide = {
  today: { date: '2026-01-01', summary: '元旦先歇一歇', goodHours: [{ shichen: '巳', timeRange: '', reason: '清爽' }] },
  week: { range: '本周', highlights: [highlight] },
  month: { range: '本月', highlights: [{ ...highlight, date: '2026年1月25日' }] },
}
const LOCAL_SUMMARY = '今日平，五行偏土，宜先做“动土”，避免“结婚”。'

const renderPage = () =>
  render(<AlmanacPage profile={DEFAULT_USER_PROFILE} onUpdateProfile={() => {}} onBack={() => {}} />)

test('shows an AI guide only on its own day', async () => {
  vi.spyOn(aiService, 'generateContent').mockResolvedValueOnce(JSON.stringify(guide))
  const screen = await renderPage()
  await expect.element(screen.getByText(LOCAL_SUMMARY)).toBeVisible()
  await screen.getByRole('button', { name: '生成' }).click()
  await expect.element(screen.getByText('元旦先歇一歇')).toBeVisible()
  await expect.element(screen.getByText(LOCAL_SUMMARY)).not.toBeInTheDocument()

  await screen.getByRole('button', { name: '1月4日，大吉' }).click()
  await expect.element(screen.getByText('元旦先歇一歇')).not.toBeInTheDocument()
  await screen.getByRole('button', { name: '1月1日，平' }).click()
  await expect.element(screen.getByText('元旦先歇一歇')).toBeVisible()
})

test('stays in the month that it followed today into when the user selects another day', async () => {
  vi.setSystemTime(new Date('2026-01-31T23:59'))
  const screen = await renderPage()
  vi.setSystemTime(new Date('2026-02-01T00:00'))
  // Updates the date at once, not only with the next second.
  document.dispatchEvent(new Event('visibilitychange'))
  await expect.element(screen.getByText('2026 · 2月')).toBeVisible()
  await screen.getByRole('button', { name: '2月10日' }).click()
  await expect.element(screen.getByText('2月10日', { exact: true })).toBeVisible()
  await expect.element(screen.getByText('2026 · 2月')).toBeVisible()
})

test('omits the year of the highlighted days, in whichever format the AI writes it', async () => {
  vi.spyOn(aiService, 'generateContent').mockResolvedValueOnce(JSON.stringify(guide))
  const screen = await renderPage()
  await screen.getByRole('button', { name: '生成' }).click()
  await expect.element(screen.getByText('01-04', { exact: true })).toBeVisible()
  await expect.element(screen.getByText('1月25日', { exact: true })).toBeVisible()
})

test('shows why a request failed, and still the local guide', async () => {
  vi.spyOn(aiService, 'generateContent').mockRejectedValueOnce(new Error('网络断了'))
  const screen = await renderPage()
  await screen.getByRole('button', { name: '生成' }).click()
  await expect.element(screen.getByText('网络断了')).toBeVisible()
  await expect.element(screen.getByText(LOCAL_SUMMARY)).toBeVisible()
})
