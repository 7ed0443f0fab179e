import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { writeSetting } from '@/services/settings'
import { dietLogStore } from '@/services/wellness/dietLog'
import { installTestModel } from '@/test/testModel'
import { DietLogScreen } from './DietLogScreen'

const ask = vi.spyOn(aiService, 'generateContent')

/** Only a result with a high confidence counts as one of the AI, all others as an estimate. */
const APPLE = { caloriesPer100g: 52, proteinPer100g: 0.3, fatPer100g: 0.2, carbsPer100g: 14, confidence: 'medium' }

/** Lookups and advice wait until the input has not changed for this long. */
const DEBOUNCE_MS = 800
const CONFIRMATION_MS = 2200

beforeEach(() => {
  ask.mockReset()
  installTestModel()
  // Two minutes before midnight.
  vi.useFakeTimers({ toFake: ['Date', 'setTimeout', 'clearTimeout'], now: new Date(2026, 11, 23, 23, 58) })
})

afterEach(() => void vi.useRealTimers())

const open = () => render(<DietLogScreen profile={DEFAULT_USER_PROFILE} onBack={() => {}} />)

test('saves a food begun before midnight for that day, although the diary shows the new one', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  await screen.getByRole('button', { name: '添加记录' }).click()
  await screen.getByRole('combobox', { name: '餐次' }).selectOptions('dinner')
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(screen.getByText('2026-12-24').first()).toBeInTheDocument()
  await screen.getByLabelText('名称').fill('苹果')
  await screen.getByRole('button', { name: '添加', exact: true }).click()
  await expect.poll(() => dietLogStore.getAll()).toMatchObject([{ name: '苹果', dateKey: '2026-12-23' }])
})

test('with AI interpretation off, shows the default nutrition of the food category', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  await screen.getByRole('button', { name: '添加记录' }).click()
  await screen.getByLabelText('名称').fill('苹果')
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.element(screen.getByText('蔬菜的常见值')).toBeVisible()
  await expect.element(screen.getByRole('button', { name: '添加 (35 kcal)' })).toBeVisible()
  expect(ask).not.toHaveBeenCalled()
})

test('looks up a food only if its name has two characters', async () => {
  ask.mockResolvedValue(JSON.stringify({ name: '青苹果', ...APPLE }))
  const screen = await open()
  await screen.getByRole('button', { name: '添加记录' }).click()
  const name = screen.getByLabelText('名称')
  await name.fill('青')
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await name.fill('青苹果')
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.element(screen.getByRole('button', { name: '添加 (52 kcal)' })).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})

test('a slow AI answer delays adding a food for only 5 seconds, and is still cached', async () => {
  let answer = (_: string) => {}
  ask.mockReturnValueOnce(
    new Promise((resolve) => {
      answer = resolve
    }),
  )
  const screen = await open()
  await screen.getByRole('button', { name: '添加记录' }).click()
  await screen.getByLabelText('名称').fill('苹果')
  vi.advanceTimersByTime(DEBOUNCE_MS)
  const add = screen.getByRole('button', { name: '添加', exact: true })
  await expect.element(add).toBeDisabled()
  vi.advanceTimersByTime(5000)
  await add.click()
  await expect.poll(() => dietLogStore.getAll()).toMatchObject([{ nutrition: { calories: 35, source: 'estimate' } }])
  answer(JSON.stringify({ name: '苹果', ...APPLE }))
  await expect.poll(() => dietLogStore.getNutritionFromCache('苹果', 'vegetable')?.calories).toBe(52)
})

test('adding a suggested meal asks the AI once, and the next visit uses the cached advice', async () => {
  const macro = { carbPct: 50, proteinPct: 20, fatPct: 30 }
  const analysis = { caloriesEstimate: 810, macro, sugarOilRisk: '低', summary: '清淡均衡', reminders: ['多喝水'] }
  ask.mockResolvedValue(JSON.stringify(analysis))
  const first = await open()
  await first.getByRole('button', { name: '一键录入' }).click()
  await expect.element(first.getByText('已录入午餐建议 3 项')).toBeVisible()
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.element(first.getByText('清淡均衡')).toBeVisible()
  await first.unmount()
  const second = await open()
  await expect.element(second.getByText('清淡均衡')).toBeVisible()
  expect(ask).toHaveBeenCalledOnce()
})

test('a suggested meal adds its calories and nutrients to the day', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  await expect.element(screen.getByText('预计本餐 810 kcal')).toBeVisible()
  await screen.getByRole('button', { name: '一键录入' }).click()
  await expect.element(screen.getByText('饮食摄入810')).toBeVisible()
  expect(dietLogStore.summarizeDay('2026-12-23')).toMatchObject({ caloriesEstimate: 810, fatEstimate: 25.6 })
})

