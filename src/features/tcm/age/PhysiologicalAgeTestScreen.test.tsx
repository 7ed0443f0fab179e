import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { getProfile, updateProfile } from '@/services/profile/profileStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { getLatestPhysAgeRecord, savePhysAgeRecord } from '@/services/wellness/physiologicalAge'
import { FITNESS_ITEMS } from './fitnessAge'
import { PhysiologicalAgeTestScreen } from './PhysiologicalAgeTestScreen'

const profile = { ...DEFAULT_USER_PROFILE, birthday: '1986-05-02', age: 40, physiologicalAge: 40 }

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 9) })
  updateProfile(profile)
})
afterEach(() => {
  vi.useRealTimers()
})

const open = () =>
  render(<PhysiologicalAgeTestScreen profile={profile} onUpdateProfile={updateProfile} onBack={() => {}} />)

/** Starts the test and fills its fields, in the order of `FITNESS_ITEMS`. */
async function openAndEnter(measurements: readonly string[]) {
  const screen = await open()
  await screen.getByRole('button', { name: '开始测试' }).click()
  for (const [index, { label }] of FITNESS_ITEMS.entries()) {
    await screen.getByLabelText(label).fill(measurements[index]!)
  }
  return { screen, finishButton: screen.getByRole('button', { name: '生成生理年龄报告' }) }
}

test('requires all measurements', async () => {
  const { screen, finishButton } = await openAndEnter(['30', '18', '70', '-6', ''])
  await finishButton.click()
  await expect.element(screen.getByText('请填写所有测试项数据')).toBeVisible()
  expect(getLatestPhysAgeRecord()).toBeUndefined()
})

test('saves the result in the profile, and shows it again for the rest of the day', async () => {
  // The ruler fell a little far, which adds 5 years, and the toes were out of reach, which adds 10.
  const { screen, finishButton } = await openAndEnter(['30', '18', '70', '-6', '20'])
  await finishButton.click()
  await expect.element(screen.getByText('需改善 +15')).toBeVisible()
  expect(getProfile().physiologicalAge).toBe(55)
  await screen.unmount()

  const sameDay = await open()
  await expect.element(sameDay.getByText('需改善 +15')).toBeVisible()
  await sameDay.unmount()
  vi.setSystemTime(new Date(2026, 11, 24, 9))
  await expect.element((await open()).getByRole('button', { name: '开始测试' })).toBeVisible()
})

test('keeps the measurements of an unfinished repetition while the page is closed', async () => {
  const inputs = {
    balanceSeconds: 30,
    reactionCm: 15,
    restingHeartRate: 70,
    flexibilityCm: 0,
    muscleEnduranceCount: 20,
  }
  await savePhysAgeRecord({ date: '2026-12-23', inputs, totalDeltaYears: 0, physiologicalAge: 40 })
  const screen = await open()
  await screen.getByRole('button', { name: '重新测试' }).click()
  await screen.getByLabelText('静息心率').fill('64')
  await screen.unmount()

  const reopened = await open()
  await reopened.getByRole('button', { name: '重新测试' }).click()
  await expect.element(reopened.getByLabelText('静息心率')).toHaveValue('64')
})

test.each(['170', '35'])(
  'a pulse of %s shows a doctor warning, below its field and instead of praise or exercises',
  async (pulse) => {
    const { screen, finishButton } = await openAndEnter(['30', '15', pulse, '0', '20'])
    await expect.element(screen.getByRole('alert')).toHaveTextContent('今天就去医院')
    await finishButton.click()
    await expect.element(screen.getByRole('button', { name: '重新测试' })).toBeVisible()
    await expect.element(screen.getByRole('alert')).toHaveTextContent('今天就去医院')
    expect(screen.container.textContent).not.toMatch(/腹式呼吸|完美状态|状态极佳/)
  },
)
