import { RotateCcw, Settings2, Trophy, Undo2 } from 'lucide-react'
import { useEffect, useState } from 'react'
import { createEngine } from '@/services/games/engine'
import type { GameClock } from '@/services/games/gameClock'
import { formatGameClock } from '@/services/games/playTime'
import { useGameClock, useGameTime } from '@/services/games/useGameClock'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { useUndoOffer } from '@/ui/hooks/useUndoOffer'
import { Figure } from '@/ui/measures'
import { announce } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { WaitingLine } from '@/ui/states'
import GomokuWorker from '@/workers/gomokuWorker?worker'
import {
  canUndoGomoku,
  createGomokuController,
  type GomokuEnd,
  type GomokuPlay,
  type GomokuReply,
  type GomokuRequest,
  getGomokuTime,
} from './controller'
import { GomokuAchievementsDialog } from './GomokuAchievementsDialog'
import { GomokuBoard } from './GomokuBoard'
import { GomokuEndDialog } from './GomokuEndDialog'
import { GomokuSettingsDialog } from './GomokuSettingsDialog'
import { findGomokuDifficulty, getGomokuLevel, gomokuStats } from './stats'

export function GomokuScreen({ onBack }: { onBack: () => void }) {
  const clock = useGameClock()
  const [controller] = useState(() =>
    createGomokuController({
      clock,
      engine: createEngine<GomokuRequest, GomokuReply>(() => new GomokuWorker(), clock),
    }),
  )
  useEffect(() => controller.open(), [controller])
  const play = useStored(controller)
  const stats = useStored(gomokuStats)
  const [dialog, setDialog] = useState<'settings' | 'achievements'>()
  const [seenEnd, setSeenEnd] = useState<GomokuEnd>()
  const closeDialog = () => setDialog(undefined)
  const lastMove = play.moveHistory.at(-1)
  const [undoneHistory, setUndoneHistory] = useState<GomokuPlay['moveHistory']>()
  const undo = () => {
    controller.undo()
    setUndoneHistory(controller.read().moveHistory)
  }
  const offerUndo = useUndoOffer()
  const restart = () => {
    const restorePrevious = controller.startNewGame()
    if (!play.gameOver && play.moveCount > 0) offerUndo('新的一局开始了', restorePrevious)
    else announce('新的一局开始了')
  }
  return (
    <PageFrame
      fill
      title="五子棋"
      subtitle={`${findGomokuDifficulty(play.difficulty).name} · ${getGomokuLevel(stats.totalScore)}`}
      onBack={onBack}
      actions={
        <>
          <IconButton icon={Trophy} label="成就系统" onClick={() => setDialog('achievements')} />
          <IconButton icon={Settings2} label="游戏设置" onClick={() => setDialog('settings')} />
        </>
      }
    >
      <div className="-mx-[4px] grid min-h-full grid-cols-1 grid-rows-[1.15fr_auto_1fr] gap-y-5 pt-5">
        <div className="flex flex-col justify-center">
          <StatusBar play={play} clock={clock} />
          <div className="mt-3 flex min-h-6 justify-center">
            {play.aiThinking && <WaitingLine text="AI正在思考..." />}
          </div>
        </div>
        <GomokuBoard {...play} lastMove={lastMove} onMove={(row, col) => controller.play({ row, col })} />
        <p role="status" className="sr-only">
          {play.moveHistory === undoneHistory ? '已悔棋，轮到你' : describeReply(play)}
        </p>
        <h2 className="sr-only">操作</h2>
        <Buttons className="self-center">
          <Button icon={RotateCcw} onClick={restart}>
            重新开始
          </Button>
          <Button icon={Undo2} onClick={undo} disabled={!canUndoGomoku(play)}>
            悔棋
          </Button>
        </Buttons>
      </div>
      {dialog === 'settings' && (
        <GomokuSettingsDialog
          difficulty={play.difficulty}
          playerColor={play.playerColor}
          onDifficultyChange={controller.setDifficulty}
          onPlayerColorChange={controller.setPlayerColor}
          onClose={closeDialog}
        />
      )}
      {dialog === 'achievements' && <GomokuAchievementsDialog stats={stats} onClose={closeDialog} />}
      {play.end && play.end !== seenEnd && (
        <GomokuEndDialog
          end={play.end}
          gameTime={getGomokuTime(play, 0)}
          moveCount={play.moveCount}
          onNewGame={restart}
          onClose={() => setSeenEnd(play.end)}
        />
      )}
    </PageFrame>
  )
}

function describeReply({ moveHistory, playerColor }: GomokuPlay): string {
  const move = moveHistory.at(-1)
  return move && move.player !== playerColor ? `AI落子：${move.row + 1}行${move.col + 1}列` : ''
}

const STONE_LOOKS = { black: 'border border-soft bg-stone-black', white: 'bg-stone-white' }

function StatusBar({ play, clock }: { play: GomokuPlay; clock: GameClock }) {
  const seconds = useGameTime(clock, (now) => getGomokuTime(play, now))
  return (
    <dl className="grid grid-flow-col grid-cols-3 grid-rows-[auto_auto] items-baseline gap-y-2 text-center">
      <dt className="text-faint text-label">步数</dt>
      <Figure as="dd" size="figure">
        {play.moveCount}
      </Figure>
      <dt className="text-faint text-label">当前玩家</dt>
      <dd className="flex items-center justify-center gap-[10px] font-display font-semibold text-display">
        <i className={`size-[20px] flex-none rounded-full ${STONE_LOOKS[play.currentPlayer]}`} />
        {play.currentPlayer === play.playerColor ? '你' : 'AI'}
      </dd>
      <dt className="text-faint text-label">时间</dt>
      <Figure as="dd" size="figure" className="nums">
        {formatGameClock(seconds)}
      </Figure>
    </dl>
  )
}
