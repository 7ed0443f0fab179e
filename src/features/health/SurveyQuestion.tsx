import { Check } from 'lucide-react'
import { useLayoutEffect, useRef } from 'react'
import { Bar } from '@/ui/measures'
import { toggleListItem } from '@/utils/lists'

type SurveyQuestionProps = {
  /** Counted from 1. */
  step: number
  total: number
  /** How far it is, in words. */
  position: string
  /** Whether one option is asked for or several. */
  kind: string
  title: string
  options: readonly string[]
  /** The places of the chosen options. */
  chosen: readonly number[]
  onTap: (option: number) => void
}

/** The places after a tap: in a question with one answer it replaces the other, or else it comes or goes. */
export function tapOption(type: 'single' | 'multi', chosen: readonly number[] = [], option: number): number[] {
  if (type === 'single') return [option]
  return toggleListItem(chosen, option)
}

/** One question of a survey that is gone through with a button, since it may take several answers. */
export function SurveyQuestion({ step, total, position, kind, title, options, chosen, onTap }: SurveyQuestionProps) {
  const top = useRef<HTMLDivElement>(null)
  // Each question begins at its top, wherever the one before it was left.
  // biome-ignore lint/correctness/useExhaustiveDependencies: the page goes on to another question.
  useLayoutEffect(() => void top.current?.scrollIntoView({ block: 'nearest' }), [step])
  return (
    <div ref={top} className="scroll-mt-24 pt-6">
      <Bar percent={(step / total) * 100} tint="paper" label="进度" />
      <p className="nums mt-6 flex flex-wrap justify-between gap-x-3 text-faint text-label">
        <span>{position}</span>
        <span>{kind}</span>
      </p>
      <h2 className="mt-3 min-h-16 text-title leading-relaxed">{title}</h2>
      <div className="mt-4 grid gap-3">
        {options.map((option, index) => {
          const isChosen = chosen.includes(index)
          return (
            <button
              key={option}
              type="button"
              className="choice min-h-14 justify-between text-left text-body"
              aria-pressed={isChosen}
              onClick={() => onTap(index)}
            >
              {option}
              {isChosen && <Check size={18} className="text-(--accent)" />}
            </button>
          )
        })}
      </div>
    </div>
  )
}
