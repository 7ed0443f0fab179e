import { OnDemandAiPanel } from '@/blocks/ai/OnDemandAiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { type DailyEnergy, requestDailyReading } from '@/services/prompts/crystals'
import { Button } from '@/ui/buttons'
import { Bar, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows } from '@/ui/rows'
import type { Tint } from '@/ui/tint'
import { parseDateKey } from '@/utils/days'
import { CrystalSwatch } from './CrystalSwatch'
import type { DailyCrystalReading } from './dailyCrystal'

const ENERGIES: readonly { part: keyof DailyEnergy; label: string; tint: Tint }[] = [
  { part: 'physical', label: '体力', tint: 'physical' },
  { part: 'mental', label: '脑力', tint: 'intellectual' },
  { part: 'emotional', label: '情绪', tint: 'emotional' },
]

type EnergyGuideTabProps = {
  profile: UserProfile
  today: string
  energy: DailyEnergy
  reading: DailyCrystalReading
  onOpenCrystal: (crystalId: string) => void
}

export function EnergyGuideTab({ profile, today, energy, reading, onOpenCrystal }: EnergyGuideTabProps) {
  const { luckyCrystal, overallEnergy, healingGuidance } = reading
  const { crystal, reason, affirmation } = luckyCrystal
  const { month, day } = parseDateKey(today)!
  const aiGuidance = useAiAnswer({
    id: `crystal_reading:${today}:${crystal.id}`,
    ask: () => requestDailyReading(withoutSamplePerson(profile), crystal, energy),
  })
  const openCrystal = () => onOpenCrystal(crystal.id)
  return (
    <div className="grid gap-section pt-6 *:min-w-0">
      <section>
        <SectionHead title="今日能量状态">
          <span className="nums text-small text-soft">
            {month}月{day}日
          </span>
        </SectionHead>
        <Rows as="ul">
          {ENERGIES.map(({ part, label, tint }) => (
            <Row as="li" key={part}>
              <span className="text-small text-soft">{label}</span>
              <Bar className="flex-1" label={label} percent={energy[part]} tint={tint} />
              <Figure size="heading" className="min-w-[2em] text-right">
                {energy[part]}
              </Figure>
            </Row>
          ))}
        </Rows>
        <p className="mt-3 text-small text-soft">{overallEnergy.description}</p>
      </section>

      <section>
        <SectionHead title="今日幸运水晶">
          <Button kind="link" onClick={openCrystal}>
            查看详情
          </Button>
        </SectionHead>
        <Panel as="button" className="flex flex-wrap items-center gap-4" onClick={openCrystal}>
          <CrystalSwatch crystal={crystal} className="size-16" />
          <span className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
            <span className="block font-display font-semibold text-display">{crystal.name}</span>
            <span className="mt-2 block text-small text-soft leading-relaxed">{reason}</span>
          </span>
        </Panel>
        <h3 className="mt-5 text-faint text-label">今日肯定语</h3>
        <p className="verse">"{affirmation}"</p>
      </section>

      <section>
        <SectionHead title="今日疗愈主题" />
        <h3 className="font-display font-semibold text-heading">{healingGuidance.theme}</h3>
        <ol className="mt-3 mb-6 grid list-decimal gap-2 pl-5 text-body leading-relaxed marker:text-faint">
          {healingGuidance.advice.map((line) => (
            <li key={line}>{line}</li>
          ))}
        </ol>
        <OnDemandAiPanel
          reading={aiGuidance}
          title="心灵疗愈指引"
          askLabel="获取AI心灵疗愈指引"
          waiting="正在连接宇宙能量..."
        />
      </section>
    </div>
  )
}
