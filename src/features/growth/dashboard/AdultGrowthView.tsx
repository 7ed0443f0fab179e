import { Award, BriefcaseBusiness, Flag, GraduationCap, type LucideIcon } from 'lucide-react'
import type { UserProfile } from '@/services/profile/userProfile'
import { computeChakraOverallScore, hasChakraStatus } from '@/services/wellness/chakras'
import { RadarChart } from '@/ui/charts/RadarChart'
import { Facts } from '@/ui/Facts'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { getColour, type Tint } from '@/ui/tint'
import type { CapabilityLevels, ChildProfile } from '../records/familyRecords'
import { SAMPLE_CAPABILITY_RADAR, SAMPLE_CAREER_TIMELINE } from './samples'

type AdultGrowthViewProps = { child: ChildProfile; profile: UserProfile }

export const AdultGrowthView = ({ child, profile }: AdultGrowthViewProps) => (
  <>
    <CapabilityRadar levels={child.extraConfig?.adultCapabilities} />
    <EnergyField profile={profile} />
    <CareerTimeline />
  </>
)

function CapabilityRadar({ levels }: { levels: CapabilityLevels | undefined }) {
  const axes = Object.entries(levels ?? SAMPLE_CAPABILITY_RADAR).map(([label, value]) => ({ label, value }))
  return (
    <section className="mt-section">
      <SectionHead title="能力雷达" subtitle="职业多维指数">
        {!levels && (
          <span className="flex gap-2">
            <Chip line>前 10%</Chip>
            <Chip>示例</Chip>
          </span>
        )}
      </SectionHead>
      <RadarChart label="能力" axes={axes} />
      {axes.length === 0 && <p className="text-small text-soft">能力图谱里还没有能力，添加后会画在这里。</p>}
    </section>
  )
}

/** Shown before the first chakra test. */
const SAMPLE_ENERGY = { value: 72, state: '平稳' }

function describeEnergy(score: number) {
  if (score > 80) return '巅峰'
  return score > 60 ? '最佳' : '平稳'
}

/** Shows the user's own chakras, whichever profile is selected. */
function EnergyField({ profile }: { profile: UserProfile }) {
  const score = hasChakraStatus(profile) ? computeChakraOverallScore(profile.chakraStatus ?? {}) : undefined
  const isMeasured = score !== undefined
  const { value, state } = isMeasured ? { value: score, state: describeEnergy(score) } : SAMPLE_ENERGY
  return (
    <section className="mt-section">
      <SectionHead title="能量场" subtitle="生物脉轮与心理共鸣">
        {isMeasured && (
          <span className="flex items-center gap-1.5 text-jade text-label">
            <i className="size-1.5 animate-breathe rounded-full bg-jade" />
            同步活跃
          </span>
        )}
      </SectionHead>
      <Facts
        columns={2}
        facts={[
          {
            name: '能量核心',
            value,
            note: (
              <>
                <span className="mb-1.5 block">状态: {state}</span>
                {isMeasured ? '来自你的脉轮测评' : <Chip>示例</Chip>}
              </>
            ),
          },
          {
            name: '心理护甲',
            value: <ArmourDots />,
            note: (
              <>
                <span className="mb-1.5 block">等级: 精英</span>
                <Chip>示例</Chip>
              </>
            ),
          },
        ]}
      />
      <p className="mt-6 text-small text-soft leading-relaxed">
        "能量流在各个职业集群中同步。战略思维保持在峰值共鸣。建议保持当前的睡眠一致性以优化认知恢复。"
      </p>
      <p className="mt-2">
        <Chip>示例</Chip>
      </p>
    </section>
  )
}

const ArmourDots = () => (
  <span className="inline-flex gap-2 align-middle" role="img" aria-label="5 格中的 4 格">
    {[true, true, true, true, false].map((isLit, index) => (
      <i key={index} className={`size-2.5 rounded-full ${isLit ? 'bg-soft' : 'border border-line-strong'}`} />
    ))}
  </span>
)

const EVENT_STYLES: Record<(typeof SAMPLE_CAREER_TIMELINE)[number]['type'], { icon: LucideIcon; tint: Tint }> = {
  教育: { icon: GraduationCap, tint: 'azure' },
  职业: { icon: BriefcaseBusiness, tint: 'ochre' },
  里程碑: { icon: Flag, tint: 'jade' },
  晋升: { icon: Award, tint: 'gold' },
}

const CareerTimeline = () => (
  <section className="mt-section">
    <SectionHead title="里程碑流">
      <Chip>示例</Chip>
    </SectionHead>
    <ol>
      {SAMPLE_CAREER_TIMELINE.map(({ title, date, type }) => {
        const { icon: Icon, tint } = EVENT_STYLES[type]
        return (
          <li key={title} className="group flex gap-4">
            <span className="flex flex-none flex-col items-center gap-2">
              <Icon size={20} style={{ color: getColour(tint) }} />
              <i className="w-px flex-1 bg-line group-last:hidden" />
            </span>
            <div className="min-w-0 flex-1 pb-6 group-last:pb-0">
              <p className="flex flex-wrap items-center justify-between gap-x-3 gap-y-1">
                {title}
                <Chip>{date}</Chip>
              </p>
              <p className="text-faint text-label">{type}</p>
            </div>
          </li>
        )
      })}
    </ol>
  </section>
)
