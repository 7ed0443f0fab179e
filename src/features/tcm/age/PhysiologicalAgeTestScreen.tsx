import { useState } from 'react'
import { SampleDataNotice } from '@/blocks/profile/SampleDataNotice'
import { ReadingAdvice } from '@/blocks/wellness/ReadingAdvice'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { adviseBodyMetric } from '@/services/wellness/criticalReadings'
import {
  getLatestPhysAgeRecord,
  resolvePhysiologicalAge,
  SENIOR_AGE,
  SENIOR_NOTE,
  savePhysAgeRecord,
} from '@/services/wellness/physiologicalAge'
import { bringIntoView } from '@/ui/bringIntoView'
import { Button } from '@/ui/buttons'
import { Form, NumberField } from '@/ui/fields'
import { Bar, Chip, Figure } from '@/ui/measures'
import { toast } from '@/ui/notices'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { EmptyState, ErrorLine } from '@/ui/states'
import { getDateKey } from '@/utils/days'
import { parseNumber } from '@/utils/numbers'
import {
  computePhysiologicalAge,
  FITNESS_ITEMS,
  type FitnessInputs,
  type FitnessItem,
  type FitnessResult,
} from './fitnessAge'

/** The texts in the fields, by `FitnessItem.input`. */
type Texts = Partial<Record<string, string>>

/**
 * Measurements without a result yet, kept while the page is closed. Not a `createDraft`, as the fields begin with the
 * measurements of today's test if there was one.
 */
let unfinished: Texts = {}

const toTexts = (inputs: FitnessInputs): Texts =>
  Object.fromEntries(FITNESS_ITEMS.map(({ input }) => [input, String(inputs[input] ?? '')]))
const toInputs = (texts: Texts): FitnessInputs =>
  Object.fromEntries(FITNESS_ITEMS.map(({ input }) => [input, parseNumber(texts[input] ?? '') ?? null]))

/** `undefined` if a measurement is missing, or if the age is unknown, which is saved as 0. */
const computeResult = (age: number, inputs: FitnessInputs) =>
  age > 0 ? computePhysiologicalAge(age, inputs) : undefined

/** The measurements of today's test; `undefined` if there was none, or if its result can't be shown. */
function readTodaysTexts(age: number): Texts | undefined {
  const latest = getLatestPhysAgeRecord()
  if (latest?.date !== getDateKey() || !latest.inputs) return undefined
  return computeResult(age, latest.inputs) && toTexts(latest.inputs)
}

type PhysiologicalAgeTestScreenProps = { profile: UserProfile; onUpdateProfile: UpdateProfile; onBack: () => void }

/** Five fitness tests at home with a ruler and a stopwatch. Each weak result adds years to the physiological age. */
export function PhysiologicalAgeTestScreen({ profile, onUpdateProfile, onBack }: PhysiologicalAgeTestScreenProps) {
  const { age } = profile
  const [todaysTexts] = useState(() => readTodaysTexts(age))
  const [step, setStep] = useState<'intro' | 'input' | 'result'>(todaysTexts ? 'result' : 'intro')
  const [texts, setTexts] = useState(todaysTexts ?? unfinished)
  const result = computeResult(age, toInputs(texts))

  const enter = (input: string, text: string) => {
    unfinished = { ...texts, [input]: text }
    setTexts(unfinished)
  }
  const finish = async () => {
    // `Measurements` has checked the numbers, so only the age can be missing.
    if (!result) return '计算需要年龄，请先在资料里填写生日'
    // The record has the age of the profile, and not the rounded one.
    const { safeAge: _, ...outcome } = result
    const test = { date: getDateKey(), actualAge: age, inputs: toInputs(texts), ...outcome }
    if (!(await alertIfNotSaved(savePhysAgeRecord(test), INPUT_STAYS))) return ''
    unfinished = {}
    onUpdateProfile((current) => ({ ...current, physiologicalAge: resolvePhysiologicalAge(current.age) }))
    setStep('result')
    toast('记录已保存！')
    return ''
  }
  const repeat = () => {
    // If the user has begun to repeat the test before, continues with those measurements.
    setTexts({ ...texts, ...unfinished })
    setStep('input')
  }
  return (
    <PageFrame title="Longevity Test" subtitle="Biological Age Tracker" onBack={onBack}>
      <SampleDataNotice profile={profile} onUpdateProfile={onUpdateProfile} subject="生理年龄" />
      {step === 'intro' && <Intro onStart={() => setStep('input')} />}
      {step === 'input' && <Measurements texts={texts} onEnter={enter} onFinish={finish} />}
      {step === 'result' && result && <Result {...result} texts={texts} onRepeat={repeat} />}
    </PageFrame>
  )
}

const PREPARATIONS = ['一把直尺 (30cm)', '秒表 (手机自带)', '瑜伽垫或舒适地面', '伸手可扶的墙或稳固的椅子']

const Intro = ({ onStart }: { onStart: () => void }) => (
  <>
    <h2 className="mt-8 font-display font-semibold text-title">生理年龄自测</h2>
    <p className="mt-2 text-body text-soft">基于平衡、反应、心肺等5大维度，科学评估您的身体真实年龄。</p>
    <div className="facts-grid mt-8 border-line border-b">
      <div>
        <h3 className="text-faint text-label">准备工作</h3>
        <ul className="mt-2 grid gap-1 text-small">
          {PREPARATIONS.map((text) => (
            <li key={text}>{text}</li>
          ))}
        </ul>
      </div>
      <div>
        <h3 className="text-faint text-label">测试耗时</h3>
        <p className="mt-2">
          <Figure size="display">~5</Figure> <span className="text-faint text-small">MIN</span>
        </p>
      </div>
    </div>
    <Button kind="primary" className="mt-8 w-full" onClick={onStart}>
      开始测试
    </Button>
    <p className="mt-4 text-center text-faint text-label">测试结果仅供参考，若感到不适请立即停止。</p>
  </>
)

