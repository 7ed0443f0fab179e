import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { getProfile, storedProfile, updateProfile } from '@/services/profile/profileStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { useStored } from '@/ui/hooks/useStored'
import { ConstitutionScreen } from './ConstitutionScreen'
import { ConstitutionTestScreen } from './ConstitutionTestScreen'

afterEach(() => void vi.useRealTimers())

const nextFrame = () => new Promise(requestAnimationFrame)

test('saves the result if the user leaves during the analysis, but opens no page', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  updateProfile(DEFAULT_USER_PROFILE)
  const complete = vi.fn()
  const screen = await render(<ConstitutionTestScreen onBack={() => {}} onComplete={complete} />)
  const tap = async (text: string) => {
    const button = screen.getByRole('button', { name: text }).element() as HTMLElement
    button.click()
    await nextFrame()
  }
  // Only the last of the nine types, 特禀质, gets points: its five questions come last.
  for (let question = 1; question <= 44; question++) {
    await tap(question > 40 ? '经常' : '没有')
    vi.advanceTimersByTime(200)
    await nextFrame()
  }
  await tap('经常')
  vi.advanceTimersByTime(1000)
  expect(getProfile().bodyType).toBeUndefined()
  await screen.unmount()
  expect(getProfile()).toMatchObject({ bodyType: 'tebing', bodyTypeScores: { pinghe: 0, tebing: 10 } })
  vi.advanceTimersByTime(5000)
  expect(complete).not.toHaveBeenCalled()
})

const Page = () => <ConstitutionScreen profile={useStored(storedProfile)} onBack={() => {}} onRetest={() => {}} />

test('the user can change types and score, and the two types always differ', async () => {
  updateProfile({
    ...DEFAULT_USER_PROFILE,
    bodyType: 'yinxu',
    secondaryBodyType: 'qixu',
    bodyTypeScores: { qixu: 6, yinxu: 10 },
  })
  const screen = await render(<Page />)
  await expect.poll(() => getProfile().bodyConstitutionScore).toBe(36)
  await expect.element(screen.getByText('用户自选')).not.toBeInTheDocument()

  await screen.getByRole('button', { name: '气虚质' }).click()
  await screen.getByRole('button', { name: '设为主体质' }).click()
  await expect.element(screen.getByText('用户自选')).toBeVisible()
  expect(getProfile()).toMatchObject({ bodyType: 'qixu', secondaryBodyType: undefined })

  const edit = async (score: string) => {
    await screen.getByRole('button', { name: '编辑体质与评分' }).click()
    await screen.getByLabelText('体质总评分').fill(score)
    await screen.getByRole('button', { name: '保存' }).click()
    await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
    return getProfile().bodyConstitutionScore
  }
  expect(await edit('')).toBe(36)
  expect(await edit('72.5')).toBe(73)
  expect(await edit('100.6')).toBe(100)
})
