import { useState } from 'react'
import { hasSampleBirth } from '@/services/profile/samplePerson'
import { type Bounds, isWithin } from '@/services/wellness/bodyMetrics'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { ChoiceGroup, FieldPair, Form } from '@/ui/fields'
import { Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { parseNumber } from '@/utils/numbers'
import { calculateBodyIndex, getBmiBand, isCentrallyObese } from './calculators'
import { BodyFields, type CalculatorProps, MeasureField, ResultSection, readBody, ScienceNote } from './fields'

const AGE: Bounds = [1, 120]
const GIRTH_CM: Bounds = [30, 250]
const GENDER_OPTIONS = [
  { value: 'male', label: '男' },
  { value: 'female', label: '女' },
] as const

/** The field is optional: empty text is usable, an invalid number isn't. */
function readGirth(text: string): { isUsable: boolean; girth?: number } {
  if (!text.trim()) return { isUsable: true }
  const girth = parseNumber(text)
  return isWithin(girth, GIRTH_CM) ? { isUsable: true, girth } : { isUsable: false }
}

export function BodyIndexCalculator({ profile, initialHeight, initialWeight }: CalculatorProps) {
  const [texts, setTexts] = useState({
    height: initialHeight,
    weight: initialWeight,
    age: hasSampleBirth(profile) ? '' : String(profile.age || ''),
    waist: '',
    hip: '',
  })
  const [gender, setGender] = useState(profile.gender ?? 'male')
  const [isChecked, setIsChecked] = useState(false)
  const [result, setResult] = useState<ReturnType<typeof calculateBodyIndex>>()
  const bindField = (name: 'age' | 'waist' | 'hip') => ({
    value: texts[name],
    onChange: (text: string) => setTexts((current) => ({ ...current, [name]: text })),
    isChecked,
  })

  const calculate = () => {
    setIsChecked(true)
    const body = readBody(texts)
    const age = parseNumber(texts.age)
    const waist = readGirth(texts.waist)
    const hip = readGirth(texts.hip)
    if (!body || !isWithin(age, AGE) || !waist.isUsable || !hip.isUsable) return
    setResult(calculateBodyIndex({ ...body, age, isMale: gender === 'male' }, { waist: waist.girth, hip: hip.girth }))
  }
  return (
    <>
      <SectionHead title="基础数据输入" />
      <Form onSubmit={calculate}>
        <BodyFields
          texts={texts}
          onChange={(body) => setTexts((current) => ({ ...current, ...body }))}
          isChecked={isChecked}
        />
        <div className="grid grid-cols-2 items-end gap-5 large-text:grid-cols-1">
          <MeasureField label="年龄" required limits={AGE} {...bindField('age')} />
          <ChoiceGroup label="性别" value={gender} options={GENDER_OPTIONS} onChange={setGender} />
        </div>
        <FieldPair>
          <MeasureField label="腰围 (cm, 选填)" placeholder="选填" limits={GIRTH_CM} {...bindField('waist')} />
          <MeasureField label="臀围 (cm, 选填)" placeholder="选填" limits={GIRTH_CM} {...bindField('hip')} />
        </FieldPair>
        <Button kind="primary" type="submit">
          开始计算
        </Button>
      </Form>
      {result && <Result key={JSON.stringify(result)} {...result} isMale={gender === 'male'} />}
      <ScienceNote>
        BMI (身体质量指数) 是衡量人体胖瘦程度的标准；体脂率使用 Deurenberg 公式估算，仅供参考；腰臀比 (WHR)
        是反映腹部脂肪堆积的指标。建议结合定期体检数据进行综合评估。
      </ScienceNote>
    </>
  )
}

type ResultProps = ReturnType<typeof calculateBodyIndex> & { isMale: boolean }

function Result({ bmi, idealWeight, bodyFat, bmr, whr, isMale }: ResultProps) {
  const band = getBmiBand(bmi)
  return (
    <ResultSection title="计算结果" note="基于您的身体数据">
      <Facts
        columns={2}
        facts={[
          { name: 'BMI 指数', value: bmi, unit: band.label, tint: band.tint, leads: true },
          { name: '理想体重', value: idealWeight, unit: 'kg', note: '标准参考值' },
          { name: '体脂率 (估算)', value: bodyFat, unit: '%', note: 'Deurenberg公式' },
          { name: '基础代谢 BMR', value: bmr, unit: 'kcal/day' },
        ]}
      />
      {whr !== undefined && (
        <p className="mt-6 flex flex-wrap items-baseline gap-x-3 border-line border-t pt-4 text-small">
          <span className="text-soft">腰臀比 (WHR)</span>
          <Figure size="heading">{whr}</Figure>
          {isCentrallyObese(whr, isMale) ? (
            <span className="text-cinnabar">中心性肥胖风险</span>
          ) : (
            <span className="text-jade">正常范围</span>
          )}
          <span className="basis-full text-faint text-label">参考: 男&lt;0.9, 女&lt;0.85</span>
        </p>
      )}
    </ResultSection>
  )
}
