import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { TiebanshenshuScreen } from './TiebanshenshuScreen'
import { addTiebanReading, readYearField, tiebanHistory } from './tiebanReadings'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  void tiebanHistory.write([])
})
afterEach(() => void vi.useRealTimers())

/** A calculation takes 4 seconds. Its result is saved then, and shown half a second later. */
const CALCULATION_MS = 4000
const RESULT_MS = 4500

/** The first clause of this birth is 6601. */
const birth = { year: 2000, month: 1, day: 1, hour: 12, minute: 0, longitude: 120, useTrueSolarTime: false }
const open = (profile = {}) =>
  render(
    <TiebanshenshuScreen
      profile={{ ...DEFAULT_USER_PROFILE, ...profile }}
      onUpdateProfile={() => {}}
      onBack={() => {}}
    />,
  )

test('saves a calculation even if the user opens an earlier record or leaves meanwhile', async () => {
  addTiebanReading(birth)
  const screen = await open()
  await screen.getByRole('button', { name: '开始皇极起数推演' }).click()
  await vi.advanceTimersByTimeAsync(CALCULATION_MS / 4)
  await screen.getByRole('button', { name: '演算历史' }).click()
  await screen.getByRole('button', { name: '2000/1/1 12:00' }).click()
  await expect.element(screen.getByText('NO.6601')).toBeVisible()
  await vi.advanceTimersByTimeAsync(RESULT_MS)
  expect(tiebanHistory.read()).toHaveLength(2)
  // The earlier record is still shown.
  await expect.element(screen.getByText('NO.6601')).toBeVisible()

  // The form now contains the birth of that record.
  await screen.getByRole('button', { name: '重新测算' }).click()
  await expect.element(screen.getByLabelText('年份')).toHaveValue('2000')
  await screen.getByRole('button', { name: '开始皇极起数推演' }).click()
  await screen.unmount()
  await vi.advanceTimersByTimeAsync(CALCULATION_MS)
  const [newest, , oldest] = tiebanHistory.read()
  expect(newest).toMatchObject({ bazi: birth, results: oldest!.results })
})

test('corrects fields on blur, and uses the local time of the birthplace', async () => {
  const screen = await open({ birthday: '1985-06-01', birthTime: '23:50', birthPlace: undefined })
  const year = screen.getByLabelText('年份')
  // While a field has the focus, it may be empty.
  await year.fill('')
  await expect.element(year).toHaveValue('')
  await year.fill('2001')
  await screen.getByLabelText('月份').fill('13')
  await expect.element(year).toHaveValue('2001')
  await screen.getByLabelText('出生地经度').fill('139.7')
  await expect.element(screen.getByLabelText('月份')).toHaveValue('12')
  await expect.element(screen.getByText('出生时间 (当地时间)')).toBeVisible()
  // 4.7 degrees east of the meridian of its time zone, with 4 minutes per degree: 23:50 is already the next day.
  await expect.element(screen.getByText('修正: 18.8 分钟')).toBeVisible()
  await expect.element(screen.getByText('(2001年12月2日)')).toBeVisible()
})

test('a missing or impossible year becomes 1990', () => {
  expect(['', '0', '300000'].map(readYearField)).toEqual([1990, 1990, 1990])
  expect(['19', '１９８５'].map(readYearField)).toEqual([19, 1985])
})
