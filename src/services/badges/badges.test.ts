import { expect, test, vi } from 'vitest'
import { getDayEvents } from '@/utils/calendar/dayEvents'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { FESTIVAL_BADGES, hasBadge } from './badges'
import { grantActionBadge, grantAgentBadges, grantFestivalBadge } from './grants'

const log = vi.spyOn(console, 'log').mockImplementation(() => {})
const person = { ...DEFAULT_USER_PROFILE, ownedBadges: ['badge_laba'] }

test('a festival grants its badge once; other days return the same profile', () => {
  const midAutumn = getDayEvents(new Date(2025, 9, 6))
  const granted = grantFestivalBadge(person, midAutumn)
  expect(granted.ownedBadges).toEqual(['badge_laba', 'badge_mid_autumn'])
  expect(log).toHaveBeenLastCalledWith('[Badge] Unlocked: 中秋')
  expect(grantFestivalBadge(granted, midAutumn)).toBe(granted)
  const nationalDay = getDayEvents(new Date(2025, 9, 1))
  const winterSolstice = getDayEvents(new Date(2025, 11, 21))
  for (const withoutBadge of [[], nationalDay, winterSolstice]) {
    expect(grantFestivalBadge(person, withoutBadge)).toBe(person)
  }
})

test('every festival badge can be earned', () => {
  // Two years, as a lunar festival can skip a calendar year.
  const events = Array.from({ length: 730 }, (_, day) => getDayEvents(new Date(2026, 0, 1 + day))).flat()
  const names = events.filter(({ isFestival }) => isFestival).map(({ name }) => name)
  expect(FESTIVAL_BADGES.filter(({ condition }) => !names.includes(condition.festivalName))).toEqual([])
})

test('an action grants its badge; unknown actions and invalid event details are ignored', () => {
  expect(grantActionBadge(DEFAULT_USER_PROFILE, { actionId: 'almanac_pick' }).ownedBadges).toEqual([
    'badge_almanac_picking',
  ])
  for (const detail of [undefined, null, {}, { actionId: 'badge_laba' }, 'almanac_pick']) {
    expect(grantActionBadge(person, detail)).toBe(person)
  }
})

test('grants badges for five replies of an agent, and for adding a to-do that an agent suggested', () => {
  const stats = {
    topAgents: [
      { agentId: 'agent_tcm_physician', count: 9 },
      { agentId: 'agent_yixue_mentor', count: 5 },
      { agentId: 'agent_astrology_witch', count: 4 },
    ],
  }
  const granted = grantAgentBadges(person, stats, 'true')
  expect(granted.ownedBadges).toEqual(['badge_laba', 'badge_agent_yixue', 'badge_agent_tcm', 'badge_agent_inspiration'])
  expect(log).toHaveBeenLastCalledWith(
    '[Badge] Unlocked agent badges: badge_agent_yixue, badge_agent_tcm, badge_agent_inspiration',
  )
  expect(grantAgentBadges(granted, stats, 'true')).toBe(granted)
  expect(grantAgentBadges(person, { topAgents: [] }, 'TRUE')).toBe(person)
})

test('a retired badge counts as the one that replaced it', () => {
  expect(hasBadge(['badge_good_luck_sign'], 'badge_blessing_karmic')).toBe(true)
  expect(hasBadge(undefined, 'badge_blessing_karmic')).toBe(false)
})
