import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { readText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { WealthGodScreen } from './WealthGodScreen'
import { BRANCH_WEALTH_DIRECTIONS, WEALTH_CAUTIONS } from './wealthTables'

const ask = vi.spyOn(aiService, 'generateContent')
const profile = { ...DEFAULT_USER_PROFILE, birthday: '1990-05-01', birthTime: '08:30' }
const open = () => render(<WealthGodScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />)

beforeEach(() => {
  ask.mockReset()
  vi.spyOn(console, 'error').mockImplementation(() => {})
  installTestModel()
  vi.useFakeTimers({ toFake: ['Date'], now: new Date('2026-03-31T10:00') })
})

test('without a chart, neither the page nor the blessing names a direction', async () => {
  ask.mockRejectedValue(new Error('offline'))
  const screen = await open()
  await expect.element(screen.getByRole('button', { name: '重新推算' })).toBeVisible()
  expect(screen.container.textContent).not.toMatch(/本命财位|财运指数|季开运/)
  await screen.getByRole('button', { name: /喜迎财神/ }).click()
  await expect.element(screen.getByText('您已诚心迎接财神')).toBeVisible()
  expect(document.body.textContent).not.toContain('鞠躬')
})

test('requests the chart only once, but new tips each season', async () => {
  const tips = (color: string) => JSON.stringify({ analysis: { zhengyu: '戌宫稳健' }, tips: { color } })
  ask
    .mockResolvedValueOnce('{"chart":{"mingGong":"戌宫"},"analysis":{"wealth":"宜细水长流"}}')
    .mockResolvedValueOnce(tips('春日青绿'))
    .mockResolvedValueOnce(tips('夏日米白'))
  const spring = await open()
  await expect.element(spring.getByText('春日青绿')).toBeVisible()
  expect(spring.container.textContent).toMatch(/89财运指数|财运指数89/)
  expect(spring.container.textContent).toContain('西北 · 乾位')
  expect(spring.container.textContent).toContain('2026年·春季开运')
  expect(ask.mock.calls[1]![0]).toContain('2026年3月31日 (春季)')
  await spring.unmount()

  vi.setSystemTime(new Date('2026-04-01T10:00'))
  const summer = await open()
  await expect.element(summer.getByText('夏日米白')).toBeVisible()
  expect(ask).toHaveBeenCalledTimes(3)
  expect(readText('caishen_tips_1990-05-01_08:30_2026')).toContain('夏日米白')
})

test('the texts have the expected lengths', () => {
  const lengthsOf = (texts: { desc: string }[]) => texts.map(({ desc }) => desc.length)
  const directions = Object.values(BRANCH_WEALTH_DIRECTIONS)
  expect(new Set(directions.map(({ desc }) => desc)).size).toBe(12)
  expect(lengthsOf(directions).filter((length) => length < 13 || length > 20)).toEqual([])
  expect(lengthsOf(WEALTH_CAUTIONS).filter((length) => length < 33 || length > 38)).toEqual([])
})
