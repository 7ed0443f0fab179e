import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import type { UserProfile } from '@/services/profile/userProfile'
import { generateChakraGuidance } from '@/services/prompts/chakras'
import { CHAKRAS, resolveChakraScores } from '@/services/wellness/chakras'
import { RadarChart } from '@/ui/charts/RadarChart'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { getRadarValue } from './chakraOverview'
import { SampleScoresNotice } from './SampleScoresNotice'

type ChakraGuidanceScreenProps = { profile: UserProfile; onBack: () => void }

const TIPS = [
  { title: '即时调频', text: '通过深呼吸与视觉化快速调整阻塞脉轮。' },
  { title: '长期防护', text: '建立健康的能量边界，减少日常损耗。' },
]

/** The seven scores as a radar chart, with an AI interpretation. */
export function ChakraGuidanceScreen({ profile, onBack }: ChakraGuidanceScreenProps) {
  const scores = resolveChakraScores(profile)
  const reading = useAiAnswer({
    id: `chakra_guidance:${JSON.stringify(profile.chakraStatus ?? null)}`,
    ask: () => generateChakraGuidance(profile),
    auto: true,
  })
  return (
    <PageFrame title="脉轮能量指引" onBack={onBack} fill>
      <SampleScoresNotice profile={profile} />
      <section className="mt-6">
        <SectionHead title="全维能量图谱" />
        <RadarChart
          label="七个脉轮的能量"
          tint="accent-healing"
          axes={CHAKRAS.map(({ id, shortName }) => ({ label: shortName, value: getRadarValue(scores[id]) }))}
        />
        <p className="mt-2 text-center text-faint text-micro">Energy Symmetry Mapping</p>
      </section>
      <div className="mt-section">
        <AiPanel
          title="AI 深度洞察"
          reading={reading}
          local=""
          waiting="正在感应能量场并生成建议..."
          fallback="能量感应中断，请检查网络后重试。"
        />
      </div>
      <dl className="mt-section grid grid-cols-2 gap-6 large-text:grid-cols-1">
        {TIPS.map(({ title, text }) => (
          <div key={title}>
            <dt className="font-display font-semibold text-heading">{title}</dt>
            <dd className="mt-1 text-small text-soft">{text}</dd>
          </div>
        ))}
      </dl>
      <PageFooter lines={['Balanced Energy Life']} />
    </PageFrame>
  )
}
