import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { updateProfile } from '@/services/profile/profileStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { bodyMetrics } from '@/services/wellness/bodyMetrics'
import { Notices } from '@/ui/notices'
import { DAY_MS, MINUTE_MS, toCalendarDay } from '@/utils/days'
import { BodyMetricsDialog } from './BodyMetricsDialog'
import { BodyMetricsScreen } from './BodyMetricsScreen'

const thisYear = toCalendarDay(new Date()).year
const profile = { ...DEFAULT_USER_PROFILE, birthday: `${thisYear - 30}-01-01`, birthTime: '08:00', bloodType: 'B型' }
beforeEach(() => updateProfile(profile))
afterEach(() => void vi.useRealTimers())

const openScreen = (person = profile) =>
  render(
    <>
      <BodyMetricsScreen profile={person} onBack={() => {}} onOpenWeightTrend={() => {}} />
      <Notices />
    </>,
  )

test('asks for metrics if there are none for the AI report, and saves nothing', async () => {
  const screen = await openScreen()
  await screen.getByRole('button', { name: '获取 AI 科学健康报告' }).click()
  await expect.element(screen.getByRole('dialog')).toHaveTextContent('未能生成分析，请确保指标录入完整。')
  expect(bodyMetrics.read()).toEqual({})
})

test('saves a metric as it was typed, even if it is invalid', async () => {
  const screen = await openScreen()
  await screen.getByLabelText('腰围', { exact: true }).fill('九十')
  await expect.element(screen.getByText('格式有误')).toBeVisible()
  expect(bodyMetrics.read()).toEqual({ waist: '九十' })
})

test('the dialog rejects an implausible height', async () => {
  const screen = await render(<BodyMetricsDialog isOpen onClose={() => {}} onUpdate={() => {}} />)
  await screen.getByLabelText('身高 (cm)').fill('250.1')
  await screen.getByRole('button', { name: '保存档案' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请输入合理的身高（50-250 cm）')
  expect(bodyMetrics.read()).toEqual({})
})

test('the dialog saves only changed fields, so that the age still follows the birthday', async () => {
  await bodyMetrics.write({ blood_pressure: '120/80', weight: '65', weightUpdatedAt: '2026-12-01T00:00:00.000Z' })
  let updates = 0
  const screen = await render(<BodyMetricsDialog isOpen onClose={() => {}} onUpdate={() => updates++} />)
  await expect.element(screen.getByLabelText('年龄')).toHaveValue('30')
  await screen.getByLabelText('身高 (cm)').fill('250')
  await screen.getByRole('button', { name: '保存档案' }).click()
  await expect.poll(() => updates).toBe(1)
  expect(bodyMetrics.read()).toEqual({
    blood_pressure: '120/80',
    weight: '65',
    weightUpdatedAt: '2026-12-01T00:00:00.000Z',
    height: '250',
  })
})

test('does not save an age that was not typed, even if the birthday begins while the dialog is open', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(thisYear, 11, 31, 23, 59) })
  const screen = await render(<BodyMetricsDialog isOpen onClose={() => {}} onUpdate={() => {}} />)
  await screen.getByLabelText('身高 (cm)').fill('170')
  vi.setSystemTime(new Date(thisYear + 1, 0, 1))
  await userEvent.keyboard('{Enter}')
  await expect.poll(() => bodyMetrics.read()).toEqual({ height: '170' })
})

test('copies to the profile a blood type that another screen has saved', async () => {
  await bodyMetrics.write({ bloodType: 'O型' })
  const update = vi.fn()
  await render(
    <BodyMetricsScreen profile={profile} onBack={() => {}} onOpenWeightTrend={() => {}} onUpdateProfile={update} />,
  )
  expect(update).toHaveBeenCalledExactlyOnceWith({ bloodType: 'O型' })
})

test('reports a height that seems to be in metres', async () => {
  await bodyMetrics.write({ height: '1.7' })
  const screen = await openScreen()
  await expect.element(screen.getByText('「请输入合理的身高（50-250 cm）」')).toBeVisible()
})

test("the AI report uses the entered age, not the sample person's", async () => {
  const ask = vi.spyOn(aiService, 'generateContentStream').mockResolvedValue('很好')
  await bodyMetrics.write({ weight: '65', age: '70' })
  const screen = await openScreen(DEFAULT_USER_PROFILE)
  await screen.getByRole('button', { name: '获取 AI 科学健康报告' }).click()
  await expect.element(screen.getByText('很好')).toBeVisible()
  expect(ask.mock.lastCall![0]).toContain('年龄：70岁')
})

test('shows urgent advice for a high temperature once typing pauses, and hides it after a day', async () => {
  const screen = await openScreen()
  await screen.getByRole('tab', { name: '生命体征' }).click()
  await screen.getByLabelText('体温', { exact: true }).fill('39.8')
  expect(screen.getByRole('alert').query()).toBeNull()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('今天就去看医生')
  vi.useFakeTimers({ toFake: ['Date'], now: Date.now() + DAY_MS + MINUTE_MS })
  await expect.element(screen.getByRole('alert')).not.toBeInTheDocument()
})
