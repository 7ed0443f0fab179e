import { expect, test } from 'vitest'
import { render } from 'vitest-browser-react'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { DailyRegimenScreen } from './DailyRegimenScreen'

const open = (profile: Partial<UserProfile>, planId?: string) =>
  render(
    <DailyRegimenScreen
      profile={{ ...DEFAULT_USER_PROFILE, ...profile }}
      planId={planId}
      onBack={() => {}}
      onOpenClock={() => {}}
    />,
  )

test.each([
  ['yinxu', '滋阴润燥'],
  // Unknown, so the general plan is shown.
  ['tanshi', '稳住节奏'],
])('the id %s shows the plan %s', async (planId, title) => {
  const screen = await open({}, planId)
  await expect.element(screen.getByRole('heading', { name: title })).toBeVisible()
})

test('the guidance begins with the unbalanced chakras, the most extreme one first', async () => {
  const chakraStatus = { root: -40, heart: 50, crown: 10 } as UserProfile['chakraStatus']
  const screen = await open({ chakraStatus })
  await expect.element(screen.getByText('心 +50 · 过度活跃')).toBeVisible()
  await expect.element(screen.getByText('海底 -40 · 不活跃')).toBeVisible()
  await expect.element(screen.getByText('重点：心轮')).toBeVisible()
  // The overall score.
  await expect.element(screen.getByText('51', { exact: true })).toBeVisible()
})

test('shows the balanced text if only an overall score is known, and no date if that is unreadable', async () => {
  const screen = await open({ chakraOverallScore: 72, chakraLastUpdated: 'unreadable' })
  await expect.element(screen.getByText('脉轮整体较均衡')).toBeVisible()
  expect(screen.container.textContent).not.toContain('重点：')
  await expect.element(screen.getByText('依据当前用户脉轮数据')).toBeVisible()
})

test('hides the MBTI type of the sample person', async () => {
  const screen = await open({})
  expect(screen.container.textContent).not.toContain('INFJ')
})
