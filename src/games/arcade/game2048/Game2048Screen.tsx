import { CircleHelp, RotateCcw } from 'lucide-react'
import { useEffect, useRef, useState } from 'react'
import { BoardPanel } from '@/blocks/games/BoardPanel'
import { DifficultyBar } from '@/blocks/games/DifficultyBar'
import { ScoreBox } from '@/blocks/games/ScoreBox'
import { useGameClock } from '@/services/games/useGameClock'
import { useGameKeys } from '@/services/games/useGameKeys'
import { Button, IconButton } from '@/ui/buttons'
import { useBack } from '@/ui/hooks/backStack'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { useStored } from '@/ui/hooks/useStored'
import { useUndoOffer } from '@/ui/hooks/useUndoOffer'
import { announce, toast } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { animateScore } from './animateMove'
import { Game2048Board } from './Game2048Board'
import { createGame2048Controller, type Game2048Play, is2048Running } from './game2048Controller'
import { GAME2048_DIFFICULTIES, type Game2048Direction, type Game2048State } from './game2048Rules'

/** For screen readers, which keep swipes for themselves. */
const MOVE_BUTTONS = [
  { direction: 'up', label: '上移' },
  { direction: 'down', label: '下移' },
  { direction: 'left', label: '左移' },
  { direction: 'right', label: '右移' },
] as const

const ARROWS: Readonly<Record<string, Game2048Direction>> = {
  ArrowUp: 'up',
  ArrowDown: 'down',
  ArrowLeft: 'left',
  ArrowRight: 'right',
}

export function Game2048Screen({ onBack }: { onBack: () => void }) {
  const clock = useGameClock()
  const [controller] = useState(() => createGame2048Controller(clock))
  useEffect(() => controller.open(), [controller])
  const play = useStored(controller)
  const { difficulty, game, highScore } = play
  const [showsGuide, setShowsGuide] = useState(false)
  useBackTwice(is2048Running(play))

  useGameKeys({
    onPress(event) {
      const direction = ARROWS[event.key]
      if (!direction) return
      event.preventDefault()
      controller.apply2048Move(direction)
    },
  })
  const moveByButton = ({ direction, label }: (typeof MOVE_BUTTONS)[number]) => {
    const { game: before } = controller.read()
    controller.apply2048Move(direction)
    const { game: after } = controller.read()
    if (after === before) announce(`不能${label}`)
    else if (is2048Running(controller.read())) {
      announce(after.score === before.score ? `已${label}` : `得分 ${after.score}`)
    }
  }
  const hasEnded = game.won || game.gameOver
  useOnChange(hasEnded, () => {
    if (hasEnded) announce(`${getEndTitle(game)}，得分 ${game.score}`)
  })
  const offerUndo = useUndoOffer()
  /** `restoreGame` is `undefined` if there was no unfinished game. */
  const offerToRestore = (restoreGame?: () => void) => {
    if (restoreGame) offerUndo('新的一局开始了', restoreGame)
  }
  const restart = () => {
    const restoreGame = controller.restart()
    if (!restoreGame) announce('新的一局开始了')
    offerToRestore(restoreGame)
  }
  return (
    <PageFrame
      fill
      title="2048"
      onBack={onBack}
      actions={
        <>
          <IconButton
            icon={CircleHelp}
            label="游戏指南"
            aria-pressed={showsGuide}
            onClick={() => setShowsGuide(!showsGuide)}
          />
          <IconButton icon={RotateCcw} label="重新开始" onClick={restart} />
        </>
      }
    >
      <div className="-mx-[4px] relative flex h-full flex-col gap-4 pt-4">
        <DifficultyBar
          value={difficulty}
          difficulties={GAME2048_DIFFICULTIES}
          onChange={(chosen) => offerToRestore(controller.setDifficulty(chosen))}
        />
        <PulsingScore game={game} />
        <Game2048Board
          grid={game.grid}
          move={play.move}
          onSwipe={controller.apply2048Move}
          panel={hasEnded && <EndPanel play={play} onRestart={restart} />}
        />
        {MOVE_BUTTONS.map((move) => (
          // Keyboards have the arrow keys.
          <button
            key={move.direction}
            type="button"
            tabIndex={-1}
            className="sr-only"
            aria-disabled={hasEnded}
            onClick={() => moveByButton(move)}
          >
            {move.label}
          </button>
        ))}
        {showsGuide && <Guide winTarget={GAME2048_DIFFICULTIES[difficulty].winTarget} highScore={highScore} />}
        <p className={`text-center text-faint text-label ${showsGuide ? 'invisible' : ''}`}>Swipe to move tiles</p>
      </div>
    </PageFrame>
  )
}

const SECOND_BACK_MS = 3000

/** To leave a running game, the user must go back twice: a swipe from the edge that moves tiles is also "back". */
function useBackTwice(running: boolean) {
  const [warned, setWarned] = useState(false)
  useBack(running && !warned, () => {
    toast('再按一次返回', { tone: 'info' })
    setWarned(true)
  })
  useEffect(() => {
    if (!warned) return
    const timer = setTimeout(() => setWarned(false), SECOND_BACK_MS)
    return () => clearTimeout(timer)
  }, [warned])
}

function PulsingScore({ game: { score, moved } }: { game: Game2048State }) {
  const box = useRef<HTMLDivElement>(null)
  useOnChange(score, () => {
    // Without a move, the user has gained nothing: a new game has reset the score to 0.
    if (moved) animateScore(box.current!)
  })
  return (
    <div ref={box}>
      <ScoreBox score={score} />
    </div>
  )
}

const Guide = ({ winTarget, highScore }: { winTarget: number; highScore: number }) => (
  <section
    aria-label="游戏指南"
    className="dialog absolute -inset-x-1 top-2 z-20 translate-y-0 opacity-100 transition-[translate,opacity] duration-move starting:-translate-y-4 starting:opacity-0"
  >
    <h2 className="font-display font-semibold text-heading">游戏指南</h2>
    <ul className="mt-3 grid gap-2 text-small text-soft">
      <li>🎯 目标数字: {winTarget}</li>
      <li>👆 上下左右滑动合并相同数字</li>
      <li>🏆 当前最高分: {highScore}</li>
    </ul>
  </section>
)

const getEndTitle = ({ won }: Game2048State) => (won ? 'YOU WIN!' : 'GAME OVER')

function EndPanel({ play: { game, level }, onRestart }: { play: Game2048Play; onRestart: () => void }) {
  return (
    <BoardPanel
      emoji={game.won ? undefined : '💀'}
      title={getEndTitle(game)}
      buttons={
        <Button kind="primary" onClick={onRestart}>
          {game.won ? '继续挑战' : '再来一局'}
        </Button>
      }
    >
      {game.won && <p className="mt-2 font-display text-figure">{game.score}</p>}
      <p className="mt-2 text-small text-soft">
        等级 Lv.{level.level} · {level.levelName}（累计积分 {level.totalPoints}）
      </p>
    </BoardPanel>
  )
}
