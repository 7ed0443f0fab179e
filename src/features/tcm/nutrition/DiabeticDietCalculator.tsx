import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { Form } from '@/ui/fields'
import { SectionHead } from '@/ui/PageFrame'
import { calculateDiabeticDiet, LABOUR_INTENSITY_LEVELS } from './calculators'
import {
  BodyFields,
  type CalculatorProps,
  DailyEnergy,
  LevelGroup,
  ResultSection,
  readBody,
  ScienceNote,
} from './fields'

const FOOD_GROUPS = [
  { id: 'grain', name: '谷薯类 (Grain)' },
  { id: 'veg', name: '蔬菜 (Veg)' },
  { id: 'fruit', name: '水果 (Fruit)' },
  { id: 'meat', name: '肉蛋类 (Meat)' },
  { id: 'milk', name: '奶制品 (Milk)' },
  { id: 'oil', name: '油脂 (Oil)' },
] as const

/** The value in `LABOUR_INTENSITY_LEVELS` that is selected at first. */
const LIGHT_WORK = 30

export function DiabeticDietCalculator({ initialHeight, initialWeight }: CalculatorProps) {
  const [texts, setTexts] = useState({ height: initialHeight, weight: initialWeight })
  const [intensity, setIntensity] = useState(LIGHT_WORK)
  const [isChecked, setIsChecked] = useState(false)
  const [plan, setPlan] = useState<ReturnType<typeof calculateDiabeticDiet>>()

  const calculate = () => {
    setIsChecked(true)
    const body = readBody(texts)
    if (body) setPlan(calculateDiabeticDiet(body, intensity))
  }
  return (
    <>
      <SectionHead title="糖尿病饮食计算" />
      <Form onSubmit={calculate}>
        <BodyFields texts={texts} onChange={setTexts} isChecked={isChecked} />
        <LevelGroup label="劳动强度" levels={LABOUR_INTENSITY_LEVELS} value={intensity} onChange={setIntensity} />
        <Button kind="primary" type="submit">
          生成饮食方案
        </Button>
      </Form>
      {plan && (
        <ResultSection key={JSON.stringify(plan)} title="每日热量建议">
          {plan.distribution ? (
            <>
              <DailyEnergy value={plan.dailyCalories} />
              <p className="nums mt-4 flex flex-wrap justify-between gap-x-4 text-small text-soft">
                <span>理想体重: {plan.idealWeight} kg</span>
                <span>总交换份: {plan.exchangeUnits} 份</span>
              </p>
              <h3 className="mt-6 text-small text-soft">推荐食物交换份 (每份90kcal)</h3>
              <Facts
                columns={3}
                className="mt-4"
                facts={FOOD_GROUPS.map(({ id, name }) => ({ name, value: plan.distribution![id], unit: '份' }))}
              />
              <p className="mt-4 text-faint text-label">
                一份约为：米面（生重）25 g，蔬菜 500 g，水果 200 g，瘦肉 50 g 或鸡蛋 1 个，牛奶 160 ml，油 10 g。
              </p>
            </>
          ) : (
            <p className="text-small text-soft">这个身高算出的总量太少，公式给不出食物分配，请向医生或营养师咨询。</p>
          )}
        </ResultSection>
      )}
      <ScienceNote>
        基于标准体重与劳动强度计算每日总热量，并按糖尿病饮食指南分配食物交换份。每份食物提供约90千卡热量。建议少食多餐，定时定量。
      </ScienceNote>
    </>
  )
}
