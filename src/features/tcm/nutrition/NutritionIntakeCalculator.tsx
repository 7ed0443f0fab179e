import { Flame } from 'lucide-react'
import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { ChoiceGroup, Form } from '@/ui/fields'
import { SectionHead } from '@/ui/PageFrame'
import { ErrorLine } from '@/ui/states'
import { ACTIVITY_LEVELS, calculateIntake, GOAL_OPTIONS, type Goal, getDietContraindication } from './calculators'
import {
  BodyFields,
  type BodyTexts,
  type CalculatorProps,
  DailyEnergy,
  LevelGroup,
  ResultSection,
  readBody,
  ScienceNote,
} from './fields'

type Entry = BodyTexts & { goal: Goal }

/** Daily energy needs by activity and goal. Age and gender come from the profile. */
export function NutritionIntakeCalculator({ profile, initialHeight, initialWeight }: CalculatorProps) {
  const [entry, setEntry] = useState<Entry>({ height: initialHeight, weight: initialWeight, goal: 'maintain' })
  const [activity, setActivity] = useState(ACTIVITY_LEVELS[0]!.value)
  const [isChecked, setIsChecked] = useState(false)
  const [result, setResult] = useState<ReturnType<typeof calculateIntake> & { goal: Goal }>()
  const { age, gender } = profile

  const { goal } = entry
  const body = readBody(entry)
  const contraindication = body && age > 0 ? getDietContraindication(body, age) : undefined
  const warning = goal === 'lose' ? contraindication : undefined
  // Removes earlier figures for losing weight once they would be harmful. Those for another goal disappear when 减脂 is
  // chosen: below the warning, they would look like figures for losing weight.
  if (result && contraindication && (result.goal === 'lose' || goal === 'lose')) setResult(undefined)

  const edit = (change: Partial<Entry>) => setEntry({ ...entry, ...change })
  const calculate = () => {
    setIsChecked(true)
    if (!body || age <= 0 || warning) return
    setResult({ ...calculateIntake({ ...body, age, isMale: gender === 'male' }, activity, goal), goal })
  }
  return (
    <>
      <SectionHead title="营养摄入计算" />
      <Form onSubmit={calculate}>
        <BodyFields texts={entry} onChange={edit} isChecked={isChecked} />
        <LevelGroup label="日常活动量" levels={ACTIVITY_LEVELS} value={activity} onChange={setActivity} />
        <ChoiceGroup
          label="目标"
          showLabel
          className="grid-cols-3 large-text:grid-cols-1"
          value={goal}
          options={GOAL_OPTIONS}
          onChange={(chosen) => edit({ goal: chosen })}
        />
        {warning && (
          <p role="status" className="text-body">
            {warning}
          </p>
        )}
        <ErrorLine text={isChecked && age <= 0 ? '计算需要年龄，请先在资料里填写生日' : undefined} />
        <Button kind="primary" type="submit" icon={Flame}>
          计算热量缺口
        </Button>
      </Form>
      {result && (
        <ResultSection key={JSON.stringify(result)} title="每日建议">
          <DailyEnergy value={result.targetCalories} />
          <Facts
            className="mt-5"
            facts={[
              { name: '碳水 (Carbs)', value: result.macros.carbs, unit: 'g' },
              { name: '蛋白质 (Protein)', value: result.macros.protein, unit: 'g' },
              { name: '脂肪 (Fat)', value: result.macros.fat, unit: 'g' },
            ]}
          />
          <p className="nums mt-4 flex flex-wrap justify-between gap-x-4 text-small text-soft">
            <span>基础代谢 (BMR): {result.bmr}</span>
            <span>总消耗 (TDEE): {result.tdee}</span>
          </p>
        </ResultSection>
      )}
      <ScienceNote>
        推荐摄入量基于 Mifflin-St Jeor 公式计算基础代谢，并结合您的活动水平与目标（减脂-15% /
        增肌+10%）调整。三大营养素比例根据目标进行了优化配置。
      </ScienceNote>
    </>
  )
}
