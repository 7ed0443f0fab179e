import { ChevronDown, CircleAlert } from 'lucide-react'
import type { ChakraId, UserProfile } from '@/services/profile/userProfile'
import { type Chakra, computeChakraOverallScore, resolveChakraScores } from '@/services/wellness/chakras'
import { Button } from '@/ui/buttons'
import { Figure, Ring } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { ChakraDot } from './ChakraDot'
import { CHAKRAS_FROM_ABOVE } from './chakraOverview'
import { getChakraFlowLabel, isBlocked } from './resonance'
import { SampleScoresNotice } from './SampleScoresNotice'

type ChakraGalaxyViewProps = {
  profile: UserProfile
  onBack: () => void
  onOpenCalibration: () => void
  onSelectChakra: (id: ChakraId) => void
}

/**
 * The overview of the chakras, which the application calls their galaxy (星系): a column over the outline of a body, with
 * the crown at the top.
 */
export function ChakraGalaxyView({ profile, onBack, onOpenCalibration, onSelectChakra }: ChakraGalaxyViewProps) {
  const scores = resolveChakraScores(profile)
  const overall = computeChakraOverallScore(scores)
  return (
    <PageFrame title="脉轮能量" onBack={onBack} fill>
      <SampleScoresNotice profile={profile} />
      <div className="mt-6 grid justify-items-center">
        <Ring percent={overall} tint="accent-healing" size={96}>
          <Figure size="figure">
            {overall}
            <span className="font-sans text-faint text-label">%</span>
          </Figure>
        </Ring>
        <p className="mt-3 text-label text-soft">能量指数</p>
        <p className="text-faint text-micro">Calibration</p>
      </div>
      <div className="relative mt-8">
        <BodyOutline />
        <ol className="relative pb-8">
          {CHAKRAS_FROM_ABOVE.map((chakra, index) => (
            <li key={chakra.id} className={index === 0 ? 'grid min-h-40 place-content-center large-text:min-h-0' : ''}>
              {index > 0 && <ChevronDown size={14} className="mx-auto my-1 text-faint" />}
              <ChakraButton chakra={chakra} score={scores[chakra.id]} onClick={() => onSelectChakra(chakra.id)} />
            </li>
          ))}
        </ol>
      </div>
      <Panel as="section" className="mt-section">
        <h2 className="font-display font-semibold text-heading">调频建议</h2>
        <p className="mt-1 text-small text-soft">检测到能量中心存在频率偏差，建议进行校准以恢复心流。</p>
        <Button kind="primary" className="mt-4 w-full" onClick={onOpenCalibration}>
          开始校准
        </Button>
      </Panel>
      <p className="mt-4 text-center text-faint text-label">点击脉轮查看详情 · 随呼吸冥想</p>
    </PageFrame>
  )
}

type ChakraButtonProps = { chakra: Chakra; score: number; onClick: () => void }

const ChakraButton = ({ chakra, score, onClick }: ChakraButtonProps) => (
  <button
    type="button"
    className="mx-auto grid min-h-touch justify-items-center px-4 py-1 text-center large-text:px-0 transition-transform duration-press active:scale-98"
    onClick={onClick}
  >
    <ChakraDot chakra={chakra} className={`size-5 ${isBlocked(score) ? 'animate-breathe' : ''}`} />
    <span className="mt-2 font-display text-heading *:whitespace-nowrap">
      <span>
        <ChakraSymbol chakra={chakra} /> {chakra.name} ·{' '}
      </span>
      <span>
        {chakra.meaning} <ChakraSymbol chakra={chakra} />
      </span>
    </span>
    <span className="nums text-faint text-label">频率: {chakra.frequency}</span>
    {isBlocked(score) && (
      <span className="mt-1 flex items-center gap-1 text-label text-ochre">
        <CircleAlert size={14} /> 失衡提示: {getChakraFlowLabel(score)}
      </span>
    )}
  </button>
)

const ChakraSymbol = ({ chakra }: { chakra: Chakra }) => (
  <span className="font-sans text-small" style={{ color: chakra.color }}>
    {chakra.symbol.text}
  </span>
)

/** A circle around the crown as the head, and an oval around the rest. Hidden with large text, which would cross it. */
const BodyOutline = () => (
  <div
    aria-hidden
    className="absolute inset-0 grid animate-breathe grid-rows-[auto_1fr] justify-items-center large-text:hidden"
  >
    <i className="size-40 rounded-full border border-line" />
    <i className="w-64 rounded-[8rem] border border-line" />
  </div>
)
