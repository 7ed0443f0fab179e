import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { createExerciseType, exerciseRecordStore } from '@/services/wellness/exerciseRecords'
import { installTestModel } from '@/test/testModel'
import { Notices } from '@/ui/notices'
import { ExerciseTrackingScreen } from './ExerciseTrackingScreen'

const pickFile = vi.hoisted(() => vi.fn())
vi.mock('@/platform/files', async (original) => ({ ...(await original<object>()), pickFile }))

const ask = vi.spyOn(aiService, 'generateContent')

beforeEach(() => {
  ask.mockReset()
  installTestModel()
})

afterEach(() => void vi.useRealTimers())

async function openEntry() {
  const screen = await render(<ExerciseTrackingScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />)
  await screen.getByRole('button', { name: '记录运动' }).click()
  await screen.getByRole('radio', { name: '慢跑' }).click()
  return screen
}

test('debounces AI requests while the slider moves, and saves one record on a double tap', async () => {
  ask.mockResolvedValue('520 千卡')
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const screen = await openEntry()
  const slider = screen.getByRole('slider')
  for (const minutes of ['35', '45', '60']) await slider.fill(minutes)
  await expect.element(screen.getByRole('button', { name: '保存记录' })).toBeDisabled()
  expect(ask).not.toHaveBeenCalled()
  // The slider has rested for as long as the requests are debounced.
  vi.advanceTimersByTime(400)
  await expect.element(screen.getByText('520')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
  expect(ask.mock.lastCall?.[0]).toContain('60分钟')

  await screen.getByRole('button', { name: '保存记录' }).dblClick()
  await expect.element(screen.getByText('今天 · 60 min', { exact: true })).toBeVisible()
  expect(exerciseRecordStore.getRecords()).toMatchObject([{ type: '慢跑', duration: 60, calories: 520 }])
})

test('saves the default calories without an AI request if AI interpretation is switched off', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await openEntry()
  await screen.getByRole('button', { name: '保存记录' }).click()
  await expect.element(screen.getByText('今天 · 30 min', { exact: true })).toBeVisible()
  // Half an hour at 350 kcal per hour.
  expect(exerciseRecordStore.getRecords()).toMatchObject([{ calories: 175 }])
  expect(ask).not.toHaveBeenCalled()
})

test('an AI estimate that equals the default value counts as an answer', async () => {
  ask.mockResolvedValue('175 千卡')
  const screen = await openEntry()
  await expect.element(screen.getByText('175')).toBeVisible()
  expect(screen.getByText('按每小时约 350 千卡计算').query()).toBeNull()
})

test('distinguishes assessment options of equal value, and counts both', async () => {
  const screen = await render(<ExerciseTrackingScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />)
  await screen.getByRole('button', { name: '开始评估' }).click()
  for (const option of ['中强度 (慢跑、游泳)', '3-4 天']) {
    await screen.getByRole('button', { name: option }).click()
    await screen.getByRole('button', { name: '继续' }).click()
  }
  // The second tap on 精力充沛 deselects it.
  for (const option of ['腰椎/颈椎不适', '膝盖损伤风险', '精力充沛', '精力充沛']) {
    await screen.getByRole('button', { name: option }).click()
  }
  await screen.getByRole('button', { name: '完成评估' }).click()
  await expect.element(screen.getByText('还需燃烧 200 kcal')).toBeVisible()
  expect(exerciseRecordStore.getAssessment()).toEqual({ intensity_pref: 300, frequency: 1, body_state: [-50, -50] })
})

test('keeps the assessment open with its answers if saving fails', async () => {
  vi.spyOn(exerciseRecordStore.assessment, 'write').mockResolvedValueOnce(false)
  const screen = await render(
    <>
      <ExerciseTrackingScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />
      <Notices />
    </>,
  )
  await screen.getByRole('button', { name: '开始评估' }).click()
  for (const [option, next] of [
    ['低强度', '继续'],
    ['1-2 天', '继续'],
    ['精力充沛', '完成评估'],
  ]) {
    await screen.getByRole('button', { name: option }).click()
    await screen.getByRole('button', { name: next }).click()
  }
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(screen.getByRole('button', { name: '精力充沛' })).toHaveAttribute('aria-pressed', 'true')
})

test('a long unbroken name pushes neither its delete button nor the undo button off the screen', async () => {
  await exerciseRecordStore.saveCustomType(createExerciseType('x'.repeat(80), '有氧'))
  const screen = await render(
    <>
      <ExerciseTrackingScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />
      <Notices />
    </>,
  )
  await screen.getByRole('button', { name: '管理自定义' }).click()
  const remove = screen.getByRole('button', { name: /^删除 x/ })
  await expect.element(remove).toBeInViewport({ ratio: 0.9 })
  await remove.click()
  await expect.element(screen.getByRole('button', { name: '撤销' })).toBeInViewport({ ratio: 0.9 })
})

test("rejects another screen's export instead of reporting success", async () => {
  pickFile.mockResolvedValue(new File([JSON.stringify({ type: 'solvane_weight_trend', entries: [] })], 'weight.json'))
  const screen = await render(
    <>
      <ExerciseTrackingScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />
      <Notices />
    </>,
  )
  await screen.getByRole('button', { name: '更多' }).click()
  await screen.getByText('导入记录').click()
  await expect.element(screen.getByRole('dialog')).toHaveTextContent('导入失败')
  await expect.element(screen.getByRole('button', { name: '撤销' })).not.toBeInTheDocument()
})
