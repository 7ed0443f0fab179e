import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { SectionHead } from '@/ui/PageFrame'
import { Spoken } from '@/ui/Spoken'
import { getColour, type Tint } from '@/ui/tint'
import { readingInRecord } from '../castRecords'
import { PlainLines } from '../PlainLines'
import { type CupThrowResult, cupThrowHistory, interpretCupThrow, type Verdict } from './cupThrows'

export const VERDICT_TINTS: Readonly<Record<Verdict, Tint>> = {
  圣杯: 'jade',
  笑杯: 'ochre',
  阴杯: 'cinnabar',
  立杯: 'accent-healing',
}

/** The verdict of the cups. For a confirmed stick, `Confirmation` shows the advice instead. */
export const CupVerdict = ({ result, meaning, advice }: CupThrowResult) => (
  <div ref={bringIntoView} className="scroll-mb-40 text-center">
    <Spoken text={`${result}，${meaning}`}>
      <p className="font-display text-display" style={{ color: getColour(VERDICT_TINTS[result]) }}>
        {result}
      </p>
      <p className="mt-3">{meaning}</p>
    </Spoken>
    {result !== '圣杯' && <p className="mt-1 text-balance text-small text-soft">{advice}</p>}
  </div>
)

const WAITING_TEXT = '正在深度解读中...'

/** The advice for a confirmed stick, with an AI reading on request. */
export function Confirmation({ thrown, nickname }: { thrown: CupThrowResult; nickname: string }) {
  const reading = useAiAnswer({
    id: `cups:${thrown.id}`,
    ...readingInRecord(cupThrowHistory, thrown.id, 'aiInterpretation'),
    ask: () => interpretCupThrow(nickname, thrown),
  })
  const isUnread = reading.answer === undefined
  const busy = reading.status === 'waiting'
  return (
    <section className="mt-section">
      <SectionHead title="圣意通达" subtitle="Divine confirmation complete" />
      <p className="text-small text-soft">“此面灵签已得三杯圣印印证，其意真实。建议如下：”</p>
      <p className="mt-2">{thrown.advice}</p>
      {isUnread && !reading.arriving && (
        <Button className="mt-6 w-full" busy={busy} onClick={reading.ask}>
          获取洞察
        </Button>
      )}
      <div className="mt-6">
        <AiPanel
          title="AI 深度解惑"
          reading={reading}
          // Also shown while waiting, as the request began with a tap.
          local={busy ? WAITING_TEXT : '点击上方按钮，由 AI 结合签诗与卦象为你点拨迷津'}
          waiting={WAITING_TEXT}
          draw={(text) => <PlainLines text={text} />}
          asksElsewhere={isUnread}
        />
      </div>
    </section>
  )
}
