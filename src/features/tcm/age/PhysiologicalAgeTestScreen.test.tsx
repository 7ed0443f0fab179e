import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { updateProfile } from '@/services/profile/profileStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { FITNESS_ITEMS } from './fitnessAge'
import { PhysiologicalAgeTestScreen } from './PhysiologicalAgeTestScreen'

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 9) })
})
afterEach(() => {
  vi.useRealTimers()
})

const profile = { ...DEFAULT_USER_PROFILE, birthday: '1986-05-02', age: 40, physiologicalAge: 40 }

test('requires all measurements, updates the profile, and shows the result for the rest of the day', async () => {
  const update = vi.fn(updateProfile)
  const open = () => render(<PhysiologicalAgeTestScreen profile={profile} onUpdateProfile={update} onBack={() => {}} />)
  const screen = await open()
  await screen.getByRole('button', { name: '开始测试' }).click()
  const measured = ['30', '18', '70', '-6', '20']
  for (const [index, { label }] of FITNESS_ITEMS.entries()) {
    if (index < 4) await screen.getByLabelText(label).fill(measured[index]!)
  }
  const finish = screen.getByRole('button', { name: '生成生理年龄报告' })
  await finish.click()
  await expect.element(screen.getByText('请填写所有测试项数据')).toBeVisible()
  await screen.getByLabelText(FITNESS_ITEMS[4]!.label).fill(measured[4]!)
  await finish.click()
  await expect.element(screen.getByText('需改善 +15')).toBeVisible()
  expect(update).toHaveBeenCalledOnce()
  const change = update.mock.lastCall![0] as (current: typeof profile) => typeof profile
  expect(change(profile).physiologicalAge).toBe(55)
  await screen.unmount()

  const later = await open()
  await expect.element(later.getByText('需改善 +15')).toBeVisible()
  await later.getByRole('button', { name: '重新测试' }).click()
  await later.getByLabelText('静息心率').fill('64')
  await later.unmount()
  const again = await open()
  await again.getByRole('button', { name: '重新测试' }).click()
  await expect.element(again.getByLabelText('静息心率')).toHaveValue('64')
  await again.unmount()
  vi.setSystemTime(new Date(2026, 11, 24, 9))
  await expect.element((await open()).getByRole('button', { name: '开始测试' })).toBeVisible()
})

test.each(['170', '35'])(
  'a pulse of %s shows a doctor warning, below its field and instead of praise or exercises',
  async (pulse) => {
    const screen = await render(
      <PhysiologicalAgeTestScreen profile={profile} onUpdateProfile={updateProfile} onBack={() => {}} />,
    )
    await screen.getByRole('button', { name: '开始测试' }).click()
    for (const [index, measured] of ['30', '15', pulse, '0', '20'].entries()) {
      await screen.getByLabelText(FITNESS_ITEMS[index]!.label).fill(measured)
    }
    await expect.element(screen.getByRole('alert')).toHaveTextContent('今天就去医院')
    await screen.getByRole('button', { name: '生成生理年龄报告' }).click()
    await expect.element(screen.getByRole('button', { name: '重新测试' })).toBeVisible()
    await expect.element(screen.getByRole('alert')).toHaveTextContent('今天就去医院')
    expect(screen.container.textContent).not.toMatch(/腹式呼吸|完美状态|状态极佳/)
  },
)
