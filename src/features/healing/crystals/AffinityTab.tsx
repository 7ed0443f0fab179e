import { useRef, useState } from 'react'
import { useMayAskAutomatically } from '@/blocks/ai/useAiAnswer'
import { CRYSTALS, type Crystal, FIRST_CRYSTALS, findCrystal } from '@/services/catalogue/crystals'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import { withCrystalAffinity } from '@/services/profile/testResults'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { type AffinityPick, chooseAffinityCrystal } from '@/services/prompts/crystals'
import { CHAKRAS } from '@/services/wellness/chakras'
import { scrollToNearest } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { ChoiceGroup } from '@/ui/fields'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import {
  AFFINITY_FEELINGS,
  describeBrowsed,
  describeUntested,
  pickAffinityCrystalLocally,
  pickDefaultAffinityCrystal,
  readFeeling,
  restoreAffinityPick,
} from './affinity'
import { CrystalChoice } from './CrystalChoice'
import { CrystalSwatch } from './CrystalSwatch'

const FEELINGS = AFFINITY_FEELINGS.map((feeling) => ({ value: feeling, label: feeling }))

/** "全" stands for all chakras. */
const nameFirstChakra = ({ chakraIds: [first] }: Crystal) => CHAKRAS.find(({ id }) => id === first)?.shortName ?? '全'

type AffinityTabProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  today: string
  /** Selected in the list of all crystals, and shown in place of the user's own. */
  browsed: Crystal | undefined
  onBrowse: (crystal: Crystal | undefined) => void
  onOpenCrystal: (crystalId: string) => void
}

/** A short test that finds the user's crystal, and the list of all crystals. */
export function AffinityTab({ profile, onUpdateProfile, today, browsed, onBrowse, onOpenCrystal }: AffinityTabProps) {
  const [feeling, setFeeling] = useState(() => readFeeling(profile.crystalAffinity))
  const [firstSightId, setFirstSightId] = useState(profile.crystalAffinity?.firstSightCrystalId)
  const [newResult, setNewResult] = useState<AffinityPick>()
  const { once, isRunning: isBusy } = useAsyncAction()
  const mayAsk = useMayAskAutomatically()
  const cardSection = useRef<HTMLElement>(null)

  const testResult = newResult ?? restoreAffinityPick(profile.crystalAffinity)
  const affinityCard = testResult ?? describeUntested(pickDefaultAffinityCrystal(profile.birthday, today))
  const isBrowsing = browsed !== undefined && browsed !== affinityCard.crystal
  const card = isBrowsing ? describeBrowsed(browsed) : affinityCard

  const show = (crystal: Crystal | undefined) => {
    onBrowse(crystal)
    // Waits until the card has rendered with its new height.
    requestAnimationFrame(() => scrollToNearest(cardSection.current))
  }
  const saveCrystalAffinity = ({ crystal, reason }: AffinityPick) => {
    // `aiReason` also holds the reason of a choice without AI.
    const affinity = {
      crystalId: crystal.id,
      feeling,
      firstSightCrystalId: findCrystal(firstSightId)?.id,
      aiReason: reason,
    }
    onUpdateProfile(withCrystalAffinity(affinity))
  }
  const runAffinityTest = async () => {
    const firstSight = findCrystal(firstSightId)
    const aiResult = mayAsk && (await chooseAffinityCrystal(withoutSamplePerson(profile), feeling, firstSight))
    const result = aiResult || pickAffinityCrystalLocally(profile, feeling, firstSight?.id, today)
    saveCrystalAffinity(result)
    setNewResult(result)
    show(undefined)
  }
  const openCard = () => onOpenCrystal(card.crystal.id)
  return (
    <div className="grid gap-section pt-6 *:min-w-0">
      <section className="grid gap-5 *:min-w-0">
        <div>
          <SectionHead title="水晶缘分测试" />
          <p className="text-small text-soft">基于当下感受 + 第一眼直觉 + 脉轮状态，寻找最适合你的水晶。</p>
        </div>
        <ChoiceGroup label="当前感受" showLabel value={feeling} options={FEELINGS} onChange={setFeeling} />
        <CrystalChoice
          label="第一眼最有感觉"
          showLabel
          crystals={FIRST_CRYSTALS}
          value={firstSightId}
          onChange={setFirstSightId}
        />
        <Button kind="primary" busy={isBusy} onClick={() => once(runAffinityTest)}>
          {isBusy ? '正在匹配你的缘分水晶...' : '开始缘分测试'}
        </Button>
      </section>

      <section ref={cardSection} className="scroll-mt-20 scroll-mb-6" aria-live="polite">
        <SectionHead title="你的缘分水晶" subtitle={testResult ? undefined : '测试获得缘分水晶'}>
          <Button kind="link" onClick={isBrowsing ? () => onBrowse(undefined) : openCard}>
            {isBrowsing ? '返回缘分水晶' : '查看详情'}
          </Button>
        </SectionHead>
        <Panel as="button" className="flex flex-wrap items-center gap-4" onClick={openCard}>
          <CrystalSwatch crystal={card.crystal} className="size-16" />
          <span className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
            <span className="block font-display font-semibold text-title">{card.crystal.name}</span>
            <span className="mt-1.5 block text-small text-soft leading-relaxed">{card.reason}</span>
          </span>
        </Panel>
        <p className="mt-4 text-small text-soft leading-relaxed">小仪式：{card.ritual}</p>
        <p className="mt-3 text-body leading-relaxed">“{card.affirmation}”</p>
      </section>

      <section>
        <SectionHead title="其他水晶" />
        <CrystalChoice
          label="其他水晶"
          className="grid-cols-3"
          crystals={CRYSTALS}
          value={card.crystal.id}
          note={nameFirstChakra}
          onChange={(id) => show(findCrystal(id))}
        />
      </section>
    </div>
  )
}
