import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { FlowerHealingScreen } from './FlowerHealingScreen'
import { flowerRecords } from './flowerRecords'

const ANSWER = '{"flowerLanguage":"慢慢来","healingMessage":"今晚早点睡。","energyTags":["#安睡"],"color":"red"}'
const UNREADABLE_ANSWER = '今天不写 JSON'

beforeEach(() => void vi.spyOn(console, 'error').mockImplementation(() => {}))
afterEach(() => void vi.restoreAllMocks())

const mockAnswers = (...answers: string[]) => {
  const ask = vi.spyOn(aiService, 'generateContent')
  for (const answer of answers) ask.mockResolvedValueOnce(answer)
}

const openScreen = () =>
  render(
    <FlowerHealingScreen
      profile={DEFAULT_USER_PROFILE}
      onBack={() => {}}
      onOpenRecords={() => {}}
      onOpenCollection={() => {}}
    />,
  )
type Screen = Awaited<ReturnType<typeof openScreen>>

/** Returns from the card to the moods. The first button with this name is the back button of the page. */
const closeCard = (screen: Screen) => screen.getByRole('button', { name: '返回' }).last().click()

test('saves the card of the day even if the user leaves before the answer arrives', async () => {
  let answer = (_: string) => {}
  const arriving = new Promise<string>((resolve) => {
    answer = resolve
  })
  vi.spyOn(aiService, 'generateContent').mockReturnValueOnce(arriving)
  const screen = await openScreen()
  await screen.getByRole('button', { name: '需要平静' }).click()
  await expect.element(screen.getByText('正在感知脉轮能量，寻找你的幸运花...')).toBeVisible()
  await screen.unmount()
  answer(ANSWER)
  await vi.waitFor(() => expect(flowerRecords.read()).toHaveLength(1))
  const [record] = flowerRecords.read()
  expect(record).toMatchObject({ mood: '需要平静', energyTags: ['#安睡'] })
  // "red" is no colour of the palette, so the flower keeps its own.
  expect(record!.flower.color).toMatch(/^from-/)

  const reopened = await openScreen()
  await expect.element(reopened.getByText('"今晚早点睡。"')).toBeVisible()
})

test('deletes the card of the day if the user wants to choose another mood', async () => {
  mockAnswers(ANSWER)
  const screen = await openScreen()
  await screen.getByRole('button', { name: '需要平静' }).click()
  await expect.element(screen.getByText('#安睡')).toBeVisible()
  await closeCard(screen)
  await expect.element(screen.getByText('今日已选')).toBeVisible()
  await screen.getByRole('button', { name: '查看' }).click()
  await screen.getByRole('button', { name: '重新选择心情' }).click()
  await expect.element(screen.getByText('此刻，你的内心感受是...')).toBeVisible()
  expect(flowerRecords.read()).toEqual([])
})

test('shows a local card without saving it if the answer is unreadable, and saves that of a retry', async () => {
  mockAnswers(UNREADABLE_ANSWER, ANSWER)
  const screen = await openScreen()
  await screen.getByRole('button', { name: '想要勇气' }).click()
  await expect.element(screen.getByText('#自然疗愈')).toBeVisible()
  expect(flowerRecords.read()).toEqual([])
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText('#安睡')).toBeVisible()
  expect(flowerRecords.read()).toHaveLength(1)
})

test('keeps the earlier card of the day if the answer for another mood is unreadable', async () => {
  mockAnswers(ANSWER, UNREADABLE_ANSWER)
  const screen = await openScreen()
  await screen.getByRole('button', { name: '想要勇气' }).click()
  await expect.element(screen.getByText('#安睡')).toBeVisible()
  await closeCard(screen)
  await screen.getByRole('button', { name: '压力山大' }).click()
  await expect.element(screen.getByText('#自然疗愈')).toBeVisible()
  await screen.getByRole('button', { name: '重新选择心情' }).click()
  expect(flowerRecords.read()).toMatchObject([{ mood: '想要勇气' }])
})