type MeasurementsProps = {
  texts: Texts
  onEnter: (input: string, text: string) => void
  /** Resolves to the error message to show, or to an empty string. */
  onFinish: () => Promise<string>
}

function Measurements({ texts, onEnter, onFinish }: MeasurementsProps) {
  const [problem, setProblem] = useState('')
  const isEmpty = ({ input }: { input: string }) => !texts[input]?.trim()
  const isInvalid = ({ input }: { input: string }) => parseNumber(texts[input] ?? '') === undefined
  const finish = async () => {
    if (FITNESS_ITEMS.some(isInvalid)) return setProblem('请先改正标出的数字')
    setProblem(await onFinish())
  }
  return (
    <section className="mt-8">
      <SectionHead title="请输入测试数据" />
      <Form onSubmit={finish}>
        {FITNESS_ITEMS.map((item) => (
          <div key={item.input}>
            <NumberField
              label={item.label}
              note={item.target}
              unit={item.unit}
              placeholder={item.placeholder}
              // The number keys of an iPhone have no minus sign.
              inputMode={item.input === 'flexibilityCm' ? 'text' : 'decimal'}
              required
              value={texts[item.input] ?? ''}
              error={!isEmpty(item) && isInvalid(item) ? '请填写数字' : undefined}
              onChange={(text) => {
                setProblem('')
                onEnter(item.input, text)
              }}
            />
            {item.metric && <ReadingAdvice metric={item.metric} text={texts[item.input] ?? ''} className="mt-3" />}
          </div>
        ))}
        <ErrorLine text={problem} />
        <Button
          kind="primary"
          type="submit"
          // The form doesn't call `onSubmit` while a field is empty.
          onClick={() => setProblem(FITNESS_ITEMS.some(isEmpty) ? '请填写所有测试项数据' : '')}
        >
          生成生理年龄报告
        </Button>
      </Form>
    </section>
  )
}

/** Shortens the bar of an item: 10 added years leave 30 %. */
const PERCENT_PER_ADDED_YEAR = 7

type ResultProps = FitnessResult & { texts: Texts; onRepeat: () => void }

function Result({ safeAge, physiologicalAge, totalDeltaYears, adjustments, texts, onRepeat }: ResultProps) {
  const advise = ({ metric, input }: FitnessItem) => metric && adviseBodyMetric(metric, texts[input])
  const isWeak = (item: FitnessItem) => adjustments[item.adjustment]! > 0 || !!advise(item)
  const weakItems = FITNESS_ITEMS.filter(isWeak)
  // A critical reading needs a doctor, not an exercise.
  const habits = weakItems.flatMap((item) => (advise(item) ? [] : item.habits))
  return (
    <>
      <section className="mt-8">
        <h2 ref={bringIntoView} className="scroll-mt-20 text-faint text-label">
          Physiological Age
        </h2>
        <p className="mt-3">
          <Figure size="display">{physiologicalAge}</Figure> <span className="text-soft">岁</span>
        </p>
        <p className="mt-4 flex flex-wrap gap-2">
          <Chip>实际年龄 {safeAge}岁</Chip>
          {weakItems.length === 0 && <Chip tint="jade">状态极佳</Chip>}
          {totalDeltaYears > 0 && <Chip tint="ochre">需改善 +{totalDeltaYears}</Chip>}
        </p>
        {safeAge >= SENIOR_AGE && <p className="mt-3 text-small text-soft">{SENIOR_NOTE}</p>}
        <ul className="mt-8 grid grid-cols-5 gap-3 large-text:grid-cols-2">
          {FITNESS_ITEMS.map((item) => (
            <li key={item.name} className="text-label text-soft">
              {item.name}
              <Bar
                percent={100 - adjustments[item.adjustment]! * PERCENT_PER_ADDED_YEAR}
                tint={isWeak(item) ? 'ochre' : 'jade'}
                label={isWeak(item) ? `${item.name}偏弱` : `${item.name}良好`}
                className="mt-2"
              />
            </li>
          ))}
        </ul>
        {weakItems.map((item) => (
          <ErrorLine key={item.name} text={advise(item)} className="mt-6" />
        ))}
      </section>
      <section className="mt-section">
        {weakItems.length === 0 && (
          <EmptyState
            emblem="健"
            heading="完美状态！"
            text="您的各项指标均处于最佳水平。请继续保持当前的运动与生活习惯，每3个月进行一次复测。"
          />
        )}
        {habits.length > 0 && (
          <>
            <SectionHead title="每日5分钟微习惯清单">
              <span className="text-faint text-label">针对弱项定制</span>
            </SectionHead>
            <Rows as="ul">
              {habits.map(({ category, title, text, caution, benefit, icon: Icon }) => (
                <Row as="li" key={title} className="items-start!">
                  <Icon size={20} className="mt-1 text-faint" />
                  <div className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
                    <h3 className="flex flex-wrap items-center gap-x-2">
                      {title}
                      <Chip>{category}</Chip>
                    </h3>
                    <p className="mt-1 text-small text-soft">{text}</p>
                    {caution && <p className="mt-1 text-ochre text-small">{caution}</p>}
                    <p className="mt-1 text-jade text-label">{benefit}</p>
                  </div>
                </Row>
              ))}
            </Rows>
          </>
        )}
      </section>
      <Button className="mt-8 w-full" onClick={onRepeat}>
        重新测试
      </Button>
    </>
  )
}
