import { useId, useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { useNewestAnswer } from '@/blocks/ai/useNewestAnswer'
import { compareFoodNutrition, suggestFoodRivals } from '@/services/prompts/foodTools'
import { Button } from '@/ui/buttons'
import { Form, TextField } from '@/ui/fields'
import { WaitingLine } from '@/ui/states'
import { FoodVerdict } from './FoodVerdict'
import { QuestionProgress } from './QuestionProgress'

/** Asks the AI which of two foods is healthier. */
export function FoodComparing({ bodyType }: { bodyType: string }) {
  const [foodA, setFoodA] = useState('')
  const [foodB, setFoodB] = useState('')
  const { answer, ask, ...progress } = useNewestAnswer({
    // Not the foods: the comparison stays while the user types other names.
    id: `food_comparison|${useId()}`,
    ask: async () => {
      const comparison = await compareFoodNutrition({ foodA, foodB, bodyType })
      return (
        comparison && {
          ...comparison,
          foodA: { ...comparison.foodA, name: comparison.foodA.name || foodA },
          foodB: { ...comparison.foodB, name: comparison.foodB.name || foodB },
        }
      )
    },
  })
  // The food whose rivals were requested last, and how many such requests there were: each needs its own id.
  const [asked, setAsked] = useState({ food: '', times: 0 })
  const isBusy = progress.status === 'waiting'
  const canAsk = foodA.trim() !== '' && foodB.trim() !== ''
  return (
    <>
      <Form onSubmit={() => canAsk && !isBusy && ask()} className="mt-5">
        <div className="grid grid-cols-[1fr_auto_1fr] items-end gap-3 large-text:grid-cols-1">
          <TextField
            label="食物 A"
            autoComplete="off"
            value={foodA}
            onChange={setFoodA}
            onFocus={() => foodA.trim() && setAsked(({ times }) => ({ food: foodA, times: times + 1 }))}
          />
          <span className="mb-1.5 grid size-9 place-items-center rounded-full border border-line-strong text-faint text-label">
            VS
          </span>
          <TextField label="食物 B" autoComplete="off" value={foodB} onChange={setFoodB} />
        </div>
        {asked.food && <Rivals {...asked} isCurrent={asked.food === foodA} onChoose={setFoodB} />}
        <Button kind="primary" type="submit" disabled={!canAsk} busy={isBusy}>
          开启英雄对决 (PK)
        </Button>
      </Form>
      <QuestionProgress {...progress} waiting="正在比较两种食物..." />
      {answer && <FoodVerdict comparison={answer} />}
    </>
  )
}

type RivalsProps = { food: string; times: number; isCurrent: boolean; onChoose: (rival: string) => void }

/** The AI's suggestions for the second food. */
function Rivals({ food, times, isCurrent, onChoose }: RivalsProps) {
  const {
    answer: rivals = [],
    status,
    failure,
  } = useAiAnswer({ id: `food_rivals_${times}_${food}`, ask: () => suggestFoodRivals(food), auto: true })
  if (!isCurrent) return null
  if (status === 'waiting') return <WaitingLine text="正在寻找对手..." />
  if (status === 'failed') return <AiFailure failure={failure} />
  return (
    rivals.length > 0 && (
      <div>
        <p className="text-label text-soft">AI 推荐 PK:</p>
        <div className="mt-2 flex flex-wrap gap-2">
          {rivals.map((rival, index) => (
            <button key={index} type="button" className="choice wrap-anywhere" onClick={() => onChoose(rival)}>
              {rival}
            </button>
          ))}
        </div>
      </div>
    )
  )
}
