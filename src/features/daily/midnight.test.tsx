import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { AlmanacPage } from './almanac/AlmanacPage'
import { BiorhythmPage } from './biorhythm/BiorhythmPage'
import { BiorhythmPredictionPage } from './biorhythm/BiorhythmPredictionPage'
import { OutfitGuidePage } from './outfit/OutfitGuidePage'

beforeEach(() => {
  void writeSetting('useAIInterpretation', false)
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2026, 11, 31, 23, 58) })
})
afterEach(() => void vi.useRealTimers())

const props = {
  profile: DEFAULT_USER_PROFILE,
  useAIInterpretation: false,
  onUpdateProfile: () => {},
  onBack: () => {},
  onOpenPrediction: () => {},
}

test.each([
  ['almanac', AlmanacPage, '12月31日', '1月1日'],
  ['rhythm', BiorhythmPage, '今天 12-31', '今天 1-1'],
  ['prediction', BiorhythmPredictionPage, '12/31', '1/30'],
  ['outfit guide', OutfitGuidePage, '12/31', '1/7'],
])('an open %s page moves on to the new day at midnight', async (_name, Page, before, after) => {
  const screen = await render(<Page {...props} />)
  await expect.element(screen.getByText(before, { exact: true })).toBeInTheDocument()
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(screen.getByText(after, { exact: true })).toBeInTheDocument()
  await expect.element(screen.getByText(before, { exact: true })).not.toBeInTheDocument()
})

test('a chosen day stays selected after midnight', async () => {
  const outfit = await render(<OutfitGuidePage {...props} />)
  await outfit.getByRole('tab', { name: '1/2' }).click()
  const almanac = await render(<AlmanacPage {...props} />)
  await almanac.getByRole('button', { name: '12月30日，' }).click()
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(outfit.getByRole('tab', { name: '1/7' })).toBeInTheDocument()
  await expect.element(outfit.getByRole('tab', { selected: true })).toHaveTextContent('1/2')
  await expect.element(almanac.getByText('12月30日', { exact: true })).toBeVisible()
  await almanac.getByRole('button', { name: '回到今天' }).click()
  await expect.element(almanac.getByText('2027 · 1月')).toBeVisible()
})
