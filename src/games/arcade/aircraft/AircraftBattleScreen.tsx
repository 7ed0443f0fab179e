import { Bomb, Pause, Play, RotateCcw } from 'lucide-react'
import { type PointerEvent, useState } from 'react'
import { BoardPanel } from '@/blocks/games/BoardPanel'
import { DifficultyBar } from '@/blocks/games/DifficultyBar'
import { useFrameLoop } from '@/services/games/useFrameLoop'
import { useGameKeys } from '@/services/games/useGameKeys'
import { whenPressed } from '@/services/games/whenPressed'
import { Button, IconButton } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useBack } from '@/ui/hooks/backStack'
import { useCanvas } from '@/ui/hooks/useCanvas'
import { useStored } from '@/ui/hooks/useStored'
import { PageFrame } from '@/ui/PageFrame'
import {
  type AircraftController,
  type AircraftView,
  createAircraftController,
  type EndReason,
} from './aircraftController'
import {
  AIRCRAFT_DIFFICULTIES,
  AIRCRAFT_MAX_HEIGHT,
  AIRCRAFT_MAX_LIVES,
  AIRCRAFT_MAX_WIDTH,
  type Direction,
  fitField,
} from './aircraftRules'
import { drawAircraftBattle } from './drawAircraft'

/** By key, in lower case. */
const DIRECTIONS: Readonly<Record<string, Direction>> = {
  arrowup: 'up',
  w: 'up',
  arrowdown: 'down',
  s: 'down',
  arrowleft: 'left',
  a: 'left',
  arrowright: 'right',
  d: 'right',
}

const ENDINGS: Readonly<Record<EndReason, string>> = {
  completed: '任务完成，成功清空空域。',
  terminated: '你已提前终止本局。',
  defeated: '战机坠毁，任务失败。',
}

export function AircraftBattleScreen({ onBack }: { onBack: () => void }) {
  const [controller] = useState(() => createAircraftController())
  const view = useStored(controller)
  const { phase } = view
  const isUnderWay = phase === 'playing' || phase === 'paused'
  const terminate = () => controller.endAircraftBattle('terminated')
  // `useFrameLoop` lets back pause a running battle. Back then ends it, so that its result is recorded.
  useBack(phase === 'paused', terminate)

  useGameKeys({
    onPress(event) {
      const key = event.key.toLowerCase()
      const direction = DIRECTIONS[key]
      const isBomb = key === ' ' || key === 'b'
      const isGameKey = direction !== undefined || isBomb
      if (!isUnderWay || !isGameKey) return
      event.preventDefault()
      if (direction) controller.press(direction)
      else if (!event.repeat) controller.bomb()
    },
    onRelease(key) {
      const direction = DIRECTIONS[key.toLowerCase()]
      if (direction) controller.release(direction)
    },
  })
  return (
    <PageFrame
      fill
      title="飞机大战"
      onBack={isUnderWay ? terminate : onBack}
      actions={
        <IconButton
          icon={phase === 'paused' ? Play : Pause}
          label={phase === 'paused' ? '继续' : '暂停'}
          disabled={!isUnderWay}
          {...whenPressed(phase === 'paused' ? controller.resume : controller.pause)}
        />
      }
    >
      <div className="-mx-[4px] flex h-full flex-col gap-3 pt-3">
        <Counters view={view} />
        <div className="flex flex-wrap items-center gap-2">
          <p className="nums flex-1 whitespace-nowrap text-small text-soft">
            生命 {view.lives}/{AIRCRAFT_MAX_LIVES} | 炸弹 {view.bombStock}
          </p>
          <Button
            small
            icon={Bomb}
            disabled={phase !== 'playing' || view.bombStock === 0}
            {...whenPressed(controller.bomb)}
          >
            释放炸弹
          </Button>
          <Button small disabled={!isUnderWay} onClick={terminate}>
            提前结束
          </Button>
        </div>
        <AircraftField controller={controller} view={view} onBack={onBack} />
      </div>
    </PageFrame>
  )
}

const Counters = ({ view }: { view: AircraftView }) => (
  <Facts
    className="text-center low-window:order-last"
    facts={[
      { name: '积分', value: view.score },
      { name: '击落', value: view.kills },
      { name: '金币', value: view.coins },
      { name: '倒计时', value: view.secondsLeft, unit: 's' },
    ]}
  />
)

