import { useEffect, useEffectEvent, useState } from 'react'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { announce } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { RowText } from '@/ui/rows'
import { CastHistory, NoCasts } from '../CastHistory'
import { CastReading } from '../CastReading'
import { readingInRecord } from '../castRecords'
import { LINE_NAMES, type LineValue, nameCast } from './lines'
import {
  createLiuyaoRecord,
  describeLiuyao,
  type LiuyaoLine,
  type LiuyaoRecord,
  liuyaoHistory,
  PENDING_READING,
  shakeCoins,
  toLiuyaoLine,
} from './liuyao'
import { requestIChingReading } from './requestIChingReading'
import { YaoLine } from './YaoLine'

const SHAKE_MS = 600

/** Casts six lines, one per shake of the coins. An unfinished cast resumes after an earlier one has been viewed. */
export function LiuyaoTab() {
  const [shown, setShown] = useState<{ cast: LiuyaoRecord; isNew: boolean }>()
  const open = (cast: LiuyaoRecord, isNew: boolean) => {
    setShown({ cast, isNew })
    announce(nameCast(cast))
  }
  const { lines, isShaking, castLiuyaoLine, clear } = useShaking((lines) => {
    const cast = createLiuyaoRecord(lines)
    void liuyaoHistory.add(cast)
    open(cast, true)
  })
  const steps = shown?.cast.steps ?? lines.map(toLiuyaoLine)
  const idleLabel = shown ? '起卦完成' : '摇动金钱'
  return (
    <>
      <section className="mt-8">
        <SectionHead title="摇卦区">
          {(shown || lines.length > 0) && (
            <Button kind="link" disabled={isShaking} onClick={shown ? () => setShown(undefined) : clear}>
              重新起卦
            </Button>
          )}
        </SectionHead>
        {shown && (
          <p
            key={shown.cast.id}
            ref={bringIntoView}
            className="mb-4 scroll-mt-20 text-center font-display text-display"
          >
            {nameCast(shown.cast)}
          </p>
        )}
        <LineSlots steps={steps} />
        <Button kind="primary" className="mt-6 w-full" busy={isShaking} disabled={!!shown} onClick={castLiuyaoLine}>
          {isShaking ? '感应中...' : idleLabel}
        </Button>
        {!shown && lines.length > 0 && (
          <p className="mt-3 text-center text-small text-soft">{`已成 ${lines.length} 爻`}</p>
        )}
      </section>
      {shown && <LiuyaoReading key={shown.cast.id} {...shown} />}
      <CastHistory
        list={liuyaoHistory}
        title="历史记录"
        clearLabel="清除记录"
        locked={isShaking}
        empty={<NoCasts emblem="卦" text="起卦完成后会自动保存（最多 6 条）" />}
        note="最多保存 6 条，新的会覆盖旧的"
        draw={(cast) => (
          <>
            <RowText note={<span aria-hidden>{cast.pattern}</span>}>{nameCast(cast)}</RowText>
            <time className="nums text-faint text-label">{cast.time}</time>
          </>
        )}
        onOpen={(cast) => open(cast, false)}
      />
    </>
  )
}

/** Adds the line of each shake after `SHAKE_MS`, and calls `onDone` after the sixth. */
function useShaking(onDone: (lines: LineValue[]) => void) {
  const [lines, setLines] = useState<LineValue[]>([])
  const [isShaking, setIsShaking] = useState(false)
  const addLine = useEffectEvent(() => {
    const line = shakeCoins()
    const newLines = [...lines, line]
    announce(nameLine(toLiuyaoLine(line), lines.length))
    setIsShaking(false)
    setLines(newLines.length < 6 ? newLines : [])
    if (newLines.length === 6) onDone(newLines)
  })
  useEffect(() => {
    if (!isShaking) return
    const timer = setTimeout(() => addLine(), SHAKE_MS)
    return () => clearTimeout(timer)
  }, [isShaking])
  return { lines, isShaking, castLiuyaoLine: () => setIsShaking(true), clear: () => setLines([]) }
}

const nameLine = ({ type }: LiuyaoLine, index: number) => `${LINE_NAMES[index]}：${type}`

const SLOTS = ['L1', 'L2', 'L3', 'L4', 'L5', 'L6']

/** Filled from bottom to top. */
const LineSlots = ({ steps }: { steps: readonly LiuyaoLine[] }) => (
  <ol className="mx-auto w-fit max-w-full">
    {SLOTS.map((name, index) => {
      const step = steps[index]
      return (
        <li key={name} className="flex min-h-9 items-center gap-5">
          <span className="nums min-w-[1.5em] text-faint text-label" aria-hidden={!!step}>
            {name}
          </span>
          <span className="w-40 min-w-0">
            {step ? <YaoLine {...step} /> : <i className="block w-4/5 border-line-strong border-t border-dashed" />}
          </span>
          {step && <span className="sr-only">{nameLine(step, index)}</span>}
        </li>
      )
    }).reverse()}
  </ol>
)

function LiuyaoReading({ cast, isNew }: { cast: LiuyaoRecord; isNew: boolean }) {
  const reading = useAiAnswer({
    id: `liuyao:${cast.id}`,
    ...readingInRecord(liuyaoHistory, cast.id, 'interpretation', PENDING_READING),
    ask: () => requestIChingReading('六爻占卜', describeLiuyao(cast)),
    asked: isNew,
  })
  return (
    <div className="mt-8">
      <CastReading title="AI 卦象深度解读" reading={reading} local="" waiting="正在推演因果，请稍候...">
        {reading.status !== 'waiting' && (
          <p className="mt-4 text-faint text-label">提示：卦象仅供参考，顺势而为，尽人事听天命</p>
        )}
      </CastReading>
    </div>
  )
}
