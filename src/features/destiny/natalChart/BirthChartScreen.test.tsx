import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { aiService } from '@/services/ai/aiService'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { installTestModel } from '@/test/testModel'
import { BirthChartScreen } from './BirthChartScreen'
import { NatalWheel } from './NatalWheel'

const ask = vi.spyOn(aiService, 'generateContent')
const askForText = vi.spyOn(aiService, 'generateContentStream')

const draw = (profile: UserProfile) => (
  <BirthChartScreen profile={profile} onUpdateProfile={() => {}} onBack={() => {}} />
)

beforeEach(installTestModel)

/** The sample person, for whom the AI isn't asked automatically, has another time of birth. */
const born = { ...DEFAULT_USER_PROFILE, birthTime: '09:10' }

test('asks the AI only if the birthplace is known', async () => {
  const screen = await render(draw({ ...born, birthPlace: { city: '' } }))
  await expect.element(screen.getByRole('button', { name: '填写资料' })).toBeVisible()
  // A longitude without a latitude isn't enough.
  await screen.rerender(draw({ ...born, birthPlace: { city: '', longitude: 87.6 } }))
  await expect.element(screen.getByRole('button', { name: '填写资料' })).toBeVisible()
  expect(ask).not.toHaveBeenCalled()
})

test('another birthplace needs a new chart; the old one disappears meanwhile', async () => {
  ask.mockResolvedValue('{"planets":[{"name":"太阳","sign":"水瓶座","degree":6,"minutes":40,"house":11}]}')
  askForText.mockResolvedValue('【核心人格】独立')
  const screen = await render(draw(born))
  await expect.element(screen.getByText("6°40'")).toBeVisible()
  await expect.element(screen.getByText('【核心人格】独立')).toBeVisible()

  // Never answers, so the page keeps waiting.
  ask.mockReturnValue(new Promise(() => {}))
  await screen.rerender(draw({ ...born, birthPlace: { city: '乌鲁木齐', longitude: 87.6, latitude: 43.8 } }))
  await expect.element(screen.getByText('正在推演生辰星图...')).toBeVisible()
  expect(screen.container.textContent).not.toContain("6°40'")
})

test('labels the ascendant on the left, at house 1, even if the answer lists another house first', async () => {
  const houses = [
    { number: 10, sign: '巨蟹座', degree: 0, minutes: 0 },
    { number: 1, sign: '天秤座', degree: 0, minutes: 0 },
  ]
  const chart = { planets: [], houses, aspects: [], ascendant: '', midheaven: '' }
  const screen = await render(<NatalWheel chart={chart} />)
  // The first text is the label of the house; the second one is on the disc of the ascendant.
  const label = screen.getByText('ASC', { exact: true }).first().element()
  expect(Number(label.getAttribute('x'))).toBeLessThan(-150)
})

test('lists a retrograde planet whose house is unknown', async () => {
  ask.mockResolvedValue('{"planets":[{"name":"水星","sign":"水瓶座","degree":6,"minutes":40,"isRetrograde":true}]}')
  askForText.mockResolvedValue('【核心人格】独立')
  const screen = await render(draw(born))
  await screen.getByRole('tab', { name: '列表' }).click()
  await expect.element(screen.getByText('逆行', { exact: true })).toBeVisible()
})
