import { useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { writeText } from '@/platform/keyValueStore'
import { getProfile, storedProfile, updateProfile } from '@/services/profile/profileStore'
import { PedometerService } from '@/services/wellness/pedometer'
import { installTestModel, removeTestModel } from '@/test/testModel'
import { useStored } from '@/ui/hooks/useStored'
import { EnergyDashboard } from './EnergyDashboard'

const phone = vi.hoisted(() => {
  const listeners = new Map<string, (detail: unknown) => void>()
  const StepCounter = {
    addListener: (event: string, listener: (detail: unknown) => void) => void listeners.set(event, listener),
    isAvailable: async () => ({ available: true }),
    start: async () => {},
    stop: async () => {},
  }
  const plugins: Record<string, object> = { StepCounter }
  return { plugins, count: (count: number) => listeners.get('steps')?.({ count }) }
})
vi.mock('@/platform/shell', () => ({ isAndroidShell: () => false, shellPlugin: (name: string) => phone.plugins[name] }))

const ask = vi.hoisted(() => vi.fn())
vi.mock('@/services/ai/aiService', () => ({ aiService: { generateContentStream: ask } }))

beforeEach(() => {
  ask.mockReset()
  removeTestModel()
})

function Dashboard() {
  const profile = useStored(storedProfile)
  const [editing, setEditing] = useState(false)
  return (
    <EnergyDashboard
      profile={profile}
      onUpdateProfile={updateProfile}
      isBodyMetricsModalOpen={editing}
      onBodyMetricsModalOpenChange={setEditing}
      onOpenOverlay={() => {}}
    />
  )
}

test('shows placeholders and a calming text without data, then updates with each entry and step', async () => {
  const screen = await render(<Dashboard />)
  await expect.element(screen.getByText('未统计')).toBeVisible()
  const steps = screen.getByRole('heading', { name: '今日步数' }).element().closest('section')!
  expect(steps.textContent).toContain('---- 公里-- 千卡')
  await expect.element(screen.getByText('年龄: -- 岁')).toBeVisible()
  expect(ask).not.toHaveBeenCalled()
  await expect.element(screen.getByText('平稳的周期')).toBeVisible()

  // A heart rate of 110 is too fast for the calming text.
  void writeText('user_body_metrics', JSON.stringify({ height: '180', weight: '60', heart_rate: '110' }))
  await expect.element(screen.getByText('平稳的周期')).not.toBeInTheDocument()
  PedometerService.getInstance().start()
  await vi.waitFor(() => expect(steps.textContent).toContain('实测'))
  // The phone counts from its last restart, so only the steps after the first count are new.
  for (const count of [100, 101, 10_101]) phone.count(count)
  await vi.waitFor(() => expect(steps.textContent).toContain('10,001实测7.47 公里464 千卡'))
  await expect.element(screen.getByText('BMI: 18.5')).toBeVisible()
})

test('shows known 【states】 in the AI insight as chips, and caches the insight despite new steps', async () => {
  installTestModel()
  PedometerService.getInstance().start()
  ask.mockResolvedValue('昨夜【睡眠充足】，【心率惊人】。')
  const screen = await render(<Dashboard />)
  await expect.element(screen.getByText('昨夜睡眠充足，【心率惊人】。')).toBeVisible()
  phone.count(20_000)
  await screen.unmount()
  const again = await render(<Dashboard />)
  await expect.element(again.getByText('昨夜睡眠充足，【心率惊人】。')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})

test('copies a selected blood type to the profile, but not an empty one', async () => {
  const screen = await render(<Dashboard />)
  const choose = async (bloodType: string) => {
    await screen.getByRole('button', { name: '编辑' }).click()
    await screen.getByLabelText('血型').selectOptions(bloodType)
    await screen.getByRole('button', { name: '保存档案' }).click()
    await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
    return getProfile().bloodType
  }
  expect(await choose('B型')).toBe('B型')
  expect(await choose('未设置')).toBe('B型')
})

const saveCriticalBloodPressure = () =>
  void writeText('user_body_metrics', JSON.stringify({ blood_pressure: '205/128' }))

test('shows urgent advice in place of calming texts and suggested activities', async () => {
  saveCriticalBloodPressure()
  const screen = await render(<Dashboard />)
  const advice = screen.getByRole('alert').filter({ hasText: '血压很高' })
  await expect.element(advice).toBeVisible()
  await expect.element(screen.getByText('增加户外活动')).not.toBeInTheDocument()
  await expect.element(screen.getByText('行动推进')).not.toBeInTheDocument()
})

test('shows urgent advice while the AI is asked, tells the AI about it, and keeps it above the answer', async () => {
  saveCriticalBloodPressure()
  installTestModel()
  let answer = (_text: string) => {}
  ask.mockReturnValue(new Promise<string>((resolve) => (answer = resolve)))
  const screen = await render(<Dashboard />)
  const advice = screen.getByRole('alert').filter({ hasText: '血压很高' })
  await expect.element(advice).toBeVisible()
  expect(ask.mock.lastCall![0]).toContain('先明确建议就医')
  answer('今天能量不错。')
  await expect.element(screen.getByText('今天能量不错。')).toBeVisible()
  await expect.element(advice).toBeVisible()
})
