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

test('the guidance begins with the unbalanced chakras, the most extreme one first', async () => {
  const chakraStatus = { root: -40, heart: 50, crown: 10 } as UserProfile['chakraStatus']
  const screen = await open({ chakraStatus, chakraLastUpdated: 'unreadable' }, 'yinxu')
  await expect.element(screen.getByText('心 +50 · 过度活跃')).toBeVisible()
  await expect.element(screen.getByText('海底 -40 · 不活跃')).toBeVisible()
  await expect.element(screen.getByText('51', { exact: true })).toBeVisible()
  await expect.element(screen.getByText('重点：心轮')).toBeVisible()
  await expect.element(screen.getByText('依据当前用户脉轮数据')).toBeVisible()
  await expect.element(screen.getByRole('heading', { name: '滋阴润燥' })).toBeVisible()
})

test('falls back to the general plan, and to the balanced text if only an overall score is known', async () => {
  const screen = await open({ chakraOverallScore: 72 }, 'tanshi')
  await expect.element(screen.getByRole('heading', { name: '稳住节奏' })).toBeVisible()
  await expect.element(screen.getByText('脉轮整体较均衡')).toBeVisible()
  expect(screen.container.textContent).not.toContain('重点：')
  // The MBTI type of the sample person isn't the user's.
  expect(screen.container.textContent).not.toContain('INFJ')
})
