import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { vitalsStore } from '@/services/wellness/vitals'
import { BloodGlucoseScreen } from './BloodGlucoseScreen'
import { BloodPressureScreen } from './BloodPressureScreen'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 50) })
})
afterEach(() => {
  vi.useRealTimers()
})

test('saves a reading with the time at which its sheet was opened', async () => {
  const screen = await render(<BloodPressureScreen onBack={() => {}} />)
  vi.setSystemTime(new Date(2026, 11, 24, 0, 5))
  await screen.getByRole('button', { name: '记录血压' }).first().click()
  await screen.getByLabelText('高压').fill('120.7')
  await screen.getByLabelText('低压').fill('七十')
  await screen.getByLabelText('心率').fill('68')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByText('请填写数字')).toBeVisible()
  expect(vitalsStore.getLatestBP()).toBeUndefined()

  await screen.getByLabelText('低压').fill('76')
  await screen.getByRole('button', { name: '保存记录' }).dblClick()
  await expect.element(screen.getByText('COUNT: 1')).toBeVisible()
  expect(vitalsStore.getLatestBP()).toMatchObject({
    dateKey: '2026-12-24',
    time: '00:05',
    systolic: 120,
    diastolic: 76,
    pulse: 68,
  })
})

test('advises on a low glucose that is typed a day after its sheet was opened', async () => {
  const screen = await render(<BloodGlucoseScreen onBack={() => {}} />)
  await screen.getByRole('button', { name: '记录血糖' }).first().click()
  vi.setSystemTime(new Date(2026, 11, 25, 7, 30))
  await screen.getByLabelText('血糖数值').fill('2.4')
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('血糖过低')
  expect(vitalsStore.getLatestBG()).toMatchObject({ dateKey: '2026-12-25', time: '07:30' })
})

test('warns only if the newest reading is critical, ignoring those with a future time', async () => {
  vi.setSystemTime(new Date(2026, 11, 24, 12))
  const add = (time: string, systolic: number) =>
    vitalsStore.addBPRecord({ dateKey: '2026-12-24', time, systolic, diastolic: 80, pulse: 70 })
  await add('10:00', 205)
  await add('21:00', 120)
  const screen = await render(<BloodPressureScreen onBack={() => {}} />)
  await expect.element(screen.getByRole('alert')).toHaveTextContent('立即拨打120')
  await add('11:00', 138)
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
})

test('keeps the draft while the sheet is closed', async () => {
  const screen = await render(<BloodPressureScreen onBack={() => {}} />)
  const open = () => screen.getByRole('button', { name: '记录血压' }).first().click()
  await open()
  await screen.getByLabelText('高压').fill('131')
  await screen.getByRole('button', { name: '关闭' }).click()
  await open()
  await expect.element(screen.getByLabelText('高压')).toHaveValue('131')
})
