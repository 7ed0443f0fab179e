/*
 * Checks the energy page together with its saved tasks: how an index is displayed, how tasks are
 * drawn and ticked, and what happens on a new day or with damaged data. The tests look at both the
 * screen and the store, because the page saves its tasks in an effect after the first render.
 * Those about days fake the date before opening the page.
 */
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText, writeText } from '@/platform/keyValueStore'
import { EnergyStationScreen } from './EnergyStationScreen'
import { dailyTasks, doneTasks, ENERGY_BOOST_KEYS, TASKS_A_DAY } from './energyTasks'

afterEach(() => void vi.useRealTimers())

const open = (energyIndex?: number) =>
  render(<EnergyStationScreen energyIndex={energyIndex} onBack={() => {}} onOpenMoodEnergy={() => {}} />)

// The cases sit at the limits: 35, 70 and 75 still belong to the lower range, and 75 is cloudy
// with pleasant moods, as weather and moods have separate limits.
test.each([
  [undefined, 50, '多云', '紧绷'],
  [120, 100, '晴朗', '兴奋'],
  [75.6, 76, '晴朗', '兴奋'],
  [75, 75, '多云', '兴奋'],
  [70, 70, '多云', '紧绷'],
  [35, 35, '多云', '焦虑'],
  [-5, 0, '多云', '焦虑'],
])('the index %s shows as %d, with the weather %s and matching moods', async (energyIndex, shown, weather, mood) => {
  const screen = await open(energyIndex)
  await expect.element(screen.getByText(String(shown), { exact: true })).toBeVisible()
  await expect.element(screen.getByText(weather)).toBeVisible()
  await expect.element(screen.getByText(mood, { exact: true })).toBeVisible()
})

test('picks different tasks; a tap ticks one, and a later tap unticks it', async () => {
  const screen = await open()
  const tapTask = (index: number) => screen.getByRole('listitem').nth(index).getByRole('button').click()
  // Polls because the tasks are drawn after rendering. Four different ids also prove that no task
  // was drawn twice.
  await expect.poll(() => new Set(dailyTasks.read().map(({ id }) => id)).size).toBe(TASKS_A_DAY)
  const ids = dailyTasks.read().map(({ id }) => id)
  // Another task is tapped in between, as two quick taps on the same one would count as a double tap.
  await tapTask(1)
  await tapTask(3)
  // The ids are kept in the order of ticking.
  expect(doneTasks.read()).toEqual([ids[1], ids[3]])
  await tapTask(1)
  expect(doneTasks.read()).toEqual([ids[3]])
})

test('keeps the tasks and their ticks for a day, and an open page shows new ones the next day', async () => {
  // Only `Date` is faked, so timers and polling keep running. Month 11 is December.
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 7) })
  const screen = await open()
  await screen.getByRole('listitem').first().getByRole('button').click()
  const tasks = dailyTasks.read()

  // Still the same date, one minute before midnight, so reopening must not draw again.
  vi.setSystemTime(new Date(2026, 11, 23, 23, 59))
  await screen.unmount()
  const evening = await open()
  await expect.element(evening.getByText('已完成 1/4')).toBeVisible()
  expect(dailyTasks.read()).toEqual(tasks)

  // The page stays mounted this time and has to notice the new date itself.
  vi.setSystemTime(new Date(2026, 11, 24, 7))
  await expect.element(evening.getByText('已完成 0/4')).toBeVisible()
  expect(readText(ENERGY_BOOST_KEYS.lastReset)).toBe('2026-12-24')
  // The ticks are removed as a whole when a day begins, not saved as an empty list.
  expect(readText(ENERGY_BOOST_KEYS.completed)).toBeUndefined()
  await evening.getByRole('listitem').first().getByRole('button').click()
  expect(doneTasks.read()).toEqual([dailyTasks.read()[0]!.id])
})

test('replaces invalid saved tasks with new ones, and saves them', async () => {
  vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 11, 23, 7) })
  // The saved day matches, so it is only the unreadable list that makes `beginDay` draw again.
  void writeText(ENERGY_BOOST_KEYS.lastReset, '2026-12-23')
  void writeText(ENERGY_BOOST_KEYS.activities, '[{"id":')
  const screen = await open()
  await expect.poll(() => screen.getByRole('listitem').elements().length).toBe(TASKS_A_DAY)
  // Reads the raw text, to show that the new tasks were saved and not just displayed.
  expect(JSON.parse(readText(ENERGY_BOOST_KEYS.activities)!)).toHaveLength(TASKS_A_DAY)
})
