import type { ReactNode } from 'react'
import type { ChakraId, UserProfile } from '@/services/profile/userProfile'
import { CHAKRA_DETAILS } from '@/services/wellness/chakraDetails'
import { CHAKRAS, computeChakraOverallScore, resolveChakraScores } from '@/services/wellness/chakras'
import { Button } from '@/ui/buttons'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { darkened } from '@/utils/hues'
import { clamp } from '@/utils/numbers'
import { getChakraGradient } from './ChakraDot'
import { CHAKRAS_FROM_ABOVE } from './chakraOverview'
import { CHAKRA_RESONANCE_PROFILES, getChakraFlowLabel } from './resonance'
import { SampleScoresNotice } from './SampleScoresNotice'

type ChakraDetailViewProps = {
  profile: UserProfile
  chakraId: ChakraId
  onBack: () => void
  onOpenCalibration: () => void
  onOpenMeditation: () => void
}

/** One chakra: its energy flow, what may block it, and what helps. */
export function ChakraDetailView({
  profile,
  chakraId,
  onBack,
  onOpenCalibration,
  onOpenMeditation,
}: ChakraDetailViewProps) {
  const scores = resolveChakraScores(profile)
  const chakra = CHAKRAS.find(({ id }) => id === chakraId)!
  const { location, affirmation, sanskritName } = CHAKRA_DETAILS[chakra.id]
  const { element, reason, body, meditation, oils } = CHAKRA_RESONANCE_PROFILES[chakra.id]
  const score = scores[chakra.id]
  // In percent. A share from 0 to 1, multiplied by 100, would be rounded differently for some scores, such as 15.
  const flow = clamp(Math.round((score + 100) / 2), 0, 100)
  return (
    // The subtitle only names the page to which the back button beside it leads.
    <PageFrame title={`${chakra.name} · ${sanskritName}`} subtitle="返回星系" onBack={onBack} fill>
      <SampleScoresNotice profile={profile} />
      <section
        className="mx-auto mt-6 grid aspect-square w-max min-w-64 place-content-center gap-2 rounded-full p-8 text-center large-text:aspect-auto large-text:w-full large-text:min-w-0 large-text:rounded-panel"
        style={{ background: darkened(getChakraGradient(chakra)) }}
      >
        <h2 className="font-display font-semibold text-display">
          <span className="font-sans text-heading">{chakra.symbol.text}</span> {chakra.name}{' '}
          <span className="font-sans text-heading">{chakra.symbol.text}</span>
        </h2>
        <p className="text-small">
          {element} · {location}
        </p>
        <p className="nums text-small">{chakra.frequency}</p>
        <p className="font-display text-heading">“{affirmation}”</p>
      </section>

      <section className="mt-section">
        <SectionHead title="能量频率场" subtitle="Resonance" />
        <div className="flex flex-wrap items-center gap-5">
          <FlowRing percent={flow} />
          <Rows as="dl" className="flex-[1_1_calc(11em*var(--text-zoom))]">
            <Fact name="当前状态">
              {getChakraFlowLabel(score)} ({flow}%)
            </Fact>
            <Fact name="阻塞原因">{reason}</Fact>
            <Fact name="身体对应">{body}</Fact>
          </Rows>
        </div>
      </section>

      <Rows className="mt-6 border-line border-y">
        <Row as="button" onClick={onOpenMeditation}>
          <span className="emoji">🧘</span>
          <RowText note="建议同时播放冥想音乐">{meditation}</RowText>
          <span className="text-faint">›</span>
        </Row>
        <Row>
          <span className="emoji">🌿</span>
          <RowText note="推荐精油（只闻香，不入口；孕妇和幼儿不用）">{oils}</RowText>
        </Row>
      </Rows>

      <Button kind="primary" className="mt-section w-full" onClick={onOpenCalibration}>
        开始疗愈 · 10分钟沉浸式修复
      </Button>
      <p className="mt-3 text-center text-faint text-label">
        能量指数 {computeChakraOverallScore(scores)} · 建议每晚进行一次校准
      </p>
    </PageFrame>
  )
}

const Fact = ({ name, children }: { name: string; children: ReactNode }) => (
  <div className="py-2.5 text-small">
    <dt className="inline text-faint">{name}: </dt>
    <dd className="inline">{children}</dd>
  </div>
)

/** Ends with its first colour, so that the ring has no seam. */
const RAINBOW = `conic-gradient(${[...CHAKRAS_FROM_ABOVE, CHAKRAS_FROM_ABOVE[0]!].map(({ color }) => color).join(', ')})`

/** The marker moves clockwise from the top; 100 % is a full turn. */
const FlowRing = ({ percent }: { percent: number }) => (
  <div aria-hidden className="relative size-24 flex-none rounded-full p-0.75" style={{ background: RAINBOW }}>
    <i className="block size-full rounded-full bg-ground" />
    <i className="absolute inset-0" style={{ transform: `rotate(${percent * 3.6}deg)` }}>
      <i className="absolute -top-1 left-1/2 size-3 -translate-x-1/2 rounded-full border-2 border-ground bg-paper" />
    </i>
  </div>
)
