import { afterEach, beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { onWindowEvent } from '@/services/windowEvents'
import { installTestModel } from '@/test/testModel'
import { cupThrowHistory } from './cupThrows'
import { FortuneSticksScreen } from './FortuneSticksScreen'

const SHAKE_MS = 1500
const THROW_MS = 1200
/** How long the screen ignores a second tap. */
const SECOND_TAP_MS = 350

/** Random numbers that decide how a cup lands, and which stick is drawn. */
const FLAT = 0.1
const CONVEX = 0.5
const STANDING = 0.96
const SEVENTH_STICK = 0.65

const ask = vi.spyOn(aiService, 'generateContentStream')
const random = vi.spyOn(Math, 'random')

beforeEach(() => {
  ask.mockReset()
  random.mockReset()
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'] })
  installTestModel()
  void cupThrowHistory.write([])
})
afterEach(() => void vi.useRealTimers())

const open = () => render(<FortuneSticksScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />)
type Screen = Awaited<ReturnType<typeof open>>

async function draw(screen: Screen, question: string) {
  await screen.getByRole('textbox').fill(question)
  // The second tap must not reach what has appeared under the finger.
  await screen.getByRole('button', { name: '确认祈请' }).dblClick()
  vi.advanceTimersByTime(SECOND_TAP_MS)
  random.mockReturnValue(SEVENTH_STICK)
  await screen.getByRole('button', { name: '摇动灵筒' }).click()
  vi.advanceTimersByTime(SHAKE_MS)
  await expect.element(screen.getByRole('heading', { name: '第 7 签：贵人指点' })).toBeVisible()
}

async function throwCups(screen: Screen, cups: number[]) {
  for (const cup of cups) random.mockReturnValueOnce(cup)
  await screen.getByRole('button', { name: '掷筊请印' }).click()
  vi.advanceTimersByTime(THROW_MS)
}

test('saves a stick only when the cups confirm it', async () => {
  const screen = await open()
  await draw(screen, ' 要不要搬家 ')
  await throwCups(screen, [FLAT, CONVEX, STANDING])
  await expect.element(screen.getByText('立杯', { exact: true })).toBeVisible()
  expect(cupThrowHistory.read()).toEqual([])

  await screen.getByRole('button', { name: '再掷一次' }).click()
  vi.advanceTimersByTime(SECOND_TAP_MS)
  await throwCups(screen, [FLAT, CONVEX, CONVEX])
  await expect.element(screen.getByRole('heading', { name: '圣意通达' })).toBeVisible()
  expect(cupThrowHistory.read()).toMatchObject([
    { result: '圣杯', cups: [0, 1, 1], question: '要不要搬家', lot: { id: 7 } },
  ])
})

test('doesn’t save a failed reading, and saves a late one with its own stick', async () => {
  const screen = await open()
  await draw(screen, '要不要搬家')
  await throwCups(screen, [FLAT, CONVEX, CONVEX])
  ask.mockRejectedValueOnce(new Error('offline'))
  await screen.getByRole('button', { name: '获取洞察' }).click()
  await expect.element(screen.getByText('暂时无法通过 AI 连接灵感')).toBeVisible()
  expect(cupThrowHistory.read()[0]).not.toHaveProperty('aiInterpretation')

  let answer = (_: string) => {}
  ask.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve
    }),
  )
  await screen.getByRole('button', { name: '获取洞察' }).click()
  await screen.getByRole('button', { name: '重新开始流程' }).click()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(2))
  answer('先去那条街住一晚')
  await vi.waitFor(() => expect(cupThrowHistory.read()[0]!.aiInterpretation).toBe('先去那条街住一晚'))
  expect(screen.container.textContent).not.toContain('先去那条街住一晚')
  await screen.getByRole('button', { name: /要不要搬家/ }).click()
  await expect.element(screen.getByText('先去那条街住一晚')).toBeVisible()
})

test('reports a draw for its badge', async () => {
  const badge = vi.fn()
  onTestFinished(onWindowEvent('solvane_badge_action', badge))
  await draw(await open(), '')
  expect(badge).toHaveBeenCalledWith({ actionId: 'draw_good_luck_sign' })
})

test('saves a throw even if the screen closes before it ends, and leaves out a blank question', async () => {
  const screen = await open()
  await draw(screen, ' ')
  random.mockReturnValueOnce(FLAT).mockReturnValue(CONVEX)
  await screen.getByRole('button', { name: '掷筊请印' }).click()
  await screen.unmount()
  vi.advanceTimersByTime(THROW_MS)
  expect(cupThrowHistory.read()).toMatchObject([{ result: '圣杯' }])
  expect(cupThrowHistory.read()[0]).not.toHaveProperty('question')
})

test('blocks a question about suicide, and shows emergency numbers', async () => {
  const screen = await open()
  await screen.getByRole('textbox').fill('我是不是该去死')
  await expect.element(screen.getByRole('button', { name: '确认祈请' })).toBeDisabled()
  await expect.element(screen.getByRole('link', { name: '110' })).toBeVisible()
  await expect.element(screen.getByText(/不交给运气/)).toBeVisible()
})
