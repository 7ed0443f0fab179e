import { useMemo } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import type { OrganCareInput } from '@/services/prompts/organCare'
import { MERIDIAN_CLOCK } from '@/services/wellness/meridianClock'
import { SENIOR_AGE, SENIOR_NOTE } from '@/services/wellness/physiologicalAge'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Bullets } from '@/ui/Bullets'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Rows } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { LIFE_STAGES } from '../atlas/lifeStages'
import { buildLocalReminder, formatReminder, getReminderOptions, readOrganFacts } from './organCareReminder'
import { getStageGuidance, ORGAN_AGEING_HINTS, SEASON_ORGAN_FOCUS } from './organTables'

type OrganCareScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

/** How to look after the organs: today, in each season, at each stage of life and hour of the day. */
export function OrganCareScreen({ profile, onUpdateProfile, onBack }: OrganCareScreenProps) {
  const today = useToday()
  const facts = useMemo(() => readOrganFacts(withoutSamplePerson(profile), today), [profile, today])
  const { age, physiologicalAge, constitution, season } = facts
  return (
    <PageFrame title="器官养生" subtitle="Organ Care & Longevity" onBack={onBack}>
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="器官养生" />
      <div className="mt-5">
        {age > 0 ? (
          <Reminder today={today} facts={facts} />
        ) : (
          <EmptyState emblem="养" heading="暂无提醒" text="在资料里填写生日后，这里会有适合你年龄的器官保养提醒。" />
        )}
        <p className="mt-4 flex flex-wrap gap-2">
          <Chip>{season}</Chip>
          <Chip>{age > 0 ? `${age}岁 / 生理${physiologicalAge.toFixed(1)}岁` : '年龄未设置'}</Chip>
          <Chip>{constitution || '未设置'}</Chip>
        </p>
        {age >= SENIOR_AGE && physiologicalAge > age && <p className="mt-3 text-small text-soft">{SENIOR_NOTE}</p>}
      </div>
      <AfterFirstPaint>
        <Ageing />
        <Seasons current={season} />
        <Stages age={age} current={facts.stage} />
        <Hours />
      </AfterFirstPaint>
    </PageFrame>
  )
}

/** The first line is the title. Paragraphs with a bullet have a hanging indent. */
function getLineClass(line: string, index: number): string {
  if (index === 0) return 'font-semibold'
  return line.startsWith('•') ? 'mt-2 pl-[1em] -indent-[1em]' : 'mt-2'
}

type ReminderProps = { today: string; facts: OrganCareInput }

function Reminder({ today, facts }: ReminderProps) {
  const { answer, ...reading } = useAiAnswer({
    ...getReminderOptions(today, facts),
    auto: true,
  })
  return (
    <AiPanel
      title="阶段器官保养提醒"
      subtitle="每日更新"
      reading={{ ...reading, answer: answer && formatReminder(answer) }}
      local={formatReminder(buildLocalReminder(facts))}
      waiting="正在生成今日提醒..."
      fallback="AI提醒生成失败，已使用本地智能建议。"
      draw={(text) =>
        text.split('\n').map((line, index) => (
          <p key={index} className={getLineClass(line, index)}>
            {line}
          </p>
        ))
      }
    />
  )
}

const Ageing = () => (
  <section className="mt-section">
    <SectionHead title="器官衰老时间表" />
    <Rows as="ul">
      {ORGAN_AGEING_HINTS.map(({ organ, ageHint, note }) => (
        <li key={organ} className="py-3">
          <h3 className="flex flex-wrap items-baseline justify-between gap-x-3">
            {organ}
            <span className="nums text-label text-soft">{ageHint}</span>
          </h3>
          <p className="mt-1 text-small text-soft">{note}</p>
        </li>
      ))}
    </Rows>
  </section>
)

const Seasons = ({ current }: { current: string }) => (
  <section className="mt-section">
    <SectionHead title="四季器官养生" />
    <div className="facts-grid border-line border-b">
      {SEASON_ORGAN_FOCUS.map(({ season, focus, tips }) => (
        <section key={season} aria-current={season === current ? 'date' : undefined}>
          <h3 className={`flex flex-wrap items-baseline gap-x-2 ${season === current ? 'text-gold' : ''}`}>
            <span className="font-display font-semibold text-heading">{season}</span>
            <span className="text-small">{focus}</span>
          </h3>
          <Bullets lines={tips} className="mt-2 text-small text-soft" />
        </section>
      ))}
    </div>
  </section>
)

const Stages = ({ age, current }: { age: number; current: string }) => (
  <section className="mt-section">
    <SectionHead title="不同阶段器官保养与养生" />
    {age > 0 && (
      <div className="mb-4">
        <p className="text-body">当前阶段：{current}</p>
        <Bullets lines={getStageGuidance(age)} className="mt-2 text-small text-soft" />
      </div>
    )}
    <Rows as="ul">
      {LIFE_STAGES.map(({ title, minAge, maxAge, description }) => {
        const isCurrent = age > 0 && title === current
        return (
          <li key={title} className="py-3" aria-current={isCurrent || undefined}>
            <h3 className={`flex flex-wrap items-baseline justify-between gap-x-3 ${isCurrent ? 'text-gold' : ''}`}>
              {title}
              <span className={`nums text-label ${isCurrent ? '' : 'text-faint'}`}>
                {minAge}-{maxAge}岁
              </span>
            </h3>
            <p className="mt-1 text-small text-soft">{description}</p>
          </li>
        )
      })}
    </Rows>
  </section>
)

const Hours = () => (
  <section className="mt-section">
    <SectionHead title="全部时辰器官养生（子午流注）" />
    <Rows as="ul">
      {MERIDIAN_CLOCK.map(({ branch, shichen, organ, timeRange, suggestion, healthTip }) => (
        <li key={branch} className="py-3">
          <h3 className="flex flex-wrap items-baseline justify-between gap-x-3">
            {shichen} · {organ}
            <span className="nums text-faint text-label">{timeRange}</span>
          </h3>
          <p className="mt-1 text-small">{suggestion}</p>
          <p className="text-small text-soft">{healthTip}</p>
        </li>
      ))}
    </Rows>
  </section>
)
