import { X } from 'lucide-react'
import { useState } from 'react'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { type Fact, Facts } from '@/ui/Facts'
import { Panel } from '@/ui/Panel'
import { ignoreSecondTap } from '@/ui/secondTap'
import { sum } from '@/utils/numbers'
import { type Board, GENERAL, mapPieces, type Piece, SOLDIER, sideOf } from './board'
import { XIANGQI_PIECE_VALUES } from './evaluation'
import type { XiangqiGame } from './game'
import { countCaptures, formatMatchDuration } from './matches'
import { XIANGQI_PIECE_NAMES } from './notation'
import { SIDES, type XiangqiColor, type XiangqiState } from './rules'
import { UNDO_LIMIT } from './savedGame'
import { COLOR_NAMES, describeEval, describeReason } from './wording'

/** The same for every user, whatever their results. */
const PLAYER_RATING = 1200
const ENGINE_RATINGS = { easy: 900, medium: 1300, hard: 1700 }

/** Higher scores only mean that a mate was found. */
const MATE_IN_SIGHT = 9999

type ResultPanelProps = {
  game: XiangqiGame
  /** Unlike `game.redEval`, also known on phones. */
  redEval: number
  onRestart: () => void
}

/** Part of the page, not a dialog, so that the last position stays visible and moves can be undone. */
export function ResultPanel({ game, redEval, onRestart }: ResultPanelProps) {
  const { position, difficulty, end, hasEngineFailed } = game
  const [showsAnalysis, setShowsAnalysis] = useState(false)
  const showAnalysis = () => {
    // The other button widens into this place, where a double tap would hit it.
    ignoreSecondTap()
    setShowsAnalysis(true)
  }
  const subtitle = [
    end?.userWon ? '你获胜' : 'AI 获胜',
    describeEval(redEval, Math.min(Math.abs(redEval), MATE_IN_SIGHT)),
    hasEngineFailed && '离线模式（不计入战力评估）',
  ]
  return (
    <Panel as="section" aria-labelledby="xiangqi-result">
      <div ref={bringIntoView} className="scroll-mb-4">
        <header className="flex items-start gap-3">
          <div className="flex-1">
            <h2 id="xiangqi-result" className="page-title">
              对局结算
            </h2>
            <p className="text-small text-soft">{subtitle.filter(Boolean).join(' · ')}</p>
            <p role="status" className="min-h-[1lh] text-faint text-label">
              {end?.isSaved && '已保存对局'}
            </p>
          </div>
          <IconButton icon={X} label="关闭结算" onClick={onRestart} className="at-edge -mt-2" />
        </header>
        <Buttons className="mt-3">
          <Button kind="primary" onClick={onRestart}>
            再来一局
          </Button>
          {!hasEngineFailed && !showsAnalysis && <Button onClick={showAnalysis}>查看分析</Button>}
        </Buttons>
      </div>
      {showsAnalysis && <Analysis game={game} />}
      <Facts
        columns={2}
        size="title"
        className="mt-4"
        facts={[
          { name: '玩家棋力', value: PLAYER_RATING },
          { name: 'AI 棋力', value: ENGINE_RATINGS[difficulty] },
          { name: '总对局时长', value: formatMatchDuration(end?.durationMs ?? 0) },
          { name: '悔棋次数', value: `${game.undosUsed}/${UNDO_LIMIT}` },
        ]}
      />
      <FactGroup
        title="思考用时"
        note="单位：秒"
        facts={[
          { name: '玩家', value: game.userTotalUsed },
          { name: 'AI', value: game.aiTotalUsed },
        ]}
      />
      <FactGroup
        title="关键统计"
        note={`步数 ${position.history.length}`}
        facts={[
          { name: '红方吃子', value: countCaptures(position, 'r') },
          { name: '黑方吃子', value: countCaptures(position, 'b') },
        ]}
      />
    </Panel>
  )
}

type FactGroupProps = { title: string; note: string; facts: readonly Fact[] }

const FactGroup = ({ title, note, facts }: FactGroupProps) => (
  <section className="mt-5 border-line border-t pt-3">
    <h3 className="flex flex-wrap items-baseline justify-between gap-x-3 text-small text-soft">
      {title}
      <small className="text-faint text-label">{note}</small>
    </h3>
    <Facts columns={2} size="title" className="mt-3" facts={facts} />
  </section>
)

// --- the analysis -------------------------------------------------------------------------------------------------

/** The engine's piece values in whole soldiers, which are easy to compare. The generals don't count. */
const XIANGQI_ANALYSIS_VALUES = mapPieces((kind) =>
  kind === GENERAL ? 0 : Math.round(XIANGQI_PIECE_VALUES[kind]! / XIANGQI_PIECE_VALUES[SOLDIER]!),
)
const getAnalysisValue = (piece: Piece) => XIANGQI_ANALYSIS_VALUES[piece] ?? 0
const sumMaterial = (board: Board, color: XiangqiColor) =>
  sum(Array.from(board, (piece) => (sideOf(piece) === SIDES[color] ? getAnalysisValue(piece) : 0)))

const describeEnd = ({ position, timeWinner }: XiangqiGame) => {
  if (timeWinner) return '超时判负'
  return position.result ? describeReason(position.result) : '结束'
}

const Analysis = ({ game }: { game: XiangqiGame }) => (
  <section ref={bringIntoView} className="ai mt-5 scroll-mb-4 text-small">
    <h3 className="text-soft">AI 复盘</h3>
    <p>
      红材 {sumMaterial(game.position.board, 'r')} · 黑材 {sumMaterial(game.position.board, 'b')}
    </p>
    <p>{describeKeyCapture(game.position)}</p>
    <p>结算原因：{describeEnd(game)}。</p>
  </section>
)

/** The first capture of the most valuable piece. */
function describeKeyCapture({ history }: XiangqiState): string {
  const captures = history.filter(({ captured }) => captured)
  if (captures.length === 0) return '本局无吃子。'
  const key = captures.reduce((best, move) =>
    getAnalysisValue(move.captured) > getAnalysisValue(best.captured) ? move : best,
  )
  const mover = sideOf(key.moved) === SIDES.r ? COLOR_NAMES.r : COLOR_NAMES.b
  return `关键吃子：第 ${history.indexOf(key) + 1} 步，${mover}方吃 ${XIANGQI_PIECE_NAMES[key.captured]}。`
}
