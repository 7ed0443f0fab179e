import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { installTestModel } from '@/test/testModel'
import { MeridianClockScreen } from './MeridianClockScreen'
import { OrganCareScreen } from './OrganCareScreen'
import { ORGAN_CARE_REMINDER_KEY } from './organCareReminder'

const person: UserProfile = {
  ...DEFAULT_USER_PROFILE,
  birthday: '1990-08-01',
  age: 35,
  physiologicalAge: 33.5,
  residencePlace: undefined,
}
const openCare = (profile: UserProfile) =>
  render(<OrganCareScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)

beforeEach(() => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 3, 15, 10, 59, 58) })
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

test('an open clock moves on to the next double-hour', async () => {
  const screen = await render(<MeridianClockScreen profile={person} onBack={() => {}} />)
  await expect.element(screen.getByText('巳时')).toBeVisible()
  vi.setSystemTime(new Date(2026, 3, 15, 11, 0, 1))
  await expect.element(screen.getByText('午时')).toBeVisible()
  await expect.element(screen.getByRole('img', { name: '午时，心，火' })).toBeVisible()
})

test('shows both ages of the user', async () => {
  const screen = await openCare(person)
  await expect.element(screen.getByText('35岁 / 生理33.5岁')).toBeVisible()
})

test('without AI, composes the reminder from age, season and constitution', async () => {
  await writeSetting('useAIInterpretation', false)
  const screen = await openCare(person)
  await expect.element(screen.getByText('当前为春季。建议将关注重点放在肌肉、肾脏与肝脏，同时进行作息')).toBeVisible()
  await screen.rerender(
    <OrganCareScreen profile={{ ...person, age: 45, bodyType: 'qixu' }} onUpdateProfile={() => {}} onBack={() => {}} />,
  )
  await expect.element(screen.getByText('心肺与肝肾，同时结合气虚质体质')).toBeVisible()
})

test('fills gaps in the AI reminder with local texts, and requests it once a day', async () => {
  installTestModel()
  // `actions` should be a list, and `caution` a text. Models also add words before the JSON.
  const answer = { title: '护好肝与肾', summary: '春日里先睡好。', actions: '早睡', caution: 5 }
  const ask = vi.spyOn(aiService, 'generateContent').mockResolvedValue(`好的：${JSON.stringify(answer)}`)
  const first = await openCare(person)
  await expect.element(first.getByText('护好肝与肾')).toBeVisible()
  await expect.element(first.getByText('保护肌肉和骨骼')).toBeVisible()
  expect(JSON.parse(readText(ORGAN_CARE_REMINDER_KEY)!).value.generatedAt).toEqual(expect.any(Number))
  await first.unmount()
  const second = await openCare(person)
  await expect.element(second.getByText('护好肝与肾')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})
