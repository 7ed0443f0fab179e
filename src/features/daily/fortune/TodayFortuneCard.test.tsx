import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { sleepRecords } from '@/services/wellness/sleepRecords'
import { getDateKey } from '@/utils/days'
import { TodayFortuneCard } from './TodayFortuneCard'

test('the spiritual energy rises as soon as a good sleep is logged', async () => {
  const screen = await render(<TodayFortuneCard profile={DEFAULT_USER_PROFILE} onClick={() => {}} />)
  const bar = screen.getByLabelText('灵性', { exact: true })
  const before = Number(bar.element().getAttribute('aria-valuenow'))
  const record = { date: getDateKey(), sleepDuration: 7.5, bedtime: '', wakeup: '', isCalculated: true }
  await sleepRecords.write([record])
  await vi.waitFor(() => expect(Number(bar.element().getAttribute('aria-valuenow'))).toBeGreaterThan(before))
})
