import { History, Lightbulb, RotateCcw, Undo2 } from 'lucide-react'
import { useCallback, useEffect, useState } from 'react'
import { isPhone } from '@/platform/device'
import { createEngine } from '@/services/games/engine'
import { formatGameClock } from '@/services/games/playTime'
import { useGameClock } from '@/services/games/useGameClock'
import { Button, IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useStored } from '@/ui/hooks/useStored'
import { useUndoOffer } from '@/ui/hooks/useUndoOffer'
import { Figure } from '@/ui/measures'
import { toast } from '@/ui/notices'
import { Panel } from '@/ui/Panel'
import ChessWorker from '@/workers/chessWorker?worker'
import { Chooser } from '../Chooser'
import { useTimeWarning } from '../useTimeWarning'
import { ChessBoard } from './ChessBoard'
import { ChessHistory } from './ChessHistory'
import { createChessController } from './controller'
import {
  CHESS_USER_MOVE_SECONDS,
  CHESS_USER_TOTAL_SECONDS,
  type ChessGame,
  canAskForHint,
  canUndo,
  isUserToMove,
} from './game'
import { askModelForChessMove } from './modelMoves'
import { describeChessMove } from './notation'
import { createChessOpponent } from './opponent'
import { type ChessEnd, isInCheck, turnOf } from './rules'
import { DIFFICULTY_NAMES } from './wording'

const DIFFICULTIES = (['easy', 'medium', 'hard'] as const).map((value) => ({
  value,
  label: `难度：${DIFFICULTY_NAMES[value].choice}`,
}))

/** One game in which the user plays white; shown below the tabs of `ChessArenaScreen`. */
export function ChessScreen() {
  const clock = useGameClock()
  const [controller] = useState(() =>
    createChessController({
      clock,
      opponent: createChessOpponent(
        createEngine(() => new ChessWorker(), clock),
        // On phones the user plays against their AI model, in other browsers always against the engine.
        isPhone() ? askModelForChessMove : undefined,
      ),
      onNoHint: () => toast('这次没有找到提示', { tone: 'info' }),
    }),
  )
  useEffect(() => controller.open(), [controller])
  const game = useStored(controller)
  const [showsHistory, setShowsHistory] = useState(false)
  useTimeWarning(game.userMoveLeft)

  const play = useCallback(
    (from: string, to: string) => {
      const message = controller.play(from, to)
      if (message) toast(message, { tone: 'info' })
    },
    [controller],
  )
  const [hintedAt, setHintedAt] = useState<number>()
  const askForHint = () => {
    setHintedAt(game.history.length)
    controller.askForHint()
  }
  const [undoneHistory, setUndoneHistory] = useState<ChessGame['history']>()
  const undo = () => {
    controller.undo()
    setUndoneHistory(controller.read().history)
  }
  const offerUndo = useUndoOffer()
  const restart = () => {
    const restorePrevious = controller.restart()
    if (!game.end && game.history.length > 0) offerUndo('新的一局开始了', restorePrevious)
  }
  return (
    <div className="flex flex-col gap-3 py-3">
      <div className="flex flex-wrap items-center gap-x-4">
        <dl className="flex flex-1 gap-5">
          <Clock name="Player" seconds={game.userMoveLeft} isRunning={!game.end && isUserToMove(game)} />
          <Clock name="AI Engine" seconds={game.aiMoveLeft} isRunning={!game.end && !isUserToMove(game)} />
        </dl>
        <div className="-mr-3 flex">
          <IconButton
            icon={Lightbulb}
            label="AI 提示"
            className={game.thinking === 'hint' ? 'animate-breathe' : ''}
            disabled={!canAskForHint(game)}
            onClick={askForHint}
          />
          <IconButton icon={History} label="对战记录" onClick={() => setShowsHistory(true)} />
          <IconButton icon={Undo2} label="悔棋" disabled={!canUndo(game)} onClick={undo} />
          <IconButton icon={RotateCcw} label="新的一局" onClick={restart} />
        </div>
      </div>
      <div className="flex flex-wrap items-center gap-x-4 gap-y-1">
        <Chooser label="难度" value={game.difficulty} options={DIFFICULTIES} onChange={controller.setDifficulty} />
        <span className="nums text-faint text-label">
          步时 {CHESS_USER_MOVE_SECONDS}s / 总时 {CHESS_USER_TOTAL_SECONDS}s
        </span>
      </div>
      <div className="-mx-1">
        <ChessBoard fen={game.fen} lastMove={game.lastMove} onMove={play} />
      </div>
      <p role="status" className="sr-only">
        {describeStatus(game)}
        {!game.thinking && (game.history === undoneHistory ? '，已悔棋' : describeLastMoves(game, hintedAt))}
      </p>
      {game.end && <Result end={game.end} onRestart={restart} />}
      <Facts
        size="title"
        facts={[
          { name: '难度', value: DIFFICULTY_NAMES[game.difficulty].fact },
          { name: '回合', value: Math.ceil(game.history.length / 2) },
          { name: '用时', value: <span className="nums">{formatGameClock(game.userTotalUsed)}</span> },
        ]}
      />
      {showsHistory && <ChessHistory onClose={() => setShowsHistory(false)} />}
    </div>
  )
}

const Clock = ({ name, seconds, isRunning }: { name: string; seconds: number; isRunning: boolean }) => (
  <div>
    <dt className={`whitespace-nowrap text-label ${isRunning ? 'text-(--accent)' : 'text-faint'}`}>{name}</dt>
    <Figure as="dd" size="heading" className={`nums ${isRunning ? '' : 'text-faint'}`}>
      {formatGameClock(seconds)}
    </Figure>
  </div>
)

const HEADINGS = { w: '你赢了！', b: 'AI 赢了', '': '平局' }
const REASONS = {
  user_move_timeout: '步时超时',
  user_total_timeout: '总时超时',
  ai_move_timeout: 'AI 步时超时',
  checkmate: '将死',
  draw: '',
}

/** For screen readers; others see the board, the clocks and the result. */
function describeStatus({ fen, end, thinking }: ChessGame): string {
  if (end) return [HEADINGS[end.winner], REASONS[end.reason]].filter(Boolean).join(' · ')
  if (thinking) return 'AI 思考中…'
  return `${turnOf(fen) === 'w' ? '白' : '黑'}方行棋${isInCheck(fen) ? ' · 将军' : ''}`
}

/** The opponent's reply. Before it the user's move, if its index is `hintedAt`: a hint has played it. */
function describeLastMoves({ history, lastMove, reply, end }: ChessGame, hintedAt?: number): string {
  if (end?.reason.endsWith('timeout')) return ''
  const userIndex = history.length - (reply ? 2 : 1)
  const userMove = lastMove && userIndex === hintedAt ? `，你走了${describeChessMove(lastMove)}` : ''
  return reply ? `${userMove}，AI 走了${describeChessMove(reply)}` : userMove
}

/** Part of the page, not a dialog, so that the last position stays visible and moves can be undone. */
const Result = ({ end: { winner, reason }, onRestart }: { end: ChessEnd; onRestart: () => void }) => (
  <Panel as="section" className="flex flex-wrap items-center justify-between gap-3">
    <div>
      <h2 className="page-title">{HEADINGS[winner]}</h2>
      {REASONS[reason] && <p className="text-small text-soft">{REASONS[reason]}</p>}
    </div>
    <Button kind="primary" onClick={onRestart}>
      再来一局
    </Button>
  </Panel>
)
