import { OnDemandAiPanel } from '@/blocks/ai/OnDemandAiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { type Crystal, findCrystal, nameCrystalChakras } from '@/services/catalogue/crystals'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { requestCrystalAdvice } from '@/services/prompts/crystals'
import { Bullets } from '@/ui/Bullets'
import { Chips } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { EmptyState } from '@/ui/states'
import { paletteArea } from '@/utils/hues'

type CrystalDetailsScreenProps = { crystalId: string; profile: UserProfile; onBack: () => void }

export function CrystalDetailsScreen({ crystalId, profile, onBack }: CrystalDetailsScreenProps) {
  const crystal = findCrystal(crystalId)
  return (
    <PageFrame title="水晶详情" onBack={onBack}>
      {crystal ? (
        <CrystalDetails crystal={crystal} profile={profile} />
      ) : (
        <EmptyState emblem="晶" heading="没有找到这枚水晶" text="在水晶疗愈室里可以看到全部水晶。" fills />
      )}
    </PageFrame>
  )
}

const describeRitual = (crystalName: string, chakraNames: readonly string[]) => [
  `手握${crystalName}，`,
  `将注意力放在${chakraNames.join(' / ')}，`,
  '缓慢呼吸 3-5 分钟，觉察身体中逐渐扩散的稳定与清明。',
]

/** The effects, uses and care of a crystal, with AI advice on request. */
function CrystalDetails({ crystal, profile }: { crystal: Crystal; profile: UserProfile }) {
  const chakras = nameCrystalChakras(crystal)
  const advice = useAiAnswer({
    id: `crystal_advice:${crystal.id}`,
    ask: () => requestCrystalAdvice(withoutSamplePerson(profile), crystal),
  })
  return (
    <div className="grid gap-section pt-6 *:min-w-0">
      <header className="rounded-panel p-6" style={{ background: paletteArea(crystal.color) }}>
        <p className="text-small">能量属性：{crystal.energyAttributes.join(' / ')}</p>
        <h2 className="mt-3 font-display font-semibold text-display">{crystal.name}</h2>
        <Chips words={chakras} tint="paper" className="mt-4" />
      </header>

      <div className="grid grid-cols-2 gap-6 large-text:grid-cols-1">
        <section>
          <SectionHead title="主要功效" />
          <Bullets lines={crystal.mainEffects} className="text-small text-soft" />
        </section>
        <section>
          <SectionHead title="适用场景" />
          <Chips words={crystal.usageScenarios} />
        </section>
      </div>

      <dl className="rows border-line border-y">
        <div className="flex flex-wrap justify-between gap-x-4 py-3">
          <dt className="text-faint text-small">净化频率</dt>
          <dd>{crystal.cleansingFreq}</dd>
        </div>
        <div className="py-3">
          <dt className="text-faint text-small">注意事项</dt>
          <dd className="mt-1 leading-relaxed">{crystal.precautions}</dd>
        </div>
      </dl>

      <section>
        <SectionHead title="脉轮平衡仪式" />
        <p className="leading-relaxed">{describeRitual(crystal.name, chakras).join(' ')}</p>
      </section>

      <OnDemandAiPanel
        reading={advice}
        title="专属灵性能量建议"
        askLabel="生成专属日常建议"
        waiting="正在连接能量场..."
      />
    </div>
  )
}
