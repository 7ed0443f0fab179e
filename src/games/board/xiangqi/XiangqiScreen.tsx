import { History, Lightbulb, RotateCcw } from 'lucide-react'
import { memo, useCallback, useEffect, useMemo, useState } from 'react'
import { isPhone } from '@/platform/device'
import { useGameClock } from '@/services/games/useGameClock'
import { Button, IconButton } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { useUndoOffer } from '@/ui/hooks/useUndoOffer'
import { Bar } from '@/ui/measures'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import type { EngineTopMove } from '@/workers/xiangqiWorker'
import { Chooser } from '../Chooser'
import { useTimeWarning } from '../useTimeWarning'
import { findGeneral, isInCheck } from './board'
import { createXiangqiController } from './controller'
import { evaluateXiangqiBoard } from './evaluation'
import { FloatingText } from './FloatingText'
import { canAskForHint, canUndo, getWinner, type XiangqiGame } from './game'
import { formatXiangqiSquare } from './notation'
import { createXiangqiOpponent } from './opponent'
import { ResultPanel } from './ResultPanel'
import { getLegalMoves, SIDES, type XiangqiMoveEntry, type XiangqiState } from './rules'
import { UNDO_LIMIT } from './savedGame'
import { describeEval, describeLastMoves, describeMove, describeStatus } from './wording'
import { XiangqiBoard } from './XiangqiBoard'
import { XiangqiHistory } from './XiangqiHistory'

/** Weight of the attack in the evaluation that phones show. */
const ACTIVITY_SCALES = { easy: 0.7, medium: 1.2, hard: 1.8 }
const CHECK_NOTICE_MS = 1200

/** The evaluation at which the bar is full for red, or empty for black. */
const FULL_BAR_EVAL = 1000
/** The lead beside the bar is the evaluation on a smaller scale. */
const EVAL_PER_LEAD_POINT = 80
const MAX_LEAD = 99

const DIFFICULTIES = [
  { value: 'easy', label: '难度：入门' },
  { value: 'medium', label: '难度：进阶' },
  { value: 'hard', label: '难度：大师' },
] as const
const COLORS = [
  { value: 'r', label: '我方：执红' },
  { value: 'b', label: '我方：执黑' },
] as const

