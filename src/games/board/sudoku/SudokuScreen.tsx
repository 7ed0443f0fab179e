import { CheckCheck, Keyboard, Lightbulb, RefreshCw, Wand2 } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { vibrate } from '@/platform/screenAndSound'
import { createEngine } from '@/services/games/engine'
import { useGameClock } from '@/services/games/useGameClock'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { useUndoOffer } from '@/ui/hooks/useUndoOffer'
import { announce } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import SudokuWorker from '@/workers/sudokuWorker?worker'
import { createSudokuController, type SudokuReply, type SudokuRequest } from './controller'
import type { SudokuDifficulty } from './generator'
import { nameSudokuCell } from './rules'
import { SudokuCompletionDialog } from './SudokuCompletionDialog'
import { SudokuGridView } from './SudokuGridView'
import { SudokuNumberPad } from './SudokuNumberPad'
import { isSudokuLevelOpen, SUDOKU_DIFFICULTIES, sudokuProfile } from './stats'

const ARROWS: Readonly<Record<string, readonly [down: number, right: number]>> = {
  ArrowUp: [-1, 0],
  ArrowDown: [1, 0],
  ArrowLeft: [0, -1],
  ArrowRight: [0, 1],
}

export function SudokuScreen({ onBack }: { onBack: () => void }) {
  const clock = useGameClock()
  const [controller] = useState(() =>
    createSudokuController({
      clock,
      engine: createEngine<SudokuRequest, SudokuReply>(() => new SudokuWorker(), clock),
    }),
  )
  useEffect(() => controller.open(), [controller])
  const play = useStored(controller)
  const profile = useStored(sudokuProfile)
  const [usesKeyboard, setUsesKeyboard] = useState(false)
  const [isNoting, setIsNoting] = useState(false)

  const offerUndo = useUndoOffer()
  const start = (difficulty: SudokuDifficulty) => {
    const restorePrevious = controller.start(difficulty)
    if (restorePrevious) offerUndo('已换成新的题目', restorePrevious)
    else announce('已换成新的题目')
  }
  const enter = (digit: number) => {
    const { grid } = controller.read()
    if (!controller.enter(digit)) vibrate([100])
    const { grid: next, activeCell, isFinished } = controller.read()
    if (next !== grid && activeCell && !isFinished) announce(`${digit}，现在 ${nameSudokuCell(activeCell)}`)
  }
  const erase = () => {
    const { grid } = controller.read()
    controller.erase()
    const { grid: next, activeCell } = controller.read()
    if (next !== grid && activeCell) announce(`${nameSudokuCell(activeCell)}，空`)
  }
  const pressKey = useEffectEvent((event: KeyboardEvent) => {
    const { key, target, ctrlKey, metaKey, altKey } = event
    const isInDialog = target instanceof Element && target.closest('dialog')
    const hasModifier = ctrlKey || metaKey || altKey
    if (!play.activeCell || isInDialog || hasModifier) return
    const arrow = ARROWS[key]
    if (arrow) {
      event.preventDefault()
      controller.moveSelection(...arrow)
    }
    if (!usesKeyboard) return
    if (/^[1-9]$/.test(key)) enter(Number(key))
    if (key === 'Backspace' || key === 'Delete') erase()
  })
  useEffect(() => {
    addEventListener('keydown', pressKey)
    return () => removeEventListener('keydown', pressKey)
  }, [])

  const isGenerating = !!play.generating
  const isInactive = isGenerating || play.isFinished
  return (
    <PageFrame
      fill
      title="数独挑战"
      onBack={onBack}
      actions={
        <>
          <IconButton icon={RefreshCw} label="新题目" disabled={isGenerating} onClick={() => start(play.difficulty)} />
          <IconButton
            icon={Keyboard}
            label="键盘输入"
            aria-pressed={usesKeyboard}
            onClick={() => setUsesKeyboard(!usesKeyboard)}
          />
        </>
      }
    >
      <div className="-mx-1 flex min-h-full flex-col justify-between gap-2" data-swipes>
        <div>
          <div className="tabs" role="tablist" aria-label="难度">
            {SUDOKU_DIFFICULTIES.map(({ id, label }) => {
              const isLocked = !isSudokuLevelOpen(profile, id)
              return (
                <button
                  key={id}
                  type="button"
                  role="tab"
                  aria-selected={id === play.difficulty}
                  disabled={isLocked || isGenerating}
                  onClick={() => start(id)}
                >
                  {label}
                  {isLocked && ' 🔒'}
                </button>
              )
            })}
          </div>
          <div className="mt-2 flex items-center justify-between gap-3">
            <p role="status" className="text-small text-soft">
              {isNoting ? '笔记模式' : play.message || `${profile.rank} · ${profile.totalScore}pts`}
            </p>
            <Button kind="link" icon={Wand2} className="shrink-0" disabled={isInactive} onClick={controller.fillOne}>
              AI 填一格
            </Button>
          </div>
        </div>
        <SudokuGridView play={play} onSelect={controller.select} />
        <h2 className="sr-only">数字键盘</h2>
        <SudokuNumberPad
          play={play}
          onDigit={enter}
          onErase={erase}
          onNote={controller.toggleNote}
          onHold={setIsNoting}
        />
        <div>
          <Buttons>
            <Button icon={Lightbulb} disabled={isInactive} onClick={controller.suggest}>
              AI 指引
            </Button>
            <Button icon={CheckCheck} disabled={isInactive} onClick={controller.check}>
              提交验证
            </Button>
          </Buttons>
          <p className="mt-2 min-h-5 text-center text-label text-soft">{play.hint && `建议：${play.hint.message}`}</p>
        </div>
      </div>
      {play.summary && (
        <SudokuCompletionDialog
          summary={play.summary}
          onNext={() => start(play.difficulty)}
          onBack={onBack}
          onClose={controller.closeSummary}
        />
      )}
    </PageFrame>
  )
}
