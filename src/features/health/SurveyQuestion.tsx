import { Check } from 'lucide-react'
import { useRef } from 'react'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { Bar } from '@/ui/measures'
import { toggleListItem } from '@/utils/lists'

type SurveyQuestionProps = {
  /** Counted from 1. */
  step: number
  total: number
  /** Progress as text, such as "2 / 6". */
  position: string
  /** Single or multiple choice, as text for the user. */
  kind: string
  title: string
  options: readonly string[]
  /** Indexes of the chosen options. */
  chosen: readonly number[]
  onTap: (option: number) => void
}

/** Returns the chosen indexes after a tap: single choice replaces the option, multiple choice toggles it. */
export function getChosenAfterTap(
  type: 'single' | 'multi',
  chosen: readonly number[] | undefined,
  option: number,
): number[] {
  if (type === 'single') return [option]
  return toggleListItem(chosen ?? [], option)
}

/** A survey question with single or multiple choice. The caller adds the button that leads to the next one. */
export function SurveyQuestion({ step, total, position, kind, title, options, chosen, onTap }: SurveyQuestionProps) {
  const top = useRef<HTMLDivElement>(null)
  // The page may still be scrolled down from the previous question.
  useOnChange(step, () => top.current?.scrollIntoView({ block: 'nearest' }))
  return (
    <div className="pt-6">
      {/* Not the whole question: one that is taller than the screen would not be scrolled to its top. */}
      <div ref={top} className="scroll-mt-30" />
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
