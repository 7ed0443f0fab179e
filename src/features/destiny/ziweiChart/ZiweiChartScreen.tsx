import { resolveChartLongitude } from '@/services/profile/birthFacts'
import { formatSolarBirthTime } from '@/services/profile/birthMoment'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import {
  generateZiweiChartAnalysis,
  generateZiweiChartData,
  type ZiweiChartData,
  ZiweiChartSchema,
} from '@/services/prompts/ziweiChart'
import { Facts } from '@/ui/Facts'
import { PageFooter, PageFrame } from '@/ui/PageFrame'
import { ChartReadingPanel } from '../ChartReadingPanel'
import { ChartStage } from '../ChartStage'
import { stampBirth, useStoredAnswer, useStoredReading } from '../useStoredAnswer'
import { WithBirth } from '../WithBirth'
import { PalaceRing } from './PalaceRing'

type ZiweiChartScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

export const ZiweiChartScreen = ({ profile, onUpdateProfile, onBack }: ZiweiChartScreenProps) => (
  <PageFrame title="紫微命盘" subtitle="飞星四化 · 命理罗盘" onBack={onBack} fill>
    <WithBirth profile={profile} onUpdateProfile={onUpdateProfile} subject="紫微命盘">
      {() => <ZiweiChart profile={profile} />}
    </WithBirth>
  </PageFrame>
)

function ZiweiChart({ profile }: { profile: UserProfile }) {
  const birth = `${profile.birthday}_${formatSolarBirthTime(profile)}`
  const chart = useStoredAnswer({
    key: `solvane_ziwei_chart_data_${birth}_${resolveChartLongitude(profile).toFixed(2)}_v3`,
    stamp: stampBirth(profile),
    schema: ZiweiChartSchema,
    profile,
    ask: () => generateZiweiChartData(profile),
  })
  return (
    <ChartStage
      chart={chart}
      empty={{
        emblem: '紫',
        heading: '命盘还没有排出',
        text: '十二宫的星曜与四化由 AI 按你的生辰推演。',
        ask: '排出命盘',
      }}
      waiting={{ heading: '正在排演紫微十二宫...', lines: ['AI 占星师正在运用飞星四化逻辑演算您的命局'] }}
      failed={{ heading: '无法生成命盘', lines: ['请重试或检查您的出生信息是否完整。'], retry: '重试' }}
      fills
    >
      {(answer) => (
        <>
          <PalaceRing chart={answer} />
          <Facts
            columns={2}
            size="title"
            className="mt-6"
            facts={[
              { name: '命主 / 身主', value: [answer.mingZhu, answer.shenZhu].filter(Boolean).join(' / ') },
              { name: '五行属性', value: answer.wuXingJu },
            ]}
          />
          <ZiweiReading
            chart={answer}
            profile={profile}
            storageKey={`solvane_ziwei_chart_analysis_${birth}_v3`}
            asked={chart.asked}
          />
          <PageFooter lines={['命盘数据由 AI 模拟推演，结果仅供娱乐与心理探索参考']} />
        </>
      )}
    </ChartStage>
  )
}

type ZiweiReadingProps = {
  chart: ZiweiChartData
  profile: UserProfile
  storageKey: string
  asked: boolean
}

function ZiweiReading({ chart, profile, storageKey, asked }: ZiweiReadingProps) {
  const reading = useStoredReading({
    key: storageKey,
    chart,
    profile,
    ask: () => generateZiweiChartAnalysis(chart, profile),
    asked,
  })
  return (
    <ChartReadingPanel
      title="紫微深度解析"
      subtitle="AI Spiritual Analysis"
      reading={reading}
      local="天言无声。点击下方按钮重新生成解析。"
      waiting="正在调动 AI 命理师，检索您的生命轨迹..."
      askLabel="重新计算命盘解析"
    />
  )
}