type AircraftFieldProps = { controller: AircraftController; view: AircraftView; onBack: () => void }

function AircraftField({ controller, view, onBack }: AircraftFieldProps) {
  const running = view.phase === 'playing'
  const { ref, draw } = useCanvas((context, width, height) => {
    const { field, scale } = fitField(width, height)
    controller.setField(field)
    context.translate((width - field.width * scale) / 2, (height - field.height * scale) / 2)
    context.scale(scale, scale)
    drawAircraftBattle(context, field, controller.readBattle())
  })
  useFrameLoop({
    running,
    onFrame: (_, elapsedMs) => controller.runAircraftFrame(elapsedMs),
    draw,
    onPause: controller.pause,
  })
  /** In pixels of the field, but measured from the corner of the page: a drag depends only on the differences. */
  const getPoint = ({ currentTarget, clientX, clientY }: PointerEvent<HTMLCanvasElement>) => {
    const { scale } = fitField(currentTarget.clientWidth, currentTarget.clientHeight)
    return { x: clientX / scale, y: clientY / scale }
  }
  const endDrag = ({ pointerId }: PointerEvent) => controller.endDrag(pointerId)
  return (
    // Even in a low window, all of it is visible: the header and the buttons above it take less than 136px.
    <div className="relative min-h-[min(280px,100dvh-136px)] flex-1">
      <canvas
        ref={ref}
        role="img"
        aria-label="空域"
        className={`mx-auto block size-full touch-none rounded-control bg-surface transition-opacity duration-move ${running ? '' : 'opacity-40'}`}
        style={{ maxWidth: AIRCRAFT_MAX_WIDTH, maxHeight: AIRCRAFT_MAX_HEIGHT }}
        onPointerDown={(event) => {
          event.currentTarget.setPointerCapture(event.pointerId)
          controller.beginDrag(event.pointerId, getPoint(event))
        }}
        onPointerMove={(event) => controller.drag(event.pointerId, getPoint(event))}
        onPointerUp={endDrag}
        onPointerCancel={endDrag}
      />
      {view.phase === 'menu' && <MenuPanel controller={controller} view={view} />}
      {view.phase === 'paused' && (
        <BoardPanel
          title="游戏已暂停"
          buttons={
            <Button kind="primary" onClick={controller.resume}>
              继续游戏
            </Button>
          }
        />
      )}
      {view.phase === 'ended' && <ResultPanel controller={controller} view={view} onBack={onBack} />}
    </div>
  )
}

const MenuPanel = ({ controller, view }: Omit<AircraftFieldProps, 'onBack'>) => (
  <BoardPanel
    title="飞机大战"
    buttons={
      <Button kind="primary" onClick={controller.startAircraftBattle}>
        开始游戏
      </Button>
    }
  >
    <p className="mt-2 mb-5 text-small text-soft">
      手机滑动操控飞机，或在 Web 端使用方向键/WASD。空格或 B 键释放炸弹。
    </p>
    <DifficultyBar value={view.difficulty} difficulties={AIRCRAFT_DIFFICULTIES} onChange={controller.setDifficulty} />
  </BoardPanel>
)

const ResultPanel = ({ controller, view, onBack }: AircraftFieldProps) => {
  const { score, kills, coins, lives, level, endReason } = view
  return (
    <BoardPanel
      title="结算"
      buttons={
        <>
          <Button kind="primary" icon={RotateCcw} onClick={controller.startAircraftBattle}>
            再来一局
          </Button>
          <Button onClick={onBack}>返回大厅</Button>
        </>
      }
    >
      <p className="mt-2 text-small text-soft">{ENDINGS[endReason]}</p>
      <ul className="nums mt-4 grid gap-1 text-small">
        <li>获取积分：{score}</li>
        <li>击落敌机：{kills}</li>
        <li>收集金币：{coins}</li>
        <li>剩余生命：{lives}</li>
        <li>
          游戏等级：Lv.{level.level} · {level.levelName}（总积分 {level.totalPoints}）
        </li>
      </ul>
    </BoardPanel>
  )
}
