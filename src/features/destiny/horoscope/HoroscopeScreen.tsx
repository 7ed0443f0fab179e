import { Orbit } from 'lucide-react'
import { useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { IconButton } from '@/ui/buttons'
import { ChoiceGroup, Tabs } from '@/ui/fields'
import { useToday } from '@/ui/hooks/useToday'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'
import { parseDateKey } from '@/utils/days'
import { SignSymbol } from '../SignSymbol'
import { DayTab } from './DayTab'
import { ForecastTab } from './ForecastTab'
import { MonthTab, WeekTab, YearTab } from './PeriodTabs'
import { type ForecastSpan, useForecast, useMercury, useMonthText, useYearText } from './skyReadings'

const PERIODS = [
  { id: 'day', label: '今日' },
  { id: 'week', label: '本周' },
  { id: 'month', label: '本月' },
  { id: 'year', label: '年度' },
  { id: 'forecast', label: '星象' },
] as const
type HoroscopePeriod = (typeof PERIODS)[number]['id']

/** 金牛座; shown if the profile has no sign, or an unknown one. */
const DEFAULT_SIGN = WESTERN_ZODIAC_SIGNS[1]

const SIGN_CHOICES = WESTERN_ZODIAC_SIGNS.map(({ name, icon }) => ({
  value: name as string,
  label: (
    <span className="grid justify-items-center gap-0.5 py-2">
      <SignSymbol className="text-heading">{icon}</SignSymbol>
      <span className="text-label">{name.replace('座', '')}</span>
    </span>
  ),
}))

type HoroscopeScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  onOpenBirthChart: () => void
}

export function HoroscopeScreen({ profile, onUpdateProfile, onBack, onOpenBirthChart }: HoroscopeScreenProps) {
  const today = parseDateKey(useToday())!
  const [period, setPeriod] = useState<HoroscopePeriod>('day')
  const [span, setSpan] = useState<ForecastSpan>('month')
  const [chosenSign, setChosenSign] = useState<string>()
  const sign = chosenSign ?? (profile.zodiac || DEFAULT_SIGN.name)
  const asksAutomatically = chosenSign !== undefined || (profile.zodiac !== '' && !hasSampleBirth(profile))
  // For an unknown sign in the profile, the page names the default one, but scores and AI texts are those of the text
  // in the profile.
  const shownSign = WESTERN_ZODIAC_SIGNS.find(({ name }) => name === sign) ?? DEFAULT_SIGN

  const mercury = useMercury(today)
  const monthText = useMonthText(sign, today, asksAutomatically && period === 'month')
  const yearText = useYearText(sign, today, asksAutomatically && period === 'year')
  const forecast = useForecast(span, today, period === 'forecast')

  return (
    <PageFrame
      title="星座运势"
      subtitle="Horoscope Forecast"
      onBack={onBack}
      actions={<IconButton icon={Orbit} label="我的星盘" onClick={onOpenBirthChart} />}
    >
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="星座运势" />
      {period !== 'forecast' && (
        <ChoiceGroup
          label="星座"
          value={sign}
          options={SIGN_CHOICES}
          onChange={setChosenSign}
          className="pt-4 pb-3 grid-cols-6 *:px-0 large-text:grid-cols-4"
        />
      )}
      <Tabs label="时段" value={period} tabs={PERIODS} onChange={setPeriod} />
      {period === 'day' && <DayTab sign={sign} shownSign={shownSign} today={today} mercury={mercury} />}
      {period === 'week' && <WeekTab sign={sign} name={shownSign.name} today={today} />}
      {period === 'month' && <MonthTab sign={sign} today={today} reading={monthText} />}
      {period === 'year' && <YearTab sign={sign} today={today} reading={yearText} />}
      {period === 'forecast' && (
        <ForecastTab span={span} onChangeSpan={setSpan} today={today} reading={forecast} mercury={mercury} />
      )}
      <PageFooter lines={['运势预测基于天体运行规律，仅供参考', 'Powered by Solvane']} />
    </PageFrame>
  )
}
