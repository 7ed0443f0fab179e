import type { BigFiveResult } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { ScoreBars } from '@/ui/charts/ScoreBars'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { getDimmedBackground, ResultHead } from '../ResultHead'
import { SampleResultNotice } from '../SampleResultNotice'
import { rankByScore } from '../scores'
import {
  BIG_FIVE_DIMENSIONS,
  BIG_FIVE_TRAIT_ORDER,
  type BigFiveTrait,
  getBigFiveLevel,
  getTraitColour,
  isInUpperHalf,
} from './bigFiveDimensions'

type BigFiveResultScreenProps = {
  result: BigFiveResult | undefined
  onBack: () => void
  onRetest: () => void
}

const SAMPLE_SCORES: BigFiveResult['scores'] = { O: 50, C: 50, E: 50, A: 50, N: 50 }

const describe = (trait: BigFiveTrait, score: number) =>
  BIG_FIVE_DIMENSIONS[trait][isInUpperHalf(score) ? 'high' : 'low']

export function BigFiveResultScreen({ result, onBack, onRetest }: BigFiveResultScreenProps) {
  const scores = result?.scores ?? SAMPLE_SCORES
  const [dominant] = rankByScore(BIG_FIVE_TRAIT_ORDER, scores) as [BigFiveTrait]
  const { nameZh, nameEn } = BIG_FIVE_DIMENSIONS[dominant]
  const score = scores[dominant]
  // Invalid for the sample result, which has no date.
  const updatedAt = new Date(result?.lastUpdated ?? Number.NaN)
  return (
    <PageFrame title="大五人格画像" onBack={onBack} fill>
      {!result && <SampleResultNotice />}
      <ResultHead
        icon="🌊"
        background={getDimmedBackground(getTraitColour(dominant))}
        caption="你的主导倾向"
        title={nameZh}
        note={`(${nameEn})`}
      />
      <p className="mt-5 font-display text-heading">
        {score}/100 · {getBigFiveLevel(score)}
      </p>
      <p className="mt-2">{describe(dominant, score)}</p>
      {!Number.isNaN(updatedAt.getTime()) && (
        <p className="nums mt-3 text-faint text-label">更新：{updatedAt.toLocaleDateString()}</p>
      )}

      <section className="mt-section">
        <SectionHead title="OCEAN 五维分布" />
        <ScoreBars
          className="gap-7"
          scores={BIG_FIVE_TRAIT_ORDER.map((trait) => ({
            name: BIG_FIVE_DIMENSIONS[trait].nameZh,
            note: `(${BIG_FIVE_DIMENSIONS[trait].nameEn})`,
            sign: trait,
            value: scores[trait],
            percent: scores[trait],
            color: getTraitColour(trait),
            leads: trait === dominant,
            children: <Meaning trait={trait} score={scores[trait]} />,
          }))}
        />
      </section>
      <Button className="mt-section w-full" onClick={onRetest}>
        重新测试
      </Button>
    </PageFrame>
  )
}

const Meaning = ({ trait, score }: { trait: BigFiveTrait; score: number }) => (
  <>
    <p className="mt-2 flex justify-between text-label">
      <span className="text-soft">{getBigFiveLevel(score)}</span>
      <span className="text-faint">{isInUpperHalf(score) ? 'High' : 'Low'}</span>
    </p>
    <p className="mt-1 text-small text-soft">{describe(trait, score)}</p>
  </>
)
