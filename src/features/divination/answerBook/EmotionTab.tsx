import { Activity, Gauge, type LucideIcon, PersonStanding, Smile, Zap } from 'lucide-react'
import { useEffect, useEffectEvent, useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { buildEmotionCoachPrompt, type EmotionEnergyResult } from '@/services/prompts/answerBook'
import { askAndParse } from '@/services/prompts/answers'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button, Buttons } from '@/ui/buttons'
import { offerUndo } from '@/ui/deletion'
import { SliderField, TextArea } from '@/ui/fields'
import { Chip } from '@/ui/measures'
import { announce } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { createId } from '@/utils/ids'
import { QuestionSafetyNotice } from '../QuestionSafetyNotice'
import { getDayElements } from './dayElements'
import { buildLocalEmotionEnergyReading, type EmotionEnergyInput, validateEmotionEnergyResult } from './emotionEnergy'

const INDICATORS = [
  { name: 'valence', label: '愉悦度', hint: '越高越积极', Icon: Smile },
  { name: 'arousal', label: '激活度', hint: '越高越亢奋', Icon: Zap },
  { name: 'stress', label: '压力感', hint: '越高越紧张', Icon: Gauge },
  { name: 'control', label: '掌控感', hint: '越高越有把握', Icon: Activity },
  { name: 'bodyTension', label: '身体紧绷度', hint: '越高越僵硬', Icon: PersonStanding },
] as const satisfies readonly { name: keyof EmotionEnergyInput; label: string; hint: string; Icon: LucideIcon }[]

type EmotionTabProps = {
  nickname: string
  useAIInterpretation: boolean
  input: EmotionEnergyInput
  onChange: (change: Partial<EmotionEnergyInput>) => void
  onReset: () => void
  /** Called when this input has been interpreted, and needn't be saved any longer. */
  onRead: (input: EmotionEnergyInput) => void
}

/** Classifies the user's emotion by five sliders, such as pleasure and stress, and suggests what helps. */
export function EmotionTab({ input, onChange, onReset, ...readingOptions }: EmotionTabProps) {
  const { shown, reading, readEmotionEnergy, clear } = useEmotionReading(input, readingOptions)
  const reset = () => {
    onReset()
    clear()
    if (input.triggerText.trim() || input.needText.trim()) offerUndo('已重置', () => onChange(input))
  }
  return (
    <>
      <section className="mt-8">
        <SectionHead title="情绪识别之轮 · 快速输入" />
        <p className="text-small text-soft">
          通过愉悦度与激活度定位情绪象限，再结合压力、掌控感与身体紧绷度，由 AI 输出标签与调节建议。
        </p>
      </section>
      <div className="mt-6 grid gap-4">
        {INDICATORS.map(({ name, label, hint, Icon }) => (
          <div key={name} className="grid grid-cols-[auto_minmax(0,1fr)] gap-x-4">
            <Icon size={20} className="text-faint" />
            <SliderField
              label={label}
              note={hint}
              range={[0, 100]}
              value={input[name]}
              onChange={(value) => onChange({ [name]: value })}
            />
          </div>
        ))}
      </div>
      <div className="mt-8 grid gap-4">
        <TextArea
          label="触发事件"
          rows={2}
          placeholder="触发事件（可选），例如：会议冲突、关系误会"
          value={input.triggerText}
          onChange={(triggerText) => onChange({ triggerText })}
        />
        <TextArea
          label="当前最需要"
          rows={2}
          placeholder="当前最需要（可选），例如：被理解、恢复掌控"
          value={input.needText}
          onChange={(needText) => onChange({ needText })}
        />
        <QuestionSafetyNotice always text={`${input.triggerText}\n${input.needText}`} />
        <Buttons>
          <Button onClick={reset}>重置</Button>
          <Button
            kind="primary"
            className="flex-[2_0_auto]!"
            busy={reading.status === 'waiting'}
            onClick={readEmotionEnergy}
          >
            AI识别当前情绪
          </Button>
        </Buttons>
      </div>
      <section className="mt-section">
        <SectionHead title="识别结果" />
        {reading.status === 'failed' && <AiFailure failure={reading.failure} className="mb-4" />}
        {shown ? (
          <div ref={reading.spokenText}>
            <EmotionResult {...shown.result} isFromAi={shown.isFromAi} />
          </div>
        ) : (
          <p className="text-soft">先填写指标并点击“AI识别当前情绪”，系统会输出情绪标签与改善建议。</p>
        )}
      </section>
    </>
  )
}

