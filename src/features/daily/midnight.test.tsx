import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { MINUTE_MS } from '@/utils/days'
import { AlmanacPage } from './almanac/AlmanacPage'
import { BiorhythmPage } from './biorhythm/BiorhythmPage'
import { BiorhythmPredictionPage } from './biorhythm/BiorhythmPredictionPage'
import { OutfitGuidePage } from './outfit/OutfitGuidePage'

beforeEach(() => {
  void writeSetting('useAIInterpretation', false)
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2026, 11, 31, 23, 58) })
})
afterEach(() => void vi.useRealTimers())
const passMidnight = () => vi.advanceTimersByTime(5 * MINUTE_MS)

const props = {
  profile: DEFAULT_USER_PROFILE,
  useAIInterpretation: false,
  onUpdateProfile: () => {},
  onBack: () => {},
  onOpenPrediction: () => {},
}

// Each page with a text that it shows only before midnight, and one that it shows only after it. The prediction covers
// thirty days, the outfit guide seven.
test.each([
  ['almanac', AlmanacPage, '12月31日', '1月1日'],
  ['rhythm', BiorhythmPage, '今天 12-31', '今天 1-1'],
  ['prediction', BiorhythmPredictionPage, '12/31', '1/30'],
  ['outfit guide', OutfitGuidePage, '12/31', '1/7'],
])('an open %s page moves on to the new day at midnight', async (_name, Page, before, after) => {
  const screen = await render(<Page {...props} />)
  await expect.element(screen.getByText(before, { exact: true })).toBeInTheDocument()
  passMidnight()
  await expect.element(screen.getByText(after, { exact: true })).toBeInTheDocument()
  await expect.element(screen.getByText(before, { exact: true })).not.toBeInTheDocument()
})

test('a day chosen in the outfit guide stays selected after midnight', async () => {
  const screen = await render(<OutfitGuidePage {...props} />)
  await screen.getByRole('tab', { name: '1/2' }).click()
  passMidnight()
  // The last tab of the new day, so the page has moved on.
  await expect.element(screen.getByRole('tab', { name: '1/7' })).toBeInTheDocument()
  await expect.element(screen.getByRole('tab', { selected: true })).toHaveTextContent('1/2')
})

test('a day chosen in the almanac stays selected after midnight, until the user returns to today', async () => {
  const screen = await render(<AlmanacPage {...props} />)
  await screen.getByRole('button', { name: '12月30日，' }).click()
  passMidnight()
  await expect.element(screen.getByRole('button', { name: '1月1日，' })).toHaveAttribute('aria-current', 'date')
  await expect.element(screen.getByText('12月30日', { exact: true })).toBeVisible()
  await screen.getByRole('button', { name: '回到今天' }).click()
  await expect.element(screen.getByText('1月1日', { exact: true })).toBeVisible()
  await expect.element(screen.getByText('2027 · 1月')).toBeVisible()
})
