import { FileDown, Share2 } from 'lucide-react'
import { type ComponentType, useEffect, useState } from 'react'
import type { UserProfile } from '@/services/profile/userProfile'
import { IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { WaitingState } from '@/ui/states'
import { fullYears, parseDateKey } from '@/utils/days'
import { observable } from '@/utils/observable'
import { AdultGrowthView } from './dashboard/AdultGrowthView'
import { EarlyYearsGrowthView } from './dashboard/EarlyYearsGrowthView'
import { canShareGrowthReport, exportGrowthReport, shareGrowthReport } from './dashboard/growthReport'
import { StudentGrowthView } from './dashboard/StudentGrowthView'
import { getDisplayName, ProfileAvatar } from './ProfileAvatar'
import type { ChildProfile } from './records/familyRecords'
import { selectedChild } from './records/parentsCorner'
import { getStageGroup, isValidBirthDate, type StageGroup } from './records/stages'
import { STAGE_ICONS } from './stageIcons'

type Insight = { label: string; text: string; View: ComponentType<{ child: ChildProfile; profile: UserProfile }> }

const INSIGHTS: Record<StageGroup, Insight> = {
  early: {
    label: '婴儿期',
    text: '生长指标遵循 P75 标准曲线。运动技能发育提前。建议：增加触觉互动。',
    View: EarlyYearsGrowthView,
  },
  student: {
    label: '学生期',
    text: '学业稳定性保持高位。重点应从死记硬背转向创造性输出。目前压力水平处于基准线。',
    View: StudentGrowthView,
  },
  adult: {
    label: '职业期',
    text: '能力图谱显示执行领导力达到顶峰。脉轮与职业输出保持一致。继续保持深度睡眠周期。',
    View: AdultGrowthView,
  },
}

// The loading page is only an effect. It appears when a profile is shown for the first time since the application
// started, and before each export.
const LOAD_DELAY_MS = 800
const EXPORT_DELAY_MS = 1200

/** When the loading page of each profile ended, by profile id. */
const achievementLoadCache = observable<Readonly<Record<string, { lastUpdated: string }>>>({})

/** Simulates loading the insights of a profile, and returns whether that has ended. */
function useSimulatedLoading(child: ChildProfile): boolean {
  useEffect(() => {
    const { id } = child
    if (achievementLoadCache.read()[id]?.lastUpdated) {
      console.log(`Loading achievement data for ${id} from cache`)
      return
    }
    console.log(`Fetching achievement data for ${id}...`)
    const timer = setTimeout(() => {
      const lastUpdated = new Date().toISOString()
      achievementLoadCache.change((all) => ({ ...all, [id]: { lastUpdated } }))
    }, LOAD_DELAY_MS)
    return () => clearTimeout(timer)
  }, [child])
  return !!useStored(achievementLoadCache)[child.id]?.lastUpdated
}

/** The insights of the selected profile. Shown in the growth garden and in the user tab. */
export function GrowthCentreDashboard({ profile }: { profile: UserProfile }) {
  const child = useStored(selectedChild)
  const isLoaded = useSimulatedLoading(child)
  const [exportedChild, setExportedChild] = useState<ChildProfile>()
  useEffect(() => {
    if (!exportedChild) return
    const timer = setTimeout(() => {
      setExportedChild(undefined)
      void exportGrowthReport(exportedChild)
    }, EXPORT_DELAY_MS)
    return () => clearTimeout(timer)
  }, [exportedChild])

  if (!isLoaded || exportedChild) return <WaitingState text="数据合成中..." />
  const { View } = INSIGHTS[getStageGroup(child.currentStage)]
  return (
    <>
      <header className="flex items-center pt-5">
        <div className="flex-1">
          <h2 className="font-display font-semibold text-title">成长洞察</h2>
          <p className="text-label text-soft">成长智能引擎</p>
        </div>
        {canShareGrowthReport() && (
          <IconButton icon={Share2} label="分享" onClick={() => void shareGrowthReport(child)} />
        )}
        <IconButton icon={FileDown} label="导出报告" className="at-edge" onClick={() => setExportedChild(child)} />
      </header>
      <Overview child={child} />
      <View key={child.id} child={child} profile={profile} />
    </>
  )
}

function Overview({ child }: { child: ChildProfile }) {
  const today = parseDateKey(useToday())!
  const group = getStageGroup(child.currentStage)
  const { label, text } = INSIGHTS[group]
  const StageIcon = STAGE_ICONS[group]
  const birth = isValidBirthDate(child.birthDate) && parseDateKey(child.birthDate)
  return (
    <>
      <div className="mt-5 flex items-center gap-4">
        <ProfileAvatar child={child} size={56} />
        <div className="min-w-0 flex-1">
          <p className="flex flex-wrap items-center gap-x-3 gap-y-1">
            <span className="text-heading [overflow-wrap:anywhere]">{getDisplayName(child)}</span>
            <Chip line>活跃记录</Chip>
            {child.isSample && <Chip>示例</Chip>}
          </p>
          <p className="nums mt-1 flex items-center gap-2 text-small text-soft">
            <StageIcon size={16} className="flex-none text-faint" />
            <span>
              {birth && `${fullYears(birth, today)} 岁成长高峰 · `}
              <span className="whitespace-nowrap">{label}</span>
            </span>
          </p>
        </div>
      </div>
      <section className="mt-8">
        <SectionHead title="AI 发展洞察">
          <Chip>示例</Chip>
        </SectionHead>
        <p className="text-small text-soft leading-relaxed">{text}</p>
        <Facts
          size="title"
          className="mt-5"
          facts={[
            { name: '成长状态', value: '优异' },
            { name: '里程碑', value: '80%' },
            { name: '活跃度', value: '活跃' },
          ]}
        />
      </section>
    </>
  )
}
