import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText } from '@/platform/keyValueStore'
import { moodDiaryService } from '@/services/wellness/moodDiary'
import { MoodDiaryScreen } from './MoodDiaryScreen'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 23, 59) }))
afterEach(() => void vi.useRealTimers())

const open = () => render(<MoodDiaryScreen onBack={() => {}} />)
const listEntries = () => moodDiaryService.getAllEntries().map(({ date, description }) => [date, description])
/** Returns to the app, as after it was in the background. */
const returnAt = (now: Date) => {
  vi.setSystemTime(now)
  document.dispatchEvent(new Event('visibilitychange'))
}

test('saves a mood begun before midnight under its day, then shows an empty form for the new one', async () => {
  const first = await open()
  await first.getByRole('radio', { name: '平静' }).click()
  await first.getByLabelText('补充描述').fill('雪后的下午')
  returnAt(new Date(2026, 11, 24, 0, 1))
  await expect.element(first.getByText('12月23日感觉怎么样？')).toBeVisible()
  await first.unmount()
  // The draft is saved, and so survives even a restart.
  expect(readText('mood-diary-unsaved')).toContain('雪后的下午')

  const screen = await open()
  await screen.getByRole('button', { name: '发布心情' }).click()
  await expect.element(screen.getByText('12月23日的心情已记录。', { exact: true })).toBeVisible()
  expect(listEntries()).toEqual([['2026-12-23', '雪后的下午']])
  returnAt(new Date(2026, 11, 24, 7, 0))
  await expect.element(screen.getByText('今天感觉怎么样？')).toBeVisible()
  await expect.element(screen.getByLabelText('补充描述')).toHaveValue('')
})

test('a text begun before midnight stays with its day, even if the user clears and rewrites it', async () => {
  const screen = await open()
  await screen.getByLabelText('补充描述').fill('雪后的下午')
  returnAt(new Date(2026, 11, 24, 0, 1))
  await screen.getByLabelText('补充描述').fill('')
  await screen.getByLabelText('补充描述').fill('雪后的夜晚')
  await screen.getByRole('radio', { name: '平静' }).click()
  await screen.getByRole('button', { name: '发布心情' }).click()
  await expect.poll(listEntries).toEqual([['2026-12-23', '雪后的夜晚']])
})

test('the form of a new day does not show the mood of the day before', async () => {
  await moodDiaryService.saveMood('happy', '昨天的话')
  const screen = await open()
  await expect.element(screen.getByLabelText('补充描述')).toHaveValue('昨天的话')
  returnAt(new Date(2026, 11, 24, 0, 1))
  await expect.element(screen.getByLabelText('补充描述')).toHaveValue('')
  await expect.element(screen.getByRole('button', { name: '发布心情' })).toBeDisabled()
})