/** One game against the engine; shown below the tabs of `ChessArenaScreen`. */
export function XiangqiScreen() {
  const clock = useGameClock()
  const [controller] = useState(() =>
    createXiangqiController({
      clock,
      opponent: createXiangqiOpponent(clock),
      onNoHint: () => toast('这次没有找到提示', { tone: 'info' }),
    }),
  )
  useEffect(() => controller.open(), [controller])
  const game = useStored(controller)
  const { position, difficulty, userColor, undosUsed } = game
  const [selection, setSelection] = useState<{ position: XiangqiState; index?: number }>()
  const [showsHistory, setShowsHistory] = useState(false)
  useTimeWarning(game.userMoveLeft)

  // Any change of the position clears the selection.
  const selected = selection?.position === position ? selection.index : undefined
  const select = useCallback((index?: number) => setSelection({ position, index }), [position])

  const legalMoves = useMemo(() => getLegalMoves(position), [position])
  const lastMove = position.history.at(-1)
  const [hintedAt, setHintedAt] = useState<number>()
  const askForHint = () => {
    setHintedAt(position.history.length)
    controller.askForHint()
  }
  const [undonePosition, setUndonePosition] = useState<XiangqiState>()
  const undo = () => {
    controller.undo()
    setUndonePosition(controller.read().position)
  }
  const isOver = getWinner(game) !== undefined
  const isChecked = !isOver && isInCheck(position.board, SIDES[position.turn])
  const redEval = useRedEval(game)

  const offerUndo = useUndoOffer()
  const restart = () => {
    const restorePrevious = controller.restart()
    if (!isOver && position.history.length > 0) offerUndo('新的一局开始了', restorePrevious)
  }
  return (
    <div className="flex flex-col gap-3 py-3">
      <header className="flex items-center">
        <div className="min-w-0 flex-1">
          <h2 className="font-display font-semibold text-heading">AI 战局</h2>
          <p className="text-label text-soft" role="status">
            {describeStatus(game)}
            {!game.thinking && !game.timeWinner && (
              <span className="sr-only">
                {position === undonePosition ? '，已悔棋' : describeLastMoves(game, hintedAt)}
              </span>
            )}
          </p>
        </div>
        <IconButton
          icon={Lightbulb}
          label="AI 提示"
          title="提示"
          disabled={!canAskForHint(game)}
          onClick={askForHint}
        />
        <IconButton icon={History} label="战绩记录" title="战绩记录" onClick={() => setShowsHistory(true)} />
        <IconButton icon={RotateCcw} label="重开" title="重开" onClick={restart} className="at-edge" />
      </header>
      <div className="flex flex-wrap gap-2 *:flex-auto">
        <Chooser label="难度" value={difficulty} options={DIFFICULTIES} onChange={controller.setDifficulty} />
        <Chooser label="我方" value={userColor} options={COLORS} onChange={controller.setUserColor} />
        <Button small disabled={!canUndo(game)} onClick={undo}>
          {`悔棋 ${undosUsed}/${UNDO_LIMIT}`}
        </Button>
      </div>
      <div className="nums flex flex-wrap items-center gap-x-4 text-small text-soft">
        <span>
          我方 {game.userMoveLeft}s · AI {game.aiMoveLeft}s
        </span>
        <span className="flex flex-1 items-center gap-2 whitespace-nowrap">
          棋力评估
          <Bar percent={50 + (redEval / FULL_BAR_EVAL) * 50} tint="paper" className="min-w-8 flex-1" />
          {describeEval(redEval, Math.min(MAX_LEAD, Math.abs(redEval) / EVAL_PER_LEAD_POINT))}
        </span>
      </div>
      <div className="relative -mx-1">
        <XiangqiBoard
          board={position.board}
          turn={position.turn}
          selected={selected}
          legalMoves={legalMoves}
          lastMove={lastMove}
          dangerIndex={isChecked ? findGeneral(position.board, SIDES[position.turn]) : undefined}
          captureEffects={game.captureEffects}
          onSelect={select}
          onMove={controller.play}
        />
        {isChecked && (
          <FloatingText
            key={position.history.length}
            ms={CHECK_NOTICE_MS}
            className="absolute inset-0 m-auto size-max px-5 py-3 text-display"
          >
            将军
          </FloatingText>
        )}
      </div>
      {isOver && <ResultPanel game={game} redEval={redEval} onRestart={restart} />}
      <MoveList history={position.history} />
      {game.topMoves.length > 0 && <TopMoves moves={game.topMoves} />}
      {showsHistory && <XiangqiHistory onClose={() => setShowsHistory(false)} />}
    </div>
  )
}

/** On phones the opponent returns no evaluation, so the position is evaluated here. */
function useRedEval({ position, difficulty, redEval }: XiangqiGame): number {
  const localEval = useMemo(
    () => (isPhone() ? evaluateXiangqiBoard(position.board, ACTIVITY_SCALES[difficulty]) : undefined),
    [position, difficulty],
  )
  return localEval ?? redEval
}

/** Lists even the smallest lead, unless it rounds to 0. */
const TopMoves = ({ moves }: { moves: readonly EngineTopMove[] }) => (
  <section className="mt-3">
    <SectionHead title="推荐走法" subtitle="仅供参考" />
    <Rows as="ol">
      {moves.map(({ move: { from, to }, redEval }, index) => (
        <Row as="li" key={`${from}-${to}`} className="nums justify-between text-small">
          <span>{`${index + 1}. ${formatXiangqiSquare(from)} → ${formatXiangqiSquare(to)}`}</span>
          <span className="text-soft">{describeEval(redEval, Math.abs(redEval), 0.5)}</span>
        </Row>
      ))}
    </Rows>
  </section>
)

/** Memoised, as the screen re-renders every second. */
const MoveList = memo(({ history }: { history: readonly XiangqiMoveEntry[] }) => (
  <section className="mt-3">
    <SectionHead title="走棋记录">
      <span className="text-faint text-label">步数：{history.length}</span>
    </SectionHead>
    {history.length === 0 && <p className="text-faint text-small">暂无记录</p>}
    <Rows as="ol">
      {history
        .map((entry, index) => (
          <Row as="li" key={index} className="nums min-h-11 justify-between text-small">
            <span>{describeMove(entry, index + 1)}</span>
            <time className="text-faint text-label">{entry.ts ? formatTime(entry.ts) : '--:--:--'}</time>
          </Row>
        ))
        .reverse()}
    </Rows>
  </section>
))

const formatTime = (ts: number) => new Date(ts).toLocaleTimeString('zh-CN', { hourCycle: 'h23' })
