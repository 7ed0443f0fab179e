import { SendHorizontal } from 'lucide-react'
import { useId, useState } from 'react'
import { useNewestAnswer } from '@/blocks/ai/useNewestAnswer'
import { analyzeFoodNutrition } from '@/services/prompts/foodTools'
import { IconButton } from '@/ui/buttons'
import { Form, TextField } from '@/ui/fields'
import { EmptyState } from '@/ui/states'
import { type Detail, FoodAnalysis } from './FoodAnalysis'
import { QuestionProgress } from './QuestionProgress'

/** Asks the AI for the nutrition of a food. */
export function FoodQuery({ bodyType }: { bodyType: string }) {
  const [name, setName] = useState('')
  const [detail, setDetail] = useState<Detail>('nutrients')
  const { answer, ask, ...progress } = useNewestAnswer({
    // Not the name: the analysis stays while the user types another one.
    id: `food_query|${useId()}`,
    ask: async () => {
      const analysis = await analyzeFoodNutrition({ name, foodCategory: '自动识别', bodyType })
      return analysis && { ...analysis, name: analysis.name || name }
    },
  })
  const canAsk = name.trim() !== '' && progress.status !== 'waiting'
  return (
    <>
      <Form onSubmit={() => canAsk && ask()} className="mt-5">
        <TextField
          label="食物名称"
          placeholder="输入食物名称，如：纯牛奶（低脂）"
          className="placeholder:text-small!"
          enterKeyHint="search"
          autoComplete="off"
          value={name}
          onChange={setName}
          end={<IconButton icon={SendHorizontal} label="查询" type="submit" disabled={!canAsk} className="at-edge" />}
        />
      </Form>
      <QuestionProgress {...progress} waiting="正在分析营养成分..." />
      {answer && <FoodAnalysis analysis={answer} detail={detail} onDetail={setDetail} />}
      {!answer && progress.status !== 'waiting' && (
        <EmptyState emblem="食" heading="输入食物名称开始探索" text="这里会列出每100克的热量和营养素，以及食疗用法。" />
      )}
    </>
  )
}
