/*
 * Shows the result of the temperament test: the dominant temperament, a close second one, bars for
 * the scores, typical features and advice. Scores from the profile are checked first, and replaced
 * by a sample as a whole if any is missing. Everything below is then derived from the ranking of
 * the scores shown, so own and sample results take the same path and differ only in the notice.
 */
import { TEMPERAMENTS, type Temperament } from '@/services/profile/testResults'
import { Button } from '@/ui/buttons'
import { ScoreBars } from '@/ui/charts/ScoreBars'
import { Chip } from '@/ui/measures'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { clamp } from '@/utils/numbers'
import { getDimmedBackground, ResultHead } from '../ResultHead'
import { SampleResultNotice } from '../SampleResultNotice'
import { rankByScore, readScores } from '../scores'
import type { TemperamentScores } from './temperamentQuestions'
import { TEMPERAMENT_TYPES } from './temperamentTypes'

/**
 * `scores` has loose keys because it comes from the profile, and is `undefined` if there is none.
 */
type TemperamentResultScreenProps = {
  scores: Readonly<Record<string, number>> | undefined
  onBack: () => void
  onRetest: () => void
}

/**
 * The first two are only 2 points apart, so the sample also shows a second temperament.
 */
const SAMPLE_SCORES: TemperamentScores = { 胆汁质: 10, 多血质: 8, 粘液质: 5, 抑郁质: 2 }
/** The second temperament is also shown if its score is less than this much lower. */
const CLOSE_MARGIN = 3

/** Scores range from -10 to 10. */
const getPercent = (score: number) => clamp(((score + 10) / 20) * 100, 0, 100)

export function TemperamentResultScreen({ scores, onBack, onRetest }: TemperamentResultScreenProps) {
  const ownScores = readScores(TEMPERAMENTS, scores)
  // Own and sample scores are never mixed: a single missing name leads to the full sample.
  const shownScores = ownScores ?? SAMPLE_SCORES
  // With equal scores, the temperament that comes first in `TEMPERAMENTS` leads.
  const ranking = rankByScore(TEMPERAMENTS, shownScores)
  // The cast tells the compiler that there are at least two entries, which holds because the
  // ranking contains each temperament.
  const [dominant, second] = ranking as [Temperament, Temperament]
  const { nameEn, description, features, color, icon, advice } = TEMPERAMENT_TYPES[dominant]
  // The difference can't be negative, as the ranking is sorted. With 5 and 3 the second one is
  // shown, with 5 and 2 it is not.
  const secondary = shownScores[dominant] - shownScores[second] < CLOSE_MARGIN ? second : undefined
  return (
    <PageFrame title="测评结果" onBack={onBack} fill>
      {!ownScores && <SampleResultNotice />}
      <ResultHead
        icon={icon}
        background={getDimmedBackground(color)}
        caption="你的主导气质"
        title={dominant}
        note={`(${nameEn})`}
      />
      {secondary && (
        <p className="mt-5">
          <Chip>兼具 {secondary} 特质</Chip>
        </p>
      )}
      <p className="verse mt-5">{description}</p>

      <section className="mt-section">
        <SectionHead title="得分分布" />
        <ScoreBars
          scores={ranking.map((type) => ({
            name: type,
            value: `${shownScores[type]}分`,
            percent: getPercent(shownScores[type]),
            color: TEMPERAMENT_TYPES[type].color,
          }))}
        />
      </section>
      <section className="mt-section">
        <SectionHead title="典型特征" />
        <p className="flex flex-wrap gap-2">
          {features.map((feature) => (
            <Chip key={feature} tint="paper">
              {feature}
            </Chip>
          ))}
          {secondary &&
            TEMPERAMENT_TYPES[secondary].features.slice(0, 3).map((feature) => (
              <Chip key={feature} tint="faint">
                {feature}
              </Chip>
            ))}
        </p>
      </section>
      <section className="mt-section">
        <SectionHead title="建议" />
        <p>了解自己的气质类型有助于扬长避短。{advice}</p>
      </section>
      <Button className="mt-section w-full" onClick={onRetest}>
        重新测试
      </Button>
    </PageFrame>
  )
}
