/*
 * Renders the whole screen with prepared AI answers, and checks the layout of the wheel, the
 * selection of a branch, and the handling of unusual, invalid and failed answers. Opening the
 * screen sends the first request by itself, so each test sets its answers before calling `open`.
 */
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { SevenGovernorsScreen } from './SevenGovernorsScreen'

const ask = vi.spyOn(aiService, 'generateContent')

/** Five stars share the branch 子, and three share 酉. */
const STARS = '太阳子 月亮子 金星子 水星子 月孛子 木星酉 火星酉 土星酉 罗睺午 计都卯 紫气午'
  .split(' ')
  .map((star) => ({ name: star.slice(0, 2), palace: star.slice(2) }))
/**
 * Leaves out fields that the screen reads, such as `shensha` and `advice`, so the tests also
 * depend on the schema accepting such an answer.
 */
const READING = JSON.stringify({
  chart: { mingGong: '戌', palaces: [{ earthBranch: '酉', name: '妻妾' }], stars: STARS },
  analysis: { summary: '火星入命' },
})

beforeEach(() => {
  vi.spyOn(console, 'error').mockImplementation(() => {})
  installTestModel()
  // Also drops answers that an earlier test queued but didn't use.
  ask.mockReset()
})

/** The sample person, for whom the AI isn't asked automatically, has another time of birth. */
const profile = { ...DEFAULT_USER_PROFILE, birthTime: '09:10', nickname: '王家三口👨‍👩‍👧' }
const open = () => render(<SevenGovernorsScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)

/** Ignores 1 px at the sides, and 5 px of the empty space above and below the characters. */
const overlaps = (a: DOMRect, b: DOMRect) =>
  Math.min(a.right, b.right) - Math.max(a.left, b.left) > 1 && Math.min(a.bottom, b.bottom) - Math.max(a.top, b.top) > 5

test('the names of stars in the same branch never overlap', async () => {
  ask.mockResolvedValue(READING)
  const screen = await open()
  await expect.element(screen.getByText('火星入命')).toBeVisible()
  // Without `exact`, 火星 would also match the summary 火星入命.
  const names = STARS.map(({ name }) => screen.getByText(name, { exact: true }).element())
  const boxes = names.map((name) => name.getBoundingClientRect())
  // Compares each box only with those after it, so a pair is tested once and no box with itself. A
  // failure lists the boxes concerned.
  expect(boxes.filter((box, index) => boxes.slice(index + 1).some((other) => overlaps(box, other)))).toEqual([])
})

test('shows a nickname of five characters in full, counting an emoji as one', async () => {
  ask.mockResolvedValue(READING)
  const screen = await open()
  // The family emoji consists of several code points but counts as the fifth character, which is
  // just within the limit of the wheel.
  await expect.element(screen.getByText('王家三口👨‍👩‍👧')).toBeVisible()
})

test('a tap on a branch opens its palace', async () => {
  ask.mockResolvedValue(READING)
  const screen = await open()
  await screen.getByRole('button', { name: '酉宫 妻妾' }).click()
  await expect.element(screen.getByRole('heading', { name: '酉宫 · 妻妾' })).toBeVisible()
})

test('recognises the branches of an answer that writes 酉 as 酉宫', async () => {
  // Appends 宫 to one-character values of these three fields: "palace":"子" becomes "palace":"子宫".
  // Palace names such as 妻妾 stay as they are.
  ask.mockResolvedValue(READING.replace(/"(palace|earthBranch|mingGong)":"(.)"/g, '"$1":"$2宫"'))
  const screen = await open()
  // The wheel writes 命宫 only at the branch that equals `mingGong`, so this shows that 戌宫 was
  // recognised as 戌. `exact` rules out the line 命宫：戌 below the wheel.
  await expect.element(screen.getByText('命宫', { exact: true })).toBeVisible()
  await screen.getByRole('button', { name: '酉宫 妻妾' }).click()
  await expect.element(screen.getByRole('listitem').filter({ hasText: '木星' })).toBeVisible()
})

test('an invalid answer can be retried, and a failed refresh keeps the reading', async () => {
  // In order: text that isn't JSON for the first request, a valid reading for the retry, and a
  // failure from then on.
  ask.mockResolvedValueOnce('今日无盘').mockResolvedValueOnce(READING).mockRejectedValue(new Error('offline'))
  const screen = await open()
  await expect.element(screen.getByText('数据加载失败，请重试')).toBeVisible()
  // The failed state and the header both have a button of this name, so the landmark tells them
  // apart.
  await screen.getByRole('main').getByRole('button', { name: '重新生成' }).click()
  await expect.element(screen.getByText('火星入命')).toBeVisible()
  await screen.getByRole('banner').getByRole('button', { name: '重新生成' }).click()
  await expect.element(screen.getByText('数据加载失败，请重试')).toBeVisible()
  await expect.element(screen.getByText('火星入命')).toBeVisible()
})
