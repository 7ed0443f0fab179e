import { Pause, Play } from 'lucide-react'
import { type TouchEvent, useEffect, useRef, useState } from 'react'
import { BoardPanel } from '@/blocks/games/BoardPanel'
import { DifficultyBar } from '@/blocks/games/DifficultyBar'
import { ScoreBox } from '@/blocks/games/ScoreBox'
import { SquareBoard } from '@/blocks/games/SquareBoard'
import { useFrameLoop } from '@/services/games/useFrameLoop'
import { useGameClock } from '@/services/games/useGameClock'
import { useGameKeys } from '@/services/games/useGameKeys'
import { whenPressed } from '@/services/games/whenPressed'
import { Button, IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useCanvas } from '@/ui/hooks/useCanvas'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame } from '@/ui/PageFrame'
import { clamp } from '@/utils/numbers'
import { drawSnakeBoard } from './drawSnake'
import { createSnakeController, isSnakeRunning, type SnakeController, type SnakeView } from './snakeController'
import { SNAKE_DIFFICULTIES, SNAKE_SPEEDS, type SnakeDirection } from './snakeRules'
import { createSnakeSwipes } from './snakeSwipes'

const ARROWS: Readonly<Record<string, SnakeDirection>> = {
  ArrowUp: 'UP',
  ArrowDown: 'DOWN',
  ArrowLeft: 'LEFT',
  ArrowRight: 'RIGHT',
}

export function SnakeGameScreen({ onBack }: { onBack: () => void }) {
  const clock = useGameClock()
  const [controller] = useState(() => createSnakeController(clock))
  useEffect(() => controller.open(), [controller])
  const view = useStored(controller)

  useGameKeys({
    onPress(event) {
      const { key, repeat } = event
      const direction = ARROWS[key]
      const isGameKey = direction !== undefined || key === ' '
      if (view.gameOver || !isGameKey) return
      event.preventDefault()
      if (direction) controller.turn(direction)
      else if (!repeat) controller.togglePause()
    },
  })
  return (
    <PageFrame
      fill
      title="贪吃蛇"
      onBack={onBack}
      actions={
        <IconButton
          icon={view.isPaused ? Play : Pause}
          label={view.isPaused ? '继续' : '暂停'}
          disabled={view.gameOver}
          {...whenPressed(controller.togglePause)}
        />
      }
    >
      <div className="-mx-[4px] flex h-full flex-col gap-4 pt-4">
        <DifficultyBar value={view.difficulty} difficulties={SNAKE_DIFFICULTIES} onChange={controller.setDifficulty} />
        <ScoreBox score={view.score} />
        <SnakeBoard controller={controller} view={view} />
        <p className="text-center text-label text-soft">滑动屏幕或使用方向键控制</p>
      </div>
    </PageFrame>
  )
}

function SnakeBoard({ controller, view }: { controller: SnakeController; view: SnakeView }) {
  const running = isSnakeRunning(view)
  /** When the current frame began, as a timestamp of `requestAnimationFrame`. */
  const frameTime = useRef(0)
  const { ref, draw } = useCanvas((context, size) => {
    const game = controller.readGame()
    const stepProgress = (frameTime.current - game.lastTickTime) / SNAKE_SPEEDS[view.difficulty]
    drawSnakeBoard(context, size, game, running ? clamp(stepProgress, 0, 1) : 1)
  })
  useFrameLoop({
    running,
    onFrame(time, elapsedMs) {
      frameTime.current = time
      controller.runSnakeLoop(time, elapsedMs)
    },
    draw,
    onPause: controller.pause,
  })
  const [swipes] = useState(() => createSnakeSwipes(controller.turn))
  const toTouchHandler = (handle: typeof swipes.follow) => (event: TouchEvent) => {
    for (const { identifier, clientX: x, clientY: y } of Array.from(event.changedTouches)) handle(identifier, { x, y })
  }
  return (
    <SquareBoard
      className="overflow-hidden rounded-control border border-line bg-surface"
      style={{ touchAction: running ? 'none' : undefined }}
      onTouchStart={toTouchHandler(swipes.begin)}
      onTouchMove={toTouchHandler(swipes.follow)}
      onTouchEnd={toTouchHandler(swipes.end)}
      panel={(view.gameOver || view.isPaused) && <SnakePanel controller={controller} view={view} />}
    >
      <canvas ref={ref} className="block size-full" role="img" aria-label="棋盘" />
    </SquareBoard>
  )
}

function SnakePanel({ controller, view }: { controller: SnakeController; view: SnakeView }) {
  const { score, highScore, level } = view
  if (view.gameOver) {
    return (
      <BoardPanel
        title="GAME OVER"
        buttons={
          <Button kind="primary" onClick={controller.restartSnake}>
            再玩一次
          </Button>
        }
      >
        <Facts
          className="mt-4"
          facts={[
            { name: '本次得分', value: score, note: `Lv.${level.level} · ${level.levelName}` },
            { name: '历史最高', value: highScore, note: `累计积分 ${level.totalPoints}` },
          ]}
        />
      </BoardPanel>
    )
  }
  return (
    <BoardPanel
      emoji="⏸️"
      title="PAUSED"
      buttons={
        <>
          <Button kind="primary" onClick={controller.togglePause}>
            继续游戏
          </Button>
          <Button onClick={controller.restartSnake}>重新开始</Button>
        </>
      }
    />
  )
}
