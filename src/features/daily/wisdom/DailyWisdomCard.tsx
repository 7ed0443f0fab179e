import { Calendar, Flower2, type LucideIcon, PartyPopper, Sparkles, Wind } from 'lucide-react'
import { useEffect, useEffectEvent, useMemo, useState } from 'react'
import {
  getDailyWisdom,
  getDailyWisdomSignature,
  getLocalWisdomDelayMs,
  peekDailyWisdom,
} from '@/services/day/dailyWisdom'
import type { DailyWisdom } from '@/services/day/wisdomPhrases'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { mayAskAutomatically } from '@/services/settings'
import { energyMetricsService } from '@/services/wellness/energyMetrics'
import { reportBadgeAction } from '@/services/windowEvents'
import { useClock } from '@/ui/hooks/useClock'
import { useToday } from '@/ui/hooks/useToday'
import { Bar, Chip } from '@/ui/measures'
import { Panel } from '@/ui/Panel'
import { WaitingLine } from '@/ui/states'
import { getBiorhythmScores } from '@/utils/calendar/biorhythm'
import { type DayEvent, getDayEvents, getLunarMonthDay } from '@/utils/calendar/dayEvents'
import { getSeason } from '@/utils/calendar/solarTerms'
import { noonOf, parseDateKey } from '@/utils/days'
import { resolveBirthDate } from '../biorhythm/birthDate'
import type { HomeCardProps } from '../homeCard'
import { type DayTheme, pickDailyTheme } from './dayThemes'
import { TermHexagram } from './TermHexagram'

type DailyWisdomCardProps = HomeCardProps & {
  useAIInterpretation: boolean
  selectedAIModelId: string
  onOpenRegimen: (planId: string) => void
  onOpenEvent: (event: DayEvent) => void
}

/** The themes of today's festivals and solar terms, and the daily wisdom, which changes with the double-hour. */
export function DailyWisdomCard(props: DailyWisdomCardProps) {
  const { profile, onOpenEvent, onOpenRegimen } = props
  const today = useToday()
  const day = useMemo(() => describeDay({ today, birthday: profile.birthday }), [today, profile.birthday])
  // Without AI the local text shows at once, and the card reserves no space for a longer one.
  const usesAi = mayAskAutomatically(props)
  const wisdom = useDailyWisdom({ profile, today, usesAi, modelId: props.selectedAIModelId })
  const kind = describeKind(day.event)
  const openRegimen = () => {
    if (wisdom?.regimenId) onOpenRegimen(wisdom.regimenId)
  }
  return (
    <div className="grid grid-cols-1 gap-6">
      {day.themes.map(({ event, theme }) => (
        <ThemeBox
          key={event.name}
          event={event}
          theme={theme}
          onOpen={() => {
            onOpenEvent(event)
            reportBadgeAction('visit_solar_term_theme')
          }}
        />
      ))}
      <Panel as="button" onClick={openRegimen}>
        <span className="flex flex-wrap items-center gap-x-2 text-label text-faint">
          <kind.icon size={16} className="text-gold" />
          <span className="flex-[1_0_auto] text-gold">{kind.title}</span>
          {day.lunar} · {day.season}季
        </span>
        <span className={`mt-4 grid grid-cols-1 content-center ${usesAi ? 'min-h-49' : ''}`}>
          {!wisdom ? (
            <WaitingLine text={`正在洞察${day.event?.name ?? '今日'}天机...`} />
          ) : (
            <>
              <span
                className={`leading-relaxed ${wisdom.poetic.length > MAX_LARGE_TEXT ? 'text-body' : 'text-heading'}`}
              >
                「{wisdom.poetic}」
              </span>
              <span className="mt-3 text-small text-soft">{wisdom.plain}</span>
            </>
          )}
        </span>
        <span className="mt-4 grid grid-cols-3 gap-5">
          {day.rhythms.map(({ name, percent, tint }) => (
            <span key={name} className="flex items-center gap-2 text-label text-faint">
              {name}
              <Bar percent={percent} tint={tint} label={name} className="flex-1" />
            </span>
          ))}
        </span>
      </Panel>
    </div>
  )
}

/** In characters. Longer texts are set smaller, so that an AI answer fits the height reserved for it. */
const MAX_LARGE_TEXT = 48

/** Replaces a missing birthday. The other biorhythm charts use another date. */
const EXAMPLE_BIRTHDAY = '2000-01-01'
/** So that no bar looks empty. */
const MIN_RHYTHM_PERCENT = 10

