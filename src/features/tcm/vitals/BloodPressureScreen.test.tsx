import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { vitalsStore } from '@/services/wellness/vitals'
import { BloodPressureScreen } from './BloodPressureScreen'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 50) })
})
afterEach(() => {
  vi.useRealTimers()
})

test('a reading carries the moment at which its sheet opened, not the screen', async () => {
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
    ...{ dateKey: '2026-12-24', time: '00:05' },
    ...{ systolic: 120, diastolic: 76, pulse: 68 },
  })
})

test('what was typed waits for the next opening of the sheet', async () => {
  const screen = await render(<BloodPressureScreen onBack={() => {}} />)
  const open = () => screen.getByRole('button', { name: '记录血压' }).first().click()
  await open()
  await screen.getByLabelText('高压').fill('131')
  await screen.getByRole('button', { name: '关闭' }).click()
  await open()
  await expect.element(screen.getByLabelText('高压')).toHaveValue('131')
})