test('the prompt marks only typed calories as typed, and omits days without entries', async () => {
  ask.mockResolvedValue('')
  const rice = { dateKey: '2026-12-23', mealCategory: 'lunch', foodCategory: 'staple', name: '米饭', score: 7 } as const
  await dietLogStore.add({ ...rice, dateKey: '2026-12-20' })
  await dietLogStore.add({ ...rice, name: '炒饭', calories: 500 })
  await dietLogStore.add(rice)
  await open()
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.poll(() => ask.mock.lastCall?.[0]).toContain('：2026-12-20:130，2026-12-23:630\n')
  expect(ask.mock.lastCall?.[0]).toContain('米饭（分数7/10；约130kcal）')
  expect(ask.mock.lastCall?.[0]).toContain('炒饭（分数7/10；手动500kcal）')
})

test('foods start with the last chosen meal, but on a new day with breakfast', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  const add = screen.getByRole('button', { name: '添加记录' })
  const meal = screen.getByRole('combobox', { name: '餐次' })
  await add.click()
  await meal.selectOptions('dinner')
  await screen.getByRole('button', { name: '关闭' }).click()
  await add.click()
  await expect.element(meal).toHaveValue('dinner')
  await screen.getByRole('button', { name: '关闭' }).click()
  vi.advanceTimersByTime(5 * 60_000)
  await expect.element(screen.getByText('2026-12-24').first()).toBeInTheDocument()
  await add.click()
  await expect.element(meal).toHaveValue('breakfast')
})

test('a reopened sheet shows the same estimate, and saves it as an estimate', async () => {
  ask.mockResolvedValueOnce(JSON.stringify({ name: '雪梨', ...APPLE, notes: '带皮' }))
  const screen = await open()
  const add = screen.getByRole('button', { name: '添加记录' })
  await add.click()
  await screen.getByLabelText('名称').fill('雪梨')
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.element(screen.getByText('带皮')).toBeVisible()
  await screen.getByRole('button', { name: '关闭' }).click()
  await add.click()
  vi.advanceTimersByTime(DEBOUNCE_MS)
  await expect.element(screen.getByText('带皮')).toBeVisible()
  await screen.getByRole('button', { name: '添加 (52 kcal)' }).click()
  await expect.poll(() => dietLogStore.getAll()).toMatchObject([{ nutrition: { calories: 52, source: 'estimate' } }])
})

test('the date dialog accepts only a valid date', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '选择' }).click()
  const dialog = screen.getByRole('dialog')
  const confirm = dialog.getByRole('button', { name: '确认' })
  // Date fields accept years with five digits.
  await dialog.getByLabelText('日期').fill('12026-12-20')
  await expect.element(confirm).toBeDisabled()
  await dialog.getByLabelText('日期').fill('2026-12-20')
  await confirm.click()
  await expect.element(screen.getByText('2026-12-20', { exact: true })).toBeVisible()
})

test('keeps a half-entered food and its meal until the next visit', async () => {
  void writeSetting('useAIInterpretation', false)
  const first = await open()
  await first.getByRole('button', { name: '添加记录' }).click()
  await first.getByRole('combobox', { name: '餐次' }).selectOptions('dinner')
  await first.getByLabelText('名称').fill('荞麦面')
  await first.unmount()
  const second = await open()
  await second.getByRole('button', { name: '添加记录' }).click()
  await expect.element(second.getByLabelText('名称')).toHaveValue('荞麦面')
  await expect.element(second.getByRole('combobox', { name: '餐次' })).toHaveValue('dinner')
})

test('adding a second meal restarts the timeout of the confirmation', async () => {
  void writeSetting('useAIInterpretation', false)
  const screen = await open()
  const add = screen.getByRole('button', { name: '一键录入' })
  const confirmation = screen.getByText(/已录入午餐建议/)
  await add.click()
  await expect.element(confirmation).toBeVisible()
  vi.advanceTimersByTime(CONFIRMATION_MS - 1)
  await add.click()
  // Two meals of three dishes.
  await expect.poll(() => dietLogStore.getAll()).toHaveLength(6)
  await expect.element(add).toBeEnabled()
  vi.advanceTimersByTime(CONFIRMATION_MS - 1)
  await expect.element(confirmation).toBeVisible()
  vi.advanceTimersByTime(1)
  await expect.element(confirmation).not.toBeInTheDocument()
})
