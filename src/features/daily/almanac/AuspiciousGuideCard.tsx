import { type ReactNode, useMemo } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { isStandIn } from '@/services/prompts/answers'
import { type DayHighlight, generateAuspiciousHours, type HourWindow } from '@/services/prompts/auspiciousHours'
import { Bullets } from '@/ui/Bullets'
import { Button } from '@/ui/buttons'
import { SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { getDateKey } from '@/utils/days'
import { type AlmanacDay, buildAlmanacCandidates, buildDefaultAuspiciousGuide } from './almanac'
import { getGuideKey, readGuide, saveGuide } from './guideCache'

const FAILURE_TEXT = 'AI增强失败，已展示默认择吉建议'
const MAX_RISK_TIPS = 8
const MAX_ACTIVITIES = 4

type GuideQuestion = { selected: Date; day: AlmanacDay; profile: UserProfile }
type AuspiciousGuideCardProps = GuideQuestion & { onUpdateProfile: UpdateProfile }

/** Good and bad hours of a day, and notable days of its week and month. Local texts, until the user asks the AI. */
export function AuspiciousGuideCard(props: AuspiciousGuideCardProps) {
  const { guide, status, failure, enhance, spokenText } = useAuspiciousGuide(props)
  const { today, week, month, riskTips = [], disclaimer } = guide
  const busy = status === 'waiting'
  return (
    <section className="mt-section">
      <SectionHead title="✨ AI 良辰吉日">
        <Button small busy={busy} onClick={enhance}>
          {busy ? '生成中…' : '生成'}
        </Button>
      </SectionHead>
      <p className="text-label text-faint">先给出今日吉时，再提示本周/本月值得注意的日子与风险点（结合你的八字属相）</p>
      <SampleDataNotice profile={props.profile} onUpdateProfile={props.onUpdateProfile} subject="良辰吉日" />
      {status === 'failed' && <AiFailure failure={failure} fallback={FAILURE_TEXT} className="mt-3" />}
      <Block title="今日吉时">
        <p ref={spokenText} className="text-small text-soft">
          {today.summary}
        </p>
        <Rows as="ul" className="mt-2">
          {today.goodHours.map((hour, index) => (
            <GoodHour key={index} hour={hour} />
          ))}
        </Rows>
      </Block>
      {today.avoidHours && today.avoidHours.length > 0 && (
        <Block title="建议回避：">
          <Rows as="ul">
            {today.avoidHours.map(({ shichen, timeRange, reason }, index) => (
              <li key={index} className="py-3 text-small">
                <span className="text-cinnabar">{shichen}</span> <span className="nums text-faint">{timeRange}</span>
                <span className="block text-soft">{reason}</span>
              </li>
            ))}
          </Rows>
        </Block>
      )}
      <Highlights title={`本周提示（${week.range}）`} highlights={week.highlights} />
      <Highlights title={`本月提示（${month.range}）`} highlights={month.highlights} />
      {riskTips.length > 0 && (
        <Block title="规避风险">
          <Bullets lines={riskTips.slice(0, MAX_RISK_TIPS)} className="text-small text-soft" />
        </Block>
      )}
      {disclaimer && <p className="mt-6 text-faint text-label">{disclaimer}</p>}
    </section>
  )
}

const Block = ({ title, children }: { title: string; children: ReactNode }) => (
  <div className="mt-6">
    <h3 className="nums mb-1 text-label text-faint">{title}</h3>
    {children}
  </div>
)

const GoodHour = ({ hour: { shichen, timeRange, reason, suitableFor = [], avoid = [] } }: { hour: HourWindow }) => (
  <li className="py-3 text-small">
    <span className="font-display text-heading text-jade">{shichen}</span>{' '}
    <span className="nums text-faint">{timeRange}</span>
    <span className="block text-soft">{reason}</span>
    {suitableFor.length > 0 && <span className="block">宜：{suitableFor.slice(0, MAX_ACTIVITIES).join('、')}</span>}
    {avoid.length > 0 && <span className="block text-faint">忌：{avoid.slice(0, MAX_ACTIVITIES).join('、')}</span>}
  </li>
)

/** The AI may write 2026-01-04 as 2026年1月4日 or 2026/1/4. */
const LEADING_YEAR = /^\d{4}\s*[-/.年]\s*/

const Highlights = ({ title, highlights }: { title: string; highlights: DayHighlight[] }) =>
  highlights.length > 0 && (
    <Block title={title}>
      <Rows as="ul">
        {highlights.map(({ kind, date, title: heading, note }, index) => (
          <li key={index} className="flex gap-4 py-3 text-small">
            <span className={`nums whitespace-nowrap ${kind === 'good' ? 'text-jade' : 'text-cinnabar'}`}>
              {date.replace(LEADING_YEAR, '')}
            </span>
            <span>
              {heading}
              <span className="block text-label text-soft">{note}</span>
            </span>
          </li>
        ))}
      </Rows>
    </Block>
  )

/** The AI guide for the selected day; until there is one, the local guide. */
function useAuspiciousGuide({ selected, day, profile }: GuideQuestion) {
  const person = withoutSamplePerson(profile)
  const key = getGuideKey(getDateKey(selected), person)
  const candidates = useMemo(() => buildAlmanacCandidates(selected), [selected])
  const local = useMemo(() => buildDefaultAuspiciousGuide(selected, day, candidates), [selected, day, candidates])
  const { answer, status, failure, ask, spokenText } = useAiAnswer({
    id: key,
    read: () => readGuide(key),
    keep: (guide) => saveGuide(key, guide),
    ask: async () => {
      const guide = await generateAuspiciousHours({
        selectedDate: selected,
        daily: day,
        weekRange: candidates.weekRange,
        monthRange: candidates.monthRange,
        weekCandidates: candidates.week,
        monthCandidates: candidates.month,
        userProfile: person,
      })
      // `undefined` counts as a failure, which shows the local guide: unlike a stand-in, it fits the day.
      return isStandIn(guide.today.summary) ? undefined : guide
    },
  })
  return { guide: answer ?? local, status, failure, enhance: ask, spokenText }
}
