import type { UserProfile } from '@/services/profile/userProfile'
import { generateBaziPsychologyAnalysis, generateLifePathAdvice } from '@/services/prompts/baziReadings'
import { useToday } from '@/ui/hooks/useToday'
import type { BaziAnalysis } from '@/utils/calendar/baziAnalysis'
import type { BaziChart } from '@/utils/calendar/baziChart'
import type { DaYunPillar } from '@/utils/calendar/pillars'
import { PLAIN_TEXT, useDayReading } from '../useDayReading'

const BAZI_MINGGE_CACHE_KEY = 'solvane_bazi_mingge_v1'

type NatureQuestion = { profile: UserProfile; chart: BaziChart; analysis: BaziAnalysis; dayun: readonly DaYunPillar[] }

export const usePersonality = (question: NatureQuestion) =>
  useDailyText('personality', question, () => generateBaziPsychologyAnalysis(describePerson(question)))

export const useLifePath = (question: NatureQuestion) =>
  useDailyText('advice', question, () => {
    const { profile, chart, analysis, dayun } = question
    const { useGod, happyGods, avoidGods } = analysis.elementPreference
    return generateLifePathAdvice({
      ...describePerson(question),
      shichen: profile.birthTime ? chart.shichen : `未提供，按${chart.shichen}时计`,
      useGod,
      happyGods,
      avoidGods,
      dayun,
    })
  })

const describePerson = ({
  profile: { nickname, gender, age, birthTime },
  chart: { pillars },
  analysis,
}: NatureQuestion) => ({
  nickname,
  gender,
  age,
  birthTime,
  pillars,
  fiveElements: analysis.fiveElements,
  tenGods: analysis.tenGods,
})

function useDailyText(kind: 'personality' | 'advice', { profile, chart }: NatureQuestion, ask: () => Promise<string>) {
  const today = useToday()
  return useDayReading({
    prefix: BAZI_MINGGE_CACHE_KEY,
    // Saved readings have 12:00 in their keys if the time of birth is unknown.
    key: [BAZI_MINGGE_CACHE_KEY, kind, today, profile.birthday, profile.birthTime || '12:00'].join('_'),
    days: [today],
    profile,
    pillars: chart.pillars,
    ask,
    ...PLAIN_TEXT,
  })
}
