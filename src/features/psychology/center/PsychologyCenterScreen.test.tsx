import { expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { PsychologyCenterScreen } from './PsychologyCenterScreen'

const scores = { vitality: 60, responsibility: 60, stability: 60, cognition: 60, maturity: 60 }
/** A blank type is no result. */
const NOTHING = { mbti: ' ' }
const EVERYTHING = {
  mbti: 'ENTJ',
  temperament: '胆汁质',
  enneagram: '4号',
  bigFive: { scores: { O: 20, C: 70, E: 70, A: 0, N: 5 }, lastUpdated: '' },
  mentalAge: { age: 28, scores, lastUpdated: '' },
}

test.each<[string, Partial<UserProfile>, string, string[], string]>([
  ['no results', NOTHING, '已完成 0/5', ['开始测试', '人格偏好', '先天特质', '核心动机', '稳定人格'], 'test'],
  [
    'all results',
    EVERYTHING,
    '已完成 5/5',
    ['28 岁', '指挥官', '胆汁质 (Choleric)', '自我型 (The Individualist)', '尽责性'],
    'result',
  ],
  [
    'results without a known name',
    // An MBTI type in lower case counts as a result, but its name isn't found.
    { ...EVERYTHING, mbti: ' infj ', temperament: 'constructor', enneagram: '号' },
    '已完成 5/5',
    ['28 岁', '已完成', '已完成', '已完成', '尽责性'],
    'result',
  ],
])('each card shows its result and opens the right page: %s', async (_, results, count, names, page) => {
  const onNavigate = vi.fn()
  const profile = { ...DEFAULT_USER_PROFILE, ...results }
  const screen = await render(
    <PsychologyCenterScreen userProfile={profile} onBack={() => {}} onNavigate={onNavigate} />,
  )
  await expect.element(screen.getByText(count)).toBeVisible()
  // The list further down has a button for each test, too, whose name can begin with the same label.
  const cards = ['心理年龄', 'MBTI', '气质', '九型', '大五'].map((label) =>
    screen.getByRole('button', { name: new RegExp(`^${label}`) }).first(),
  )
  for (const [index, card] of cards.entries()) {
    await expect.element(card).toHaveTextContent(names[index]!)
    await card.click()
  }
  const ids = ['mental_age', 'mbti', 'temperament', 'enneagram', 'bigfive']
  expect(onNavigate.mock.calls).toEqual(ids.map((id) => [`${id}_${page}`]))
})
