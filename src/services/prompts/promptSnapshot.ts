/**
 * Describes the user, the moment and the place for prompts. `vars` contains the same facts as texts, under the names of
 * the placeholders in `PROMPT_TEMPLATES`.
 */

import { getDayEvent, getLunarMonthDay } from '@/utils/calendar/dayEvents'
import { getLastSolarTerm, getSeason, getSolarTerms } from '@/utils/calendar/solarTerms'
import { formatClock, getDateKey, WEEKDAYS } from '@/utils/days'
import { twoDigits } from '@/utils/numbers'
import { getMbti } from '../profile/mbti'
import type { KnownPerson } from '../profile/samplePerson'
import { adjustSeasonForHemisphere, getHemisphere } from './timeContext'

const DEFAULT_USER = { id: '', nickname: '', gender: 'unknown', mbti: '', body_type: '' }
type SnapshotUser = typeof DEFAULT_USER & Record<string, string>
type SnapshotPlace = { city: string; latitude?: number; longitude?: number }

export type PromptSnapshotOptions = {
  now?: Date
  profile?: KnownPerson
  enableLocation?: boolean
  location?: Partial<SnapshotPlace>
  user?: Partial<SnapshotUser>
}
export type PromptSnapshot = ReturnType<typeof buildPromptSnapshot>

export function buildPromptSnapshot({ now = new Date(), ...options }: PromptSnapshotOptions = {}) {
  const place: SnapshotPlace = { city: '', ...options.profile?.residencePlace, ...options.location }
  const location = {
    enabled: Boolean(options.enableLocation),
    city: options.enableLocation ? place.city : '',
    hemisphere: options.enableLocation ? getHemisphere(place.latitude) : ('unknown' as const),
  }
  const user: SnapshotUser = { ...DEFAULT_USER, ...describeUser(options.profile), ...options.user }
  const time = {
    now_local_iso: toLocalIso(now),
    now_utc_iso: now.toISOString(),
    timestamp_ms: now.getTime(),
  }
  const calendar = describeDay(now, location.hemisphere)
  return {
    schema_version: 1,
    semver: '1.0.0',
    user,
    time,
    calendar,
    location,
    vars: {
      user_id: user.id,
      user_nickname: user.nickname,
      user_gender: user.gender || DEFAULT_USER.gender,
      user_mbti: user.mbti,
      user_body_type: user.body_type,
      now_local_iso: time.now_local_iso,
      now_utc_iso: time.now_utc_iso,
      gregorian_date: calendar.gregorian_date,
      weekday: calendar.weekday,
      lunar_month: calendar.lunar_month,
      lunar_day: calendar.lunar_day,
      season: calendar.season,
      solar_term_name: calendar.solar_term_name,
      solar_term_days_diff: String(calendar.solar_term_days_diff),
      event_name: calendar.event_name,
      event_is_festival: String(calendar.event_is_festival),
      event_is_solar_term: String(calendar.event_is_solar_term),
      location_enabled: String(location.enabled),
      location_city: location.city,
      location_hemisphere: location.hemisphere,
    },
    meta: {
      generated_at_utc_iso: new Date().toISOString(),
      rollback_hint: '将本快照序列化保存，可在后续渲染时完整回放（含默认值）。',
    },
  }
}

const toLocalIso = (now: Date) =>
  `${getDateKey(now)}T${formatClock(now.getHours(), now.getMinutes())}:${twoDigits(now.getSeconds())}`

const describeUser = (profile: KnownPerson | undefined) =>
  profile && {
    nickname: profile.nickname.trim(),
    gender: profile.gender ?? DEFAULT_USER.gender,
    mbti: getMbti(profile),
    body_type: profile.bodyType?.trim() ?? '',
  }

function describeDay(now: Date, hemisphere: ReturnType<typeof getHemisphere>) {
  const lunar = getLunarMonthDay(now)
  const term = getLastSolarTerm(now)
  const event = getDayEvent(now)
  return {
    gregorian_date: getDateKey(now),
    weekday: `周${WEEKDAYS[now.getDay()]}`,
    lunar_month: lunar.month,
    lunar_day: lunar.day,
    season: adjustSeasonForHemisphere(getSeason(now), hemisphere),
    solar_terms_24: getSolarTerms(now.getFullYear()),
    solar_term_name: term.name,
    solar_term_days_diff: term.daysDiff,
    event_name: event?.name ?? '',
    event_is_festival: event?.isFestival ?? false,
    event_is_solar_term: event?.isSolarTerm ?? false,
  }
}
