import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { enterBodyMetric } from '@/services/wellness/bodyMetrics'
import { installTestModel } from '@/test/testModel'
import { DAY_MS, MINUTE_MS } from '@/utils/days'
import { BiorhythmPage } from './BiorhythmPage'
import { BiorhythmPredictionPage } from './BiorhythmPredictionPage'

afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test.each([
  ['today', BiorhythmPage],
  ['the coming thirty days', BiorhythmPredictionPage],
])('does not ask the AI about %s until the birthday is known, and marks the sample data', async (_name, Page) => {
  installTestModel()
  const ask = vi.spyOn(aiService, 'generateContentStream').mockResolvedValue('顺势而为')
  const createPage = (birthday: string) => (
    <Page
      profile={{ ...DEFAULT_USER_PROFILE, birthday }}
      onUpdateProfile={() => {}}
      onBack={() => {}}
      onOpenPrediction={() => {}}
    />
  )
  const screen = await render(createPage(DEFAULT_USER_PROFILE.birthday))
  const notice = screen.getByRole('button', { name: '当前是示例资料' })
  await expect.element(notice).toBeVisible()
  expect(ask).not.toHaveBeenCalled()

  await screen.rerender(createPage('1992-08-01'))
  await expect.element(screen.getByText('顺势而为')).toBeVisible()
  await expect.element(notice).not.toBeInTheDocument()
})

/** Words with which the pages recommend activities. */
const ADVICE = /适合|宜|建议/

test.each([
  ['today', BiorhythmPage, '今日建议'],
  ['the coming thirty days', BiorhythmPredictionPage, '关键窗口'],
])(
  'for a day after a high fever is entered, shows a doctor warning instead of advice for %s',
  async (_name, Page, advice) => {
    vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 9) })
    enterBodyMetric('temperature', '39.6')
    const screen = await render(
      <Page profile={DEFAULT_USER_PROFILE} onUpdateProfile={() => {}} onBack={() => {}} onOpenPrediction={() => {}} />,
    )
    await expect.element(screen.getByRole('alert')).toHaveTextContent('今天就去看医生')
    expect(screen.container.textContent).not.toMatch(ADVICE)
    // The page notices this within a second, as only the date is faked, not the timers.
    vi.setSystemTime(Date.now() + DAY_MS + MINUTE_MS)
    await expect.element(screen.getByText(advice)).toBeVisible()
    await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
  },
)
