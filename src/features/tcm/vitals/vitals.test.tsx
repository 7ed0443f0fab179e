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

async function renderBloodPressures() {
  const screen = await render(<BloodPressureScreen onBack={() => {}} />)
  // An empty page has two of these buttons.
  const openSheet = () => screen.getByRole('button', { name: '记录血压' }).first().click()
  const enter = async (systolic: string, diastolic: string, pulse: string) => {
    await screen.getByLabelText('高压').fill(systolic)
    await screen.getByLabelText('低压').fill(diastolic)
    await screen.getByLabelText('心率').fill(pulse)
  }
  return { screen, openSheet, enter, saveButton: screen.getByRole('button', { name: '保存记录' }) }
}

test('saves a reading in whole numbers, with the time at which its sheet was opened', async () => {
  const { screen, openSheet, enter, saveButton } = await renderBloodPressures()
  vi.setSystemTime(new Date(2026, 11, 24, 0, 5))
  await openSheet()
  vi.setSystemTime(new Date(2026, 11, 24, 0, 8))
  await enter('120.7', '76', '68')
  await saveButton.click()
  await expect.element(screen.getByText('COUNT: 1')).toBeVisible()
  expect(vitalsStore.getLatestBP()).toMatchObject({
    dateKey: '2026-12-24',
    time: '00:05',
    systolic: 120,
    diastolic: 76,
    pulse: 68,
  })
})

test('saves no reading while a field has no number, and only one after a double tap', async () => {
  const { screen, openSheet, enter, saveButton } = await renderBloodPressures()
  await openSheet()
  await enter('120', '七十', '68')
  await saveButton.click()
  await expect.element(screen.getByText('请填写数字')).toBeVisible()
  expect(vitalsStore.getBPRecords()).toEqual([])
  await enter('120', '70', '68')
  await saveButton.dblClick()
  await expect.element(screen.getByText('COUNT: 1')).toBeVisible()
})

test('a reading typed a day after its sheet was opened gets the current time, so its warning shows', async () => {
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

test('shows a new alert for each critical reading, as screen readers ignore an alert with the same text', async () => {
  const add = (systolic: number) =>
    vitalsStore.addBPRecord({ dateKey: '2026-12-23', time: '23:50', systolic, diastolic: 125, pulse: 70 })
  await add(185)
  const screen = await render(<BloodPressureScreen onBack={() => {}} />)
  const first = screen.getByRole('alert').element()
  await add(190)
  await expect.poll(() => screen.getByRole('alert').query()).not.toBe(first)
  await expect.element(screen.getByRole('alert')).toHaveTextContent('血压很高')
})

test.each([
  ['1200', '80'],
  ['80', '120'],
])('does not save %s/%s as a blood pressure', async (systolic, diastolic) => {
  const { screen, openSheet, enter, saveButton } = await renderBloodPressures()
  await openSheet()
  await enter(systolic, diastolic, '68')
  await saveButton.click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请输入合理的血压')
  expect(vitalsStore.getBPRecords()).toEqual([])
})

test('keeps the draft while the sheet is closed', async () => {
  const { screen, openSheet } = await renderBloodPressures()
  await openSheet()
  await screen.getByLabelText('高压').fill('131')
  await screen.getByRole('button', { name: '关闭' }).click()
  await openSheet()
  await expect.element(screen.getByLabelText('高压')).toHaveValue('131')
})