type EmotionRequest = {
  id: string
  input: EmotionEnergyInput
  /** `undefined` if AI interpretation is switched off. */
  prompt?: string
  local: EmotionEnergyResult
}

/**
 * Returns the previous reading until the next one arrives, or the local one if that fails or takes long. The latter is
 * why this doesn't use `useNewestAnswer`, which waits for late answers.
 */
function useEmotionReading(
  input: EmotionEnergyInput,
  { nickname, useAIInterpretation, onRead }: Pick<EmotionTabProps, 'nickname' | 'useAIInterpretation' | 'onRead'>,
) {
  const [request, setRequest] = useState<EmotionRequest>()
  const [shown, setShown] = useState<{ result: EmotionEnergyResult; isFromAi: boolean }>()
  const reading = useAiAnswer({
    id: `emotion_energy:${request?.id ?? ''}`,
    ask: async () =>
      request?.prompt
        ? askAndParse({ prompt: request.prompt, label: 'AI Emotion Energy Error:' }, validateEmotionEnergyResult)
        : null,
    asked: request?.prompt !== undefined,
  })
  const isLate = reading.status === 'waiting' && reading.showsText
  const showsLocal = reading.status === 'failed' || isLate || !request?.prompt
  const newest = reading.answer ?? (showsLocal ? request?.local : undefined)
  if (newest && newest !== shown?.result) setShown({ result: newest, isFromAi: newest === reading.answer })
  const reportAnswer = useEffectEvent(() => request && onRead(request.input))
  useEffect(() => {
    if (reading.answer) reportAnswer()
  }, [reading.answer])
  return {
    shown,
    reading,
    readEmotionEnergy: () => {
      const prompt = buildEmotionCoachPrompt({ nickname, ...getDayElements(new Date()), ...input })
      const local = buildLocalEmotionEnergyReading(input)
      setRequest({ id: createId(), input, prompt: useAIInterpretation ? prompt : undefined, local })
      if (useAIInterpretation) return
      onRead(input)
      announce(local.summary)
    },
    clear: () => {
      setRequest(undefined)
      setShown(undefined)
    },
  }
}

const EmotionResult = ({
  coreEmotion,
  energyState,
  tags,
  summary,
  suggestions,
  microAction,
  riskNote,
  isFromAi,
}: EmotionEnergyResult & { isFromAi: boolean }) => (
  <div ref={bringIntoView} className="scroll-my-6">
    <p className="flex flex-wrap gap-2">
      <Chip tint="gold" wraps>
        核心情绪：{coreEmotion}
      </Chip>
      <Chip line>{energyState}</Chip>
    </p>
    <p className="mt-3 flex flex-wrap gap-x-3 text-small text-soft">
      {tags.map((tag, index) => (
        <span key={index}>#{tag}</span>
      ))}
    </p>
    <p className="mt-4">{summary}</p>
    {suggestions.length > 0 && (
      <>
        <h3 className="mt-6 text-faint text-label">{isFromAi ? 'AI 改善建议' : '改善建议'}</h3>
        <ol className="mt-2">
          {suggestions.map((suggestion, index) => (
            <li key={index}>
              {index + 1}. {suggestion}
            </li>
          ))}
        </ol>
      </>
    )}
    {[
      ['3分钟微行动', microAction],
      ['避免误区', riskNote],
    ].map(
      ([title, text]) =>
        text && (
          <div key={title} className="mt-5">
            <h3 className="text-faint text-label">{title}</h3>
            <p className="mt-1">{text}</p>
          </div>
        ),
    )}
  </div>
)
