import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { getNickname } from '@/services/profile/nickname'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import {
  generateNatalChartData,
  generateNatalChartReading,
  isBirthplaceKnown,
  type NatalChartData,
  NatalChartSchema,
} from '@/services/prompts/natalChart'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { FailedState } from '@/ui/states'
import { parseClock, parseDateKey } from '@/utils/days'
import { ChartReadingPanel } from '../ChartReadingPanel'
import { ChartStage } from '../ChartStage'
import { stampBirth, useStoredAnswer, useStoredReading } from '../useStoredAnswer'
import { EditProfileButton } from '../WithBirth'
import { BirthPositions } from './BirthPositions'
import { NatalWheel } from './NatalWheel'

const NO_CHART = '无法加载星盘数据'
const NO_CHART_HINT = '请确保您的出生日期、时间和地点在个人资料中已正确填写。'

type BirthChartScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export const BirthChartScreen = ({ profile, onUpdateProfile, onBack }: BirthChartScreenProps) => (
  <PageFrame title="我的星盘" subtitle={`${getNickname(profile)} · 个人本命盘`} onBack={onBack} fill>
    {isBirthComplete(profile) ? (
      <>
        <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="星盘" />
        <NatalChart profile={profile} />
      </>
    ) : (
      <FailedState heading={NO_CHART} fills>
        <p>{NO_CHART_HINT}</p>
        <div className="mt-5">
          <EditProfileButton profile={profile} onUpdateProfile={onUpdateProfile}>
            填写资料
          </EditProfileButton>
        </div>
      </FailedState>
    )}
  </PageFrame>
)

/** The houses depend on the exact time and place of birth. */
const isBirthComplete = ({ birthday, birthTime, birthPlace }: UserProfile) =>
  parseDateKey(birthday) !== undefined && parseClock(birthTime) !== undefined && isBirthplaceKnown(birthPlace)

function NatalChart({ profile }: { profile: UserProfile }) {
  const { birthday, birthTime } = profile
  const chart = useStoredAnswer({
    key: `solvane_birth_chart_data_${birthday}_${birthTime}_v2`,
    stamp: { ...stampBirth(profile), city: profile.birthPlace.city },
    schema: NatalChartSchema,
    profile,
    ask: () => generateNatalChartData(profile),
  })
  return (
    <ChartStage
      chart={chart}
      empty={{
        emblem: '星',
        heading: '星盘还没有排出',
        text: '行星、宫位与相位由 AI 按你的出生时间和地点推演。',
        ask: '排出星盘',
      }}
      waiting={{
        heading: '正在推演生辰星图...',
        lines: [`AI 正在深度检索 ${birthday} ${birthTime} 的宇宙能量场`],
      }}
      failed={{ heading: NO_CHART, lines: [NO_CHART_HINT], retry: '重试' }}
      fills
    >
      {(answer) => (
        <>
          <div className="pt-6">
            <NatalWheel chart={answer} />
          </div>
          <BirthPositions chart={answer} />
          <NatalReading chart={answer} profile={profile} asked={chart.asked} />
          <PageFooter lines={['星盘数据由 AI 模拟推演，结果仅供娱乐与心理探索参考']} />
        </>
      )}
    </ChartStage>
  )
}

type NatalReadingProps = { chart: NatalChartData; profile: UserProfile; asked: boolean }

const NatalReading = ({ chart, profile, asked }: NatalReadingProps) => (
  <ChartReadingPanel
    title="星盘深度解析"
    subtitle="AI Spiritual Interpretation"
    reading={useStoredReading({
      key: `solvane_birth_chart_analysis_${profile.birthday}_${profile.birthTime}_v2`,
      chart,
      profile,
      ask: () => generateNatalChartReading(chart, profile),
      asked,
    })}
    local="星空无声。点击下方按钮重新生成解析。"
    waiting="正在调动 AI 占星师，检索您的生命蓝图..."
    askLabel="重新计算星盘解读"
  />
)