function describeDay({ today, birthday }: { today: string; birthday: string }) {
  const noon = noonOf(parseDateKey(today)!)
  const events = getDayEvents(noon)
  const guidance = energyMetricsService.getCelestialGuidance()
  const lunar = getLunarMonthDay(noon)
  const scores = getBiorhythmScores(resolveBirthDate(birthday, EXAMPLE_BIRTHDAY), noon)
  return {
    event: events[0] ?? null,
    themes: events.map((event) => ({ event, theme: pickDailyTheme(event, guidance) })),
    lunar: lunar.month + lunar.day,
    season: getSeason(noon),
    rhythms: scores.map(({ key, label, score }) => ({
      name: label.charAt(0),
      percent: Math.max(MIN_RHYTHM_PERCENT, Math.round((score + 100) / 2)),
      tint: key,
    })),
  }
}

const NEW_YEARS = ['春节', '除夕', '元旦']

function describeKind(event: DayEvent | null): { title: string; icon: LucideIcon } {
  if (!event) return { title: 'AI 每日锦囊', icon: Sparkles }
  if (event.isSolarTerm) return { title: `候时 · ${event.name}`, icon: Wind }
  if (NEW_YEARS.includes(event.name)) return { title: `吉时 · ${event.name}`, icon: PartyPopper }
  return { title: `华章 · ${event.name}`, icon: Flower2 }
}

/** Index of the current double-hour (时辰); 0 is 23:00 to 1:00. */
const getDoubleHour = (now: Date) => Math.floor(((now.getHours() + 1) % 24) / 2)

type WisdomRequest = { profile: UserProfile; today: string; usesAi: boolean; modelId: string }

/**
 * Reloads the wisdom when the day, the double-hour or the user's data change; ignores outdated results. Until the new
 * text arrives, the previous one stays. Without one, the local text shows after 15 seconds.
 */
function useDailyWisdom({ profile, today, usesAi, modelId }: WisdomRequest) {
  const person = withoutSamplePerson(profile)
  const [wisdom, setWisdom] = useState<DailyWisdom | undefined>(() => peekDailyWisdom(person, usesAi))
  const doubleHour = useClock(getDoubleHour)
  // Of noon, as the signature also contains the hour, but the text is reloaded only with the double-hour.
  const personSignature = getDailyWisdomSignature(person, noonOf(parseDateKey(today)!))

  const load = useEffectEvent(() => {
    const known = peekDailyWisdom(person, usesAi)
    if (known) {
      setWisdom(known)
      return
    }
    let superseded = false
    const loading = getDailyWisdom(person, usesAi)
    const showLocal = () => setWisdom((shown) => shown ?? peekDailyWisdom(person, false))
    // Called after `getDailyWisdom`, as the delay counts from its request.
    const timer = setTimeout(showLocal, getLocalWisdomDelayMs())
    void loading.then((loaded) => {
      clearTimeout(timer)
      if (!superseded) setWisdom(loaded)
    })
    return () => {
      superseded = true
      clearTimeout(timer)
    }
  })
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of these changes the text that `load` requests.
  useEffect(() => load(), [today, doubleHour, usesAi, modelId, personSignature])
  return wisdom
}

type ThemeBoxProps = { event: DayEvent; theme: DayTheme; onOpen: () => void }

const ThemeBox = ({ event, theme, onOpen }: ThemeBoxProps) => (
  <button type="button" className="flex w-full gap-5 text-left" onClick={onOpen}>
    {event.isSolarTerm && (
      <span className="flex flex-none flex-col items-center gap-4">
        <span className="vertical font-display text-display" aria-hidden>
          {event.name}
        </span>
        <TermHexagram term={event.name} />
      </span>
    )}
    <span className="min-w-0 flex-1">
      <span className="flex items-center gap-1.5 text-label text-faint">
        <Calendar size={14} />
        {event.name}
      </span>
      <span className="mt-2 block font-display font-semibold text-title">{theme.headline}</span>
      <span className="mt-3 block text-small text-soft">
        <span className="text-jade">宜:</span> {theme.yi}
      </span>
      <span className="mt-1 block text-small text-soft">
        <span className="text-cinnabar">忌:</span> {theme.ji}
      </span>
      <span className="mt-3 flex gap-2 empty:hidden">
        {theme.tags.map((tag) => (
          <Chip key={tag} line>
            {tag}
          </Chip>
        ))}
      </span>
    </span>
  </button>
)
