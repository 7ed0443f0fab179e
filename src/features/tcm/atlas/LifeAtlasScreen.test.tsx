import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { vitalsStore } from '@/services/wellness/vitals'
import { installTestModel } from '@/test/testModel'
import { LifeAtlasScreen } from './LifeAtlasScreen'

afterEach(() => void vi.restoreAllMocks())

const person: UserProfile = { ...DEFAULT_USER_PROFILE, birthday: '1986-05-02', age: 40, physiologicalAge: 45 }

const open = (profile: UserProfile, onOpen = () => {}) =>
  render(<LifeAtlasScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} onOpen={onOpen} />)

test('shows the difference in age, and placeholders for what is unknown', async () => {
  const screen = await open(person)
  await expect.element(screen.getByText('体质：未设置')).toBeVisible()
  await screen.getByRole('tab', { name: '科学观测' }).click()
  await expect.element(screen.getByText('较实际年龄：+5 岁')).toBeVisible()
  await expect.element(screen.getByText('-- 步')).toBeVisible()
})

test('shows a new blood pressure at once, and a tap on it opens its page', async () => {
  const openPage = vi.fn()
  const screen = await open(person, openPage)
  await screen.getByRole('tab', { name: '科学观测' }).click()
  const pressure = screen.getByRole('button', { name: '血压控制' })
  await expect.element(pressure).toHaveTextContent('待记录')
  await vitalsStore.addBPRecord({ dateKey: '2026-12-23', time: '07:30', systolic: 126, diastolic: 78, pulse: 72 })
  await expect.element(pressure).toHaveTextContent('126/78')
  await pressure.click()
  expect(openPage).toHaveBeenCalledWith('blood_pressure')
})

test('keeps the AI tip while the other tab is shown', async () => {
  installTestModel()
  const ask = vi.spyOn(aiService, 'generateContentStream').mockResolvedValue('午后慢走二十分钟。')
  const screen = await open({ ...person, bodyType: 'qixu' })
  const tip = screen.getByText('午后慢走二十分钟。')
  await expect.element(tip).toBeVisible()
  await screen.getByRole('tab', { name: '科学观测' }).click()
  await expect.element(tip).not.toBeVisible()
  await screen.getByRole('tab', { name: '生命探索' }).click()
  await expect.element(tip).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})
