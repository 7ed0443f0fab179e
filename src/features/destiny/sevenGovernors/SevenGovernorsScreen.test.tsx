import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { SevenGovernorsScreen } from './SevenGovernorsScreen'

const ask = vi.spyOn(aiService, 'generateContent')

const PLACES = '太阳子 月亮子 金星子 水星子 月孛子 木星酉 火星酉 土星酉 罗睺午 计都卯 紫气午'.split(' ')
const READING = JSON.stringify({
  chart: {
    mingGong: '戌',
    palaces: [{ earthBranch: '酉', name: '妻妾' }],
    stars: PLACES.map((place) => ({ name: place.slice(0, 2), palace: place.slice(2) })),
  },
  analysis: { summary: '火星入命' },
})

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  installTestModel()
})

const overlaps = (a: DOMRect, b: DOMRect) =>
  Math.min(a.right, b.right) - Math.max(a.left, b.left) > 1 && Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top) > 5

test('star names never overlap, a tap opens a palace, and a failed refresh keeps the reading', async () => {
  ask.mockResolvedValueOnce('今日无盘').mockResolvedValueOnce(READING).mockRejectedValue(new Error('offline'))
  const profile = { ...DEFAULT_USER_PROFILE, birthTime: '09:10', nickname: '王家三口👨‍👩‍👧' }
  const screen = await render(<SevenGovernorsScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)
  await expect.element(screen.getByText('数据加载失败，请重试')).toBeVisible()
  await screen.getByRole('main').getByRole('button', { name: '重新生成' }).click()
  await expect.element(screen.getByText('火星入命')).toBeVisible()
  await expect.element(screen.getByText('王家三口👨‍👩‍👧')).toBeVisible()

  const names = PLACES.map((place) => screen.getByText(place.slice(0, 2), { exact: true }).element())
  const boxes = names.map((name) => name.getBoundingClientRect())
  expect(boxes.filter((box, index) => boxes.slice(index + 1).some((other) => overlaps(box, other)))).toEqual([])

  await screen.getByRole('button', { name: '酉宫 妻妾' }).click()
  await expect.element(screen.getByRole('heading', { name: '酉宫 · 妻妾' })).toBeVisible()
  await screen.getByRole('banner').getByRole('button', { name: '重新生成' }).click()
  await vi.waitFor(() => expect(ask).toHaveBeenCalledTimes(3))
  await expect.element(screen.getByText('火星入命')).toBeVisible()
})
