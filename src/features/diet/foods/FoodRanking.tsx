import { ChevronDown, ChevronUp } from 'lucide-react'
import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import type { FoodRanking as Board } from '@/services/prompts/foodTools'
import { Button } from '@/ui/buttons'
import { ChoiceGroup } from '@/ui/fields'
import { Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Rows } from '@/ui/rows'
import { EmptyState, WaitingState } from '@/ui/states'
import { getColour, type Tint } from '@/ui/tint'
import { AnswerTags } from '../AnswerTags'
import { CHOICE_ROW } from '../choiceRow'
import { COLLAPSED_NUTRIENT_COUNT, RANKING_MODES } from './rankingChoices'
import { useFoodRanking } from './useFoodRanking'

const MODES = RANKING_MODES.map(({ id, label }) => ({ value: id, label }))
const MEDALS: readonly Tint[] = ['gold', 'metal', 'ochre']

/** The five best foods for a goal or an illness, or the richest in a nutrient. */
export function FoodRanking({ bodyType }: { bodyType: string }) {
  const { mode, name, board, status, failure, choose } = useFoodRanking(bodyType)
  const [showsAll, setShowsAll] = useState(false)
  const isNutrient = mode.id === 'nutrition'
  const shown = isNutrient && !showsAll ? mode.choices.slice(0, COLLAPSED_NUTRIENT_COUNT) : mode.choices
  return (
    <>
      <ChoiceGroup
        label="排行方式"
        value={mode.id}
        options={MODES}
        onChange={(id) => {
          const next = RANKING_MODES.find((each) => each.id === id)!
          choose(next, next.choices[0]!)
        }}
        className="mt-5 grid-cols-3 *:px-1 large-text:grid-cols-1"
      />
      <ChoiceGroup
        // The row scrolls sideways: that of another mode starts at its left end again.
        key={mode.id}
        label={mode.label}
        value={name}
        options={shown.map((value) => ({ value, label: value }))}
        onChange={(value) => choose(mode, value)}
        className={`mt-4 ${isNutrient ? 'grid-cols-4 *:px-1 large-text:grid-cols-2' : CHOICE_ROW}`}
      />
      {isNutrient && (
        <Button
          kind="link"
          icon={showsAll ? ChevronUp : ChevronDown}
          className="mt-1 w-full"
          onClick={() => setShowsAll(!showsAll)}
        >
          {showsAll ? '收起所有 ' : '展开更多 '}
        </Button>
      )}
      <Result
        title={`${name}${isNutrient ? '' : '推荐'}排行榜`}
        board={board}
        status={status}
        failure={failure}
        onRetry={() => choose(mode, name)}
      />
    </>
  )
}

type ResultProps = Pick<ReturnType<typeof useFoodRanking>, 'board' | 'status' | 'failure'> & {
  title: string
  onRetry: () => void
}

function Result({ title, board, status, failure, onRetry }: ResultProps) {
  if (status === 'waiting') return <WaitingState text="AI 正在计算最佳排行..." />
  if (board) return <Ranking title={title} board={board} />
  const hasFailed = status === 'failed'
  return (
    <>
      {hasFailed && <AiFailure failure={failure} fallback="AI 没有给出可用的排行，可以再试一次。" className="mt-5" />}
      <EmptyState emblem="榜" heading="暂无排行数据" text="点一个选项，这里会列出排在前面的五种食物。">
        {hasFailed && (
          <Button small onClick={onRetry}>
            重试
          </Button>
        )}
      </EmptyState>
    </>
  )
}

const Ranking = ({ title, board }: { title: string; board: Board }) => (
  <div className="wrap-anywhere">
    <section className="mt-8">
      <SectionHead title={title}>
        <p className="text-right text-faint text-micro large-text:text-left">
          基于 AI 计算
          <br />
          实时生成数据
        </p>
      </SectionHead>
      <Rows as="ol">
        {board.items.map(({ name, score, reason, keyNutrition }, index) => (
          <li key={index} className="flex gap-4 py-4">
            <Figure
              size="figure"
              className="min-w-6 text-center"
              style={{ color: getColour(MEDALS[index] ?? 'faint') }}
            >
              {index + 1}
            </Figure>
            <div className="min-w-0 flex-1">
              <div className="flex flex-wrap items-baseline justify-between gap-x-3">
                <h3 className="font-semibold text-heading">{name}</h3>
                {score && (
                  <span className="nums text-faint text-label">
                    <span className="text-body text-paper">{score}</span> pt
                  </span>
                )}
              </div>
              <p className="text-small text-soft">{reason}</p>
              <AnswerTags tags={keyNutrition} />
            </div>
          </li>
        ))}
      </Rows>
    </section>
    {board.advice && (
      <Panel as="section" className="mt-6">
        <h3 className="text-faint text-label">综合膳食建议</h3>
        <p className="mt-1">「{board.advice}」</p>
      </Panel>
    )}
  </div>
)
