import { ENNEAGRAM_NUMBERS, type EnneagramNumber } from '@/services/profile/testResults'
import { Button } from '@/ui/buttons'
import { ScoreBars } from '@/ui/charts/ScoreBars'
import { Chips } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { getDimmedBackground, ResultHead } from '../ResultHead'
import { SampleResultNotice } from '../SampleResultNotice'
import { rankByScore, readScores } from '../scores'
import type { EnneagramScores } from './enneagramQuestions'
import { ENNEAGRAM_TYPES } from './enneagramTypes'

type EnneagramResultScreenProps = {
  scores: Readonly<Record<string, number>> | undefined
  onBack: () => void
  onRetest: () => void
}

const SAMPLE_SCORES: EnneagramScores = { 1: 5, 2: 3, 3: 2, 4: 1, 5: 0, 6: 0, 7: 0, 8: 0, 9: 0 }
/** The second type is mentioned if its score is at most this much lower. */
const CLOSE_MARGIN = 2

export function EnneagramResultScreen({ scores, onBack, onRetest }: EnneagramResultScreenProps) {
  const ownScores = readScores(ENNEAGRAM_NUMBERS, scores)
  const shownScores = ownScores ?? SAMPLE_SCORES
  const ranking = rankByScore(ENNEAGRAM_NUMBERS, shownScores)
  const [dominant, second] = ranking as [EnneagramNumber, EnneagramNumber]
  const type = ENNEAGRAM_TYPES[dominant]
  const highest = shownScores[dominant]
  return (
    <PageFrame title="九型人格分析" onBack={onBack} fill>
      {!ownScores && <SampleResultNotice />}
      <ResultHead
        icon={type.icon}
        background={getDimmedBackground(type.color)}
        caption="你的主导类型"
        title={type.title}
      />
      <p className="verse mt-5">{type.motto}</p>
      <p className="mt-3">{type.description}</p>

      <section className="mt-section">
        <SectionHead title="全维分布图" />
        <ScoreBars
          className="gap-4"
          scores={ranking.map((number) => ({
            // Without the English name in parentheses.
            name: ENNEAGRAM_TYPES[number].name.split(' (')[0]!,
            sign: number,
            value: shownScores[number],
            percent: highest > 0 ? (shownScores[number] / highest) * 100 : 0,
            color: number === dominant ? type.color : undefined,
            leads: number === dominant,
          }))}
        />
        {highest - shownScores[second] <= CLOSE_MARGIN && (
          <p className="mt-5 text-small text-soft">
            提示：你的第二高分 {ENNEAGRAM_TYPES[second].title}{' '}
            与主导类型分数非常接近，这可能意味着你具有明显的侧翼特征，或者处于两种状态的过渡期。
          </p>
        )}
      </section>
      <section className="mt-section">
        <SectionHead title="特质解析" />
        <Traits title="✨ 核心优势" traits={type.strengths} />
        <Traits title="⚠️ 潜在盲点" traits={type.weaknesses} />
      </section>
      <section className="mt-section">
        <SectionHead title="🌱 成长建议" />
        <p>{type.growth}</p>
      </section>
      <Button className="mt-section w-full" onClick={onRetest}>
        重新测试
      </Button>
    </PageFrame>
  )
}

const Traits = ({ title, traits }: { title: string; traits: readonly string[] }) => (
  <>
    <h3 className="mt-5 text-small text-soft">{title}</h3>
    <Chips words={traits} tint="paper" className="mt-3" />
  </>
)
