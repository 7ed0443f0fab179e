import { Shuffle } from 'lucide-react'
import type { ButtonHTMLAttributes, ReactNode } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { buildColorHealingPrompt } from '@/services/prompts/answerBook'
import { ask } from '@/services/prompts/answers'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { NamedText } from '@/ui/NamedText'
import { announce } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { getDateKey } from '@/utils/days'
import { createId } from '@/utils/ids'
import { pickAtRandom } from '@/utils/random'
import { PlainLines } from '../PlainLines'
import { type DayElements, getDayElements } from './dayElements'
import {
  buildLocalColorReading,
  describeMoodColor,
  formatColorReading,
  MOOD_COLORS,
  type MoodColor,
} from './moodColors'

/** `day` describes the day when the colour was chosen, even if the page stays open overnight. */
export type ColorChoice = { id: string; dateKey: string; color: MoodColor; day: DayElements }

type MoodTabProps = {
  nickname: string
  useAIInterpretation: boolean
  choice: ColorChoice | undefined
  onChoose: (choice: ColorChoice) => void
}

/** Lets the user choose one of five colours, and interprets it for the day. */
export function MoodTab({ nickname, useAIInterpretation, choice, onChoose }: MoodTabProps) {
  const selected = choice?.color
  const reading = useAiAnswer({
    id: `mood_color:${choice?.id ?? ''}`,
    ask: async () =>
      choice &&
      ask({
        prompt: buildColorHealingPrompt({ nickname, color: choice.color, ...choice.day }),
        label: 'AI Mood Color Error:',
      }),
    auto: choice !== undefined,
    followsTap: true,
  })
  const busy = reading.status === 'waiting'
  /** Chooses a colour; `useAiAnswer` then requests the reading. */
  const readMoodColor = (color: MoodColor) => {
    const now = new Date()
    onChoose({ id: createId(), dateKey: getDateKey(now), color, day: getDayElements(now) })
  }
  const refresh = () => {
    if (!choice) return
    if (useAIInterpretation && choice.dateKey === getDateKey()) reading.ask()
    // Without AI or on a new day, chooses the colour again, so that its reading mentions the element of today.
    else readMoodColor(choice.color)
  }
  const pickRandomMoodColor = () => {
    const color = pickAtRandom(MOOD_COLORS)
    readMoodColor(color)
    announce(color.name)
  }
  return (
    <>
      <section className="mt-8">
        <SectionHead title="选择你的直觉色彩" />
        <div className="grid grid-cols-2 gap-3 large-text:grid-cols-1">
          {MOOD_COLORS.map((color) => (
            <ColorCard
              key={color.name}
              sign={<i className="size-7 rounded-full" style={{ background: color.hex }} />}
              heading={<span style={{ color: color.textColor }}>{color.name}</span>}
              note={color.chakra}
              line={color.symbol}
              aria-pressed={color === selected}
              onClick={() => readMoodColor(color)}
            />
          ))}
          <ColorCard
            sign={busy ? <i className="spinner" /> : <Shuffle size={20} />}
            heading="随机选择"
            line="直觉决策"
            disabled={busy}
            onClick={pickRandomMoodColor}
          />
        </div>
      </section>
      <section className="mt-section">
        <SectionHead title="色彩指引">
          <Button kind="link" busy={busy} disabled={!choice} onClick={refresh}>
            刷新
          </Button>
        </SectionHead>
        <p className="text-small text-soft">
          {selected ? `${selected.chakra} · ${selected.element}` : '先选一个颜色，再看解读'}
        </p>
        {choice ? (
          <div key={choice.id} ref={bringIntoView} className="scroll-mb-6">
            <ColorFacts color={choice.color} />
            <AiPanel
              title="色彩解读"
              reading={reading}
              local={
                useAIInterpretation
                  ? buildLocalColorReading(choice.color, choice.day, reading.failure !== undefined)
                  : describeMoodColor(choice.color, choice.day)
              }
              copiesLocal
              waiting="正在解读色彩密码…"
              draw={(text) => <PlainLines text={formatColorReading(text)} />}
              asksElsewhere
            />
          </div>
        ) : (
          <p className="mt-3">选择一种颜色，让身体先替你回答。</p>
        )}
      </section>
    </>
  )
}

type ColorCardProps = ButtonHTMLAttributes<HTMLButtonElement> & {
  sign: ReactNode
  heading: ReactNode
  note?: string
  line: string
}

const ColorCard = ({ sign, heading, note, line, ...button }: ColorCardProps) => (
  <button type="button" {...button} className="choice flex-col items-start gap-2 px-3 py-3 text-left">
    <span className="flex items-center gap-2">
      <span className="grid size-7 flex-none place-items-center">{sign}</span>
      <span className="font-display text-heading text-paper">{heading}</span>
      <span className="text-label">{note}</span>
    </span>
    <span className="text-faint text-micro">{line}</span>
  </button>
)

const ColorFacts = ({ color: { property, element, parts, symbol } }: { color: MoodColor }) => (
  <dl className="my-6 grid grid-cols-2 gap-x-6 gap-y-4 text-small large-text:grid-cols-1">
    {Object.entries({ 颜色属性: property, 所属元素: element, 对应部位: parts, 象征意义: symbol }).map(
      ([name, value]) => (
        <NamedText key={name} name={name}>
          {value}
        </NamedText>
      ),
    )}
  </dl>
)
