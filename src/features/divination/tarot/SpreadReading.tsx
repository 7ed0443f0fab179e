import { useEffect, useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import type { KnownPerson } from '@/services/profile/samplePerson'
import { generateTarotReading } from '@/services/prompts/tarot'
import { bringIntoView } from '@/ui/bringIntoView'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { announce } from '@/ui/notices'
import { WaitingLine } from '@/ui/states'
import { CastButton } from '../CastButton'
import { PlainLines } from '../PlainLines'
import { QuestionSafetyNotice } from '../QuestionSafetyNotice'
import { type DrawnCard, ORIENTATION_NAMES, TAROT_SPREADS, type TarotSpreadId } from './deck'
import { buildOfflineTarotReading } from './localReading'
import type { MoonOfDay } from './moonEnergy'

const READING_DELAY_MS = 1000

type SpreadReadingProps = {
  dealId: string
  spreadId: TarotSpreadId
  cards: readonly DrawnCard[]
  question: string
  person: KnownPerson
  moon: MoonOfDay
  onRedraw: () => void
}

/** Interprets the cards for the question as it was when the last card was turned over; later edits don't count. */
export function SpreadReading({ dealId, spreadId, cards, onRedraw, ...latest }: SpreadReadingProps) {
  const [{ question, person, moon }] = useState(latest)
  const reading = useAiAnswer({
    id: `tarot:${dealId}`,
    ask: () =>
      generateTarotReading({
        person,
        question,
        spread: TAROT_SPREADS[spreadId],
        cards: cards.map(({ card, orientation, positionName, positionDesc }) => ({
          positionName,
          positionDesc,
          name: card.name,
          nameEn: card.nameEn,
          orientation: ORIENTATION_NAMES[orientation],
          ...card[orientation],
        })),
        context: describeMoon(moon),
      }),
    auto: true,
    followsTap: true,
  })
  const isUnanswered = reading.status === 'idle' && reading.answer === undefined
  const isPausing = usePause() && isUnanswered
  const local = buildOfflineTarotReading(person, spreadId, question, cards)
  useOnChange(isPausing, () => {
    if (!isPausing && isUnanswered) announce(local)
  })
  return (
    <div ref={bringIntoView} className="mt-section scroll-my-6">
      <QuestionSafetyNotice text={question} className="mb-8" />
      {isPausing ? (
        <section className="ai">
          <div className="ai-head">
            <h3>命运解读</h3>
          </div>
          <WaitingLine text="正在解析牌阵与正逆位含义..." />
        </section>
      ) : (
        <AiPanel
          title="命运解读"
          reading={reading}
          local={local}
          waiting="AI 正在解析牌阵与正逆位含义..."
          draw={(text) => <PlainLines text={text} />}
        />
      )}
      {!isPausing && reading.status !== 'waiting' && (
        <CastButton className="mt-6" question={latest.question} onClick={onRedraw}>
          重新抽卡
        </CastButton>
      )}
    </div>
  )
}

/** A short pause, so that the local text doesn't appear the moment that the last card is turned over. */
function usePause() {
  const [isPausing, setIsPausing] = useState(true)
  useEffect(() => {
    const timer = setTimeout(() => setIsPausing(false), READING_DELAY_MS)
    return () => clearTimeout(timer)
  }, [])
  return isPausing
}

const describeMoon = ({ moonSign, moonPhase, energyScore }: MoonOfDay) =>
  `今日月亮参考：月亮星座 ${moonSign.sign}（${moonSign.element}），月相 ${moonPhase.name}，月光强度 ${moonPhase.illumination}%，能量指数 ${energyScore}/100。`
