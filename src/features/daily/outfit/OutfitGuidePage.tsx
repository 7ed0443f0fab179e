import { useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { cachedAnswer } from '@/services/cachedValue'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { DressingGuideSchema, generateDressingGuide } from '@/services/prompts/dressing'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { DayCell } from '@/ui/DayCell'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { WaitingLine } from '@/ui/states'
import { getDayElement } from '@/utils/calendar/dayElement'
import { getDateKey, noonOf, parseDateKey } from '@/utils/days'
import { ElementWheel } from './ElementWheel'
import { buildLocalOutfit, listOutfitDays } from './outfit'

type OutfitGuidePageProps = { profile: UserProfile; useAIInterpretation?: boolean; onBack: () => void }

/** Clothes and food for today or one of the next six days. The AI infers the weather from the season. */
export function OutfitGuidePage({ profile, useAIInterpretation = true, onBack }: OutfitGuidePageProps) {
  const days = listOutfitDays(noonOf(parseDateKey(useToday())!))
  const [chosen, setChosen] = useState('')
  // Falls back to today if no day is chosen, or the chosen one has passed.
  const selected = days.find(({ fullDate }) => getDateKey(fullDate) === chosen) ?? days[0]!
  const element = getDayElement(selected.fullDate)
  const local = buildLocalOutfit(selected.fullDate, profile.bodyType)
  const { guide, loading } = useDressingGuide(selected.fullDate, profile)
  // Once AI interpretation is switched off, saved AI guides are hidden, too.
  const getText = (field: keyof typeof local) => (useAIInterpretation && guide?.[field]) || local[field]

  return (
    <PageFrame title="今日穿衣指南" subtitle="Weather-Based Guide" onBack={onBack}>
      <div role="tablist" aria-label="日期" className="flex flex-wrap gap-0.5 pt-6">
        {days.map((day) => (
          <DayCell
            key={day.offset}
            role="tab"
            aria-selected={day === selected}
            className="flex-auto"
            name={day.label}
            day={<span className="px-1 text-label">{day.date}</span>}
            isToday={day.offset === 0}
            isChosen={day === selected}
            onClick={() => setChosen(getDateKey(day.fullDate))}
          />
        ))}
      </div>
      <section className="mt-8">
        <SectionHead title="五行能量与今日推荐">
          <Chip tint="gold">今日主导：{element}</Chip>
        </SectionHead>
        <ElementWheel active={element} />
        <dl className="mt-10 grid grid-cols-2 divide-x divide-line border-line border-y text-center">
          {[
            { name: '推荐穿搭', text: getText('luckyColor') },
            { name: '推荐饮食', text: getText('luckyFood') },
          ].map(({ name, text }) => (
            <div key={name} className="py-5">
              <dt className="text-label text-faint">{name}</dt>
              <dd className="mt-1 text-heading">{text}</dd>
            </div>
          ))}
        </dl>
      </section>
      <Advice heading="运势解析" waiting="AI 正在读取天象..." loading={loading} text={getText('summary')} />
      <AfterFirstPaint>
        <section className="mt-section">
          <SectionHead title="穿搭与生活建议" />
          <Advice
            heading="今日吉祥穿搭"
            waiting="正在生成建议..."
            loading={loading}
            text={getText('outfitSuggestion')}
          />
          <Advice heading="今日养生饮食" waiting="正在生成建议..." loading={loading} text={getText('dietSuggestion')} />
        </section>
        <Panel as="footer" kind="line" className="mt-section">
          <h2 className="text-small text-soft">五行穿衣逻辑</h2>
          <p className="mt-1 text-label text-faint">
            本工具基于每日五行能量场推演。选择「相生」或「相同」能量的颜色与饮食，有助于平衡身心磁场，提升全天运势。
          </p>
        </Panel>
      </AfterFirstPaint>
    </PageFrame>
  )
}

type AdviceProps = { heading: string; waiting: string; loading: boolean; text: string }

const Advice = ({ heading, waiting, loading, text }: AdviceProps) => (
  <div className="mt-6 min-h-20">
    <h3 className="text-label text-faint">{heading}</h3>
    {loading ? <WaitingLine text={waiting} className="mt-1" /> : <p className="mt-1">{text}</p>}
  </div>
)

const GUIDE_KEY = 'solvane_dressing_guide_ai_v1'

function useDressingGuide(date: Date, profile: UserProfile) {
  const dateKey = getDateKey(date)
  const person = withoutSamplePerson(profile)
  const { gender, bodyType, mbti } = person
  const { answer, status, showsText } = useAiAnswer({
    id: ['dress', dateKey, gender, bodyType, mbti].join(' '),
    ask: () => generateDressingGuide({ dateKey, dominantElement: getDayElement(date), userProfile: person }),
    auto: true,
    ...cachedAnswer(GUIDE_KEY, DressingGuideSchema, { dateKey, gender, bodyType, mbti }),
  })
  return { guide: answer, loading: status === 'waiting' && !showsText }
}
