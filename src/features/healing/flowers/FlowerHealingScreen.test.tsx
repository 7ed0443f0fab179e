import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { FlowerHealingScreen } from './FlowerHealingScreen'
import { flowerRecords } from './flowerRecords'

const ask = vi.spyOn(aiService, 'generateContent')
const ANSWER = '{"flowerLanguage":"慢慢来","healingMessage":"今晚早点睡。","energyTags":["#安睡"],"color":"red"}'

beforeEach(() => {
  ask.mockReset()
  void flowerRecords.write([])
})

const nothing = () => {}
const open = () =>
  render(
    <FlowerHealingScreen
      profile={DEFAULT_USER_PROFILE}
      onBack={nothing}
      onOpenRecords={nothing}
      onOpenCollection={nothing}
    />,
  )

test('saves the card of the day even if the user leaves early, and deletes it when they choose again', async () => {
  let finish = (_: string) => {}
  ask.mockReturnValueOnce(
    new Promise((resolve) => {
      finish = resolve
    }),
  )
  const left = await open()
  await left.getByRole('button', { name: '需要平静' }).click()
  await expect.element(left.getByText('正在感知脉轮能量，寻找你的幸运花...')).toBeVisible()
  await left.unmount()
  finish(ANSWER)
  await vi.waitFor(() => expect(flowerRecords.read()).toHaveLength(1))
  expect(flowerRecords.read()[0]).toMatchObject({ mood: '需要平静', energyTags: ['#安睡'] })
  expect(flowerRecords.read()[0]!.flower.color).toMatch(/^from-/)

  const screen = await open()
  await expect.element(screen.getByText('"今晚早点睡。"')).toBeVisible()
  await screen.getByRole('button', { name: '返回' }).last().click()
  await expect.element(screen.getByText('今日已选')).toBeVisible()
  await screen.getByRole('button', { name: '查看' }).click()
  await screen.getByRole('button', { name: '重新选择心情' }).click()
  await expect.element(screen.getByText('此刻，你的内心感受是...')).toBeVisible()
  expect(flowerRecords.read()).toEqual([])
})

test('if the AI fails, shows a local card without saving it, and keeps the earlier one', async () => {
  vi.spyOn(console, 'error').mockImplementation(nothing)
  ask.mockResolvedValueOnce('今天不写 JSON').mockResolvedValueOnce(ANSWER)
  const screen = await open()
  await screen.getByRole('button', { name: '想要勇气' }).click()
  await expect.element(screen.getByText('#自然疗愈')).toBeVisible()
  expect(flowerRecords.read()).toEqual([])
  await screen.getByRole('button', { name: '重试' }).click()
  await expect.element(screen.getByText('#安睡')).toBeVisible()
  expect(flowerRecords.read()).toHaveLength(1)

  ask.mockResolvedValueOnce('今天不写 JSON')
  await screen.getByRole('button', { name: '返回' }).last().click()
  await screen.getByRole('button', { name: '压力山大' }).click()
  await expect.element(screen.getByText('#自然疗愈')).toBeVisible()
  await screen.getByRole('button', { name: '重新选择心情' }).click()
  expect(flowerRecords.read()).toMatchObject([{ mood: '想要勇气' }])
})
