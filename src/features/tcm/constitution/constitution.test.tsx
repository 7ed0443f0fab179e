/*
 * Runs the constitution pages in a browser against the real profile store and checks what ends up
 * saved. Each test first writes the profile it needs with `updateProfile`, then renders, acts as a
 * user would and reads the store back. The first test drives the questionnaire with a fake clock,
 * and the others use a wrapper that follows the store.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { getProfile, storedProfile, updateProfile } from '@/services/profile/profileStore'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { CONSTITUTION_QUESTIONS } from '@/services/wellness/constitutionQuestions'
import { useStored } from '@/ui/hooks/useStored'
import { ConstitutionScreen } from './ConstitutionScreen'
import { ConstitutionTestScreen } from './ConstitutionTestScreen'

afterEach(() => void vi.useRealTimers())

const nextFrame = () => new Promise(requestAnimationFrame)

// Only these two timers are faked: `requestAnimationFrame` must stay real, or `nextFrame` would
// never resolve.
test('saves the result if the user leaves during the analysis, but opens no page', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  updateProfile(DEFAULT_USER_PROFILE)
  const complete = vi.fn()
  const screen = await render(<ConstitutionTestScreen onBack={() => {}} onComplete={complete} />)
  for (const { typeId } of CONSTITUTION_QUESTIONS) {
    const answer = screen.getByRole('button', { name: typeId === 'tebing' ? '经常' : '没有' }).element() as HTMLElement
    // Counts as a click by the keyboard, whereas such quick taps would count as double taps.
    answer.click()
    // Gives the page a real frame to handle the click before the fake clock moves on.
    await nextFrame()
    // The next question appears 200 ms after an answer, and the result 1500 ms after the last one.
    vi.advanceTimersByTime(200)
    await nextFrame()
  }
  // Only 200 of the 1500 ms have passed since the last answer, so nothing is saved yet.
  expect(getProfile().bodyType).toBeUndefined()
  await screen.unmount()
  // 经常 is worth 2 points, so five questions of this type add up to 10.
  expect(getProfile()).toMatchObject({ bodyType: 'tebing', bodyTypeScores: { pinghe: 0, tebing: 10 } })
  // Passes the finish delay: a timer that outlived the page would call `complete` now.
  vi.advanceTimersByTime(1500)
  expect(complete).not.toHaveBeenCalled()
})

/**
 * The main type is also the one with the most points, so it doesn't count as chosen by the user.
 */
const tested = {
  ...DEFAULT_USER_PROFILE,
  bodyType: 'yinxu',
  secondaryBodyType: 'qixu',
  bodyTypeScores: { qixu: 6, yinxu: 10 },
}
/**
 * Reads the profile from the store, so that whatever the page saves is rendered again.
 */
const Page = () => <ConstitutionScreen profile={useStored(storedProfile)} onBack={() => {}} onRetest={() => {}} />

test('computes and saves a missing score', async () => {
  updateProfile(tested)
  await render(<Page />)
  await expect.poll(() => getProfile().bodyConstitutionScore).toBe(36)
})

test('making the second type the main one leaves no second type, and marks the main one as chosen', async () => {
  updateProfile(tested)
  const screen = await render(<Page />)
  // A locator searches anew at each use, so this one can be absent first and visible later.
  const mark = screen.getByText('用户自选')
  await expect.element(screen.getByRole('heading', { name: '阴虚质' })).toBeVisible()
  await expect.element(mark).not.toBeInTheDocument()
  await screen.getByRole('button', { name: '气虚质' }).click()
  await screen.getByRole('button', { name: '设为主体质' }).click()
  await expect.element(mark).toBeVisible()
  expect(getProfile()).toMatchObject({ bodyType: 'qixu', secondaryBodyType: undefined })
})

// A blank field keeps the old score, 72.5 is rounded up, and 100.6 ends at the limit of 100.
test.each([
  ['', 36],
  ['72.5', 73],
  ['100.6', 100],
])('with a score of 36, entering "%s" saves %d', async (text, score) => {
  updateProfile({ ...tested, bodyConstitutionScore: 36 })
  const screen = await render(<Page />)
  await screen.getByRole('button', { name: '编辑体质与评分' }).click()
  await screen.getByLabelText('体质总评分').fill(text)
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  expect(getProfile().bodyConstitutionScore).toBe(score)
})
