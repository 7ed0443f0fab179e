import { afterEach, expect, test, vi } from 'vitest'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { MERIDIAN_CLOCK } from '@/services/wellness/meridianClock'
import { findActiveHour, getSolarTimeAtHome } from './activeHour'

const person: UserProfile = { ...DEFAULT_USER_PROFILE, birthday: '1992-08-01', residencePlace: undefined }
const livingAt = (longitude: number) => ({ ...person, residencePlace: { city: '', longitude } })

afterEach(() => vi.unstubAllEnvs())

test.each([
  ['2026-04-15T11:10', 'Asia/Shanghai', livingAt(116.4), '10:55', '巳时'],
  ['2026-04-15T11:10', 'Asia/Shanghai', person, undefined, '午时'],
  ['2026-11-03T23:50', 'Asia/Shanghai', livingAt(121.5), '00:12', '子时'],
  ['2026-11-03T00:30', 'Asia/Shanghai', livingAt(126.6), '01:12', '丑时'],
  ['2026-02-11T23:10', 'Asia/Shanghai', livingAt(116.4), '22:41', '亥时'],
  ['2026-04-15T09:00', 'Asia/Shanghai', livingAt(87.6), '06:50', '卯时'],
  // London time, also in summer. For a user who lives in Shanghai, the device's clock counts as Shanghai time.
  ['2026-11-03T12:00', 'Europe/London', livingAt(-0.1), '12:15', '午时'],
  ['2026-07-03T13:00', 'Europe/London', livingAt(-0.1), '11:55', '午时'],
  ['2026-11-03T12:00', 'Europe/London', livingAt(121.49), '12:22', '午时'],
  // The sample person's home is Shanghai, so the device's clock counts as Shanghai time, too.
  ['2026-11-03T12:00', 'Asia/Bangkok', DEFAULT_USER_PROFILE, '12:22', '午时'],
  // The Chatham Islands are near New Zealand, but on the other side of the 180th meridian.
  ['2026-11-03T12:00', 'Pacific/Auckland', livingAt(-176.5), '11:30', '午时'],
])('finds solar time and double-hour at %s on a device in %s', (time, zone, profile, solarTime, shichen) => {
  vi.stubEnv('TZ', zone)
  const now = new Date(time)
  expect(getSolarTimeAtHome(now, profile)?.formattedTime).toBe(solarTime)
  expect(MERIDIAN_CLOCK[findActiveHour(now, profile)]?.shichen).toBe(shichen)
})
