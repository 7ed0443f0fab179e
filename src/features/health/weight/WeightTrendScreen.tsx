import { Download, Trash2, Upload } from 'lucide-react'
import { memo, useState } from 'react'
import {
  bodyMetrics,
  calcBodyMetricsBmi,
  getBodySize,
  isWithin,
  UNDERWEIGHT_BMI,
  WEIGHT_KG,
} from '@/services/wellness/bodyMetrics'
import {
  clearDeletedWeight,
  copyNewestWeight,
  findNewestWeight,
  toTargetKg,
  type WeightEntry,
  weightTrendStore,
} from '@/services/wellness/weightTrend'
import { AfterFirstPaint } from '@/ui/AfterFirstPaint'
import { Button, IconButton } from '@/ui/buttons'
import { LineChart } from '@/ui/charts/LineChart'
import { deleteRecord } from '@/ui/deletion'
import { Facts } from '@/ui/Facts'
import { Form, Tabs, TextField } from '@/ui/fields'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { useWhileInView } from '@/ui/hooks/useWhileInView'
import { Figure } from '@/ui/measures'
import { toast } from '@/ui/notices'
import { PageFooter, PageFrame, SectionHead } from '@/ui/PageFrame'
import { PageMenu } from '@/ui/PageMenu'
import { LongRows, Row, RowText } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { EmptyState } from '@/ui/states'
import { parseNumber, roundTo } from '@/utils/numbers'
import { HEALTH_DATA_NOTE } from '../dataNote'
import { AddWeight } from './AddWeight'
import { IMPOSSIBLE_WEIGHT } from './texts'
import { computeWeeklyLoss, pickLastDays } from './weightCurve'
import { exportWeights, importWeights } from './weightFiles'

const RANGES = [
  { id: '7', label: '近7日' },
  { id: '30', label: '近30日' },
] as const

const withoutYear = (dateKey: string) => dateKey.slice(5)

export function WeightTrendScreen({ onBack }: { onBack: () => void }) {
  const entries = useStored(weightTrendStore.entries)
  const { heightCm, weightKg } = getBodySize(useStored(bodyMetrics))
  const [range, setRange] = useState<(typeof RANGES)[number]['id']>('7')
  const today = useToday()
  const target = useTarget(heightCm)
  // Copies the newest weight to the body metrics on leaving the screen or the app, which the system may then end.
  useWhileInView(() => copyNewestWeight)

  const [first, last] = [entries[0], findNewestWeight(entries, today)]
  const current = last?.weightKg ?? weightKg
  const bmi = calcBodyMetricsBmi(current, heightCm)
  const shown = pickLastDays(entries, Number(range), today)
  return (
    <PageFrame
      title="体重曲线"
      onBack={onBack}
      actions={
        <PageMenu
          entries={[
            { icon: Upload, label: '导入数据', run: importWeights },
            { icon: Download, label: '导出数据', run: exportWeights },
          ]}
        />
      }
    >
      <Facts
        columns={2}
        className="pt-6"
        facts={[
          describeWeeklyLoss(computeWeeklyLoss(shown), bmi),
          { name: '当前 BMI', value: bmi || '--', note: '健康区间 18.5 - 23.9' },
          {
            name: '今日体重',
            value: current ?? '--',
            unit: 'kg',
            note: last && last.dateKey !== today && `最近记录 ${last.dateKey}`,
            leads: true,
          },
          { name: '初始体重', value: first?.weightKg ?? weightKg ?? '--', unit: 'kg', note: first?.dateKey },
        ]}
      />
      <TargetForm {...target} />
      <AddWeight heightCm={heightCm} />
      <section className="mt-section">
        <SectionHead title="体重/BMI 曲线" />
        <Tabs label="曲线范围" value={range} tabs={RANGES} onChange={setRange} />
        {/* The `key` deselects a tapped point, whose index would belong to another day. */}
        <Curves key={range} entries={shown} heightCm={heightCm} targetKg={parseNumber(target.text)} />
        <p className="mt-3 text-faint text-label">建议每天同一时间记录体重</p>
      </section>
      <AfterFirstPaint>
        <section className="mt-section">
          <SectionHead title="每日记录" subtitle="History" />
          <LongRows
            items={entries.toReversed()}
            draw={(entry) => <EntryRow key={entry.id} entry={entry} heightCm={heightCm} />}
          />
          {entries.length === 0 && <EmptyState emblem="衡" heading="暂无记录，开启你的健康之旅" />}
        </section>
        <PageFooter lines={['Local Storage', HEALTH_DATA_NOTE]} />
      </AfterFirstPaint>
    </PageFrame>
  )
}

const describeWeeklyLoss = (loss: number, bmi: number) => ({
  name: loss < 0 ? '增重速率' : '减重速率',
  value: Math.abs(loss).toFixed(1),
  unit: 'kg',
  note: (
    <>
      平均每周变化
      {loss >= 0 && (
        <span className="block">{bmi && bmi < UNDERWEIGHT_BMI ? '体重偏轻，不宜再减' : '推荐 0.3-1kg / 周'}</span>
      )}
    </>
  ),
})

const HEALTHY_BMI = 22

/** The target weight: as typed, or the saved one, or a suggestion for a healthy BMI. */
function useTarget(heightCm: number | undefined) {
  const saved = toTargetKg(useStored(weightTrendStore.target))
  const [typed, setTyped] = useState<string>()
  const suggested = heightCm && roundTo(HEALTHY_BMI * (heightCm / 100) ** 2, 1)
  const text = typed ?? String(saved ?? suggested ?? '')
  return { text, onType: setTyped }
}

function TargetForm({ text, onType }: { text: string; onType: (text: string) => void }) {
  const [problem, setProblem] = useState('')
  const save = async () => {
    const weight = parseNumber(text)
    if (!isWithin(weight, WEIGHT_KG)) return setProblem(IMPOSSIBLE_WEIGHT)
    if (await alertIfNotSaved(weightTrendStore.setTargetWeight(weight), INPUT_STAYS)) toast('目标体重已保存')
  }
  return (
    <Form onSubmit={save} className="mt-5">
      {/* Not `NumberField`, which has no room for the button beside the unit. */}
      <TextField
        label="目标体重"
        required
        inputMode="decimal"
        autoComplete="off"
        value={text}
        error={problem}
        onChange={(typed) => {
          setProblem('')
          onType(typed)
        }}
        unit="kg"
        end={
          <Button kind="link" type="submit">
            保存目标
          </Button>
        }
      />
    </Form>
  )
}

type CurvesProps = { entries: readonly WeightEntry[]; heightCm: number | undefined; targetKg: number | undefined }

/** Two charts, as weight and BMI have different scales. */
function Curves({ entries, heightCm, targetKg }: CurvesProps) {
  if (entries.length === 0) return <p className="py-6 text-small text-soft">这段时间还没有记录体重。</p>
  const weights = entries.map(({ weightKg }) => weightKg)
  const domain: [number, number] = [Math.min(...weights) - 1, Math.max(...weights) + 1]
  const toPoints = (read: (entry: WeightEntry) => number | undefined) =>
    entries.map((entry) => ({ label: withoutYear(entry.dateKey), value: read(entry) }))
  return (
    <div className="mt-4 grid gap-4">
      <figure>
        <figcaption className="text-label text-soft">体重</figcaption>
        <LineChart
          label="体重走势"
          series={[{ name: '体重', tint: 'jade', points: toPoints(({ weightKg }) => weightKg) }]}
          domain={domain}
          height={148}
          describe={(weightKg) => `${weightKg} kg`}
          limits={isWithin(targetKg, domain) ? [{ value: targetKg, label: '目标体重' }] : []}
        />
      </figure>
      <figure>
        <figcaption className="text-label text-soft">BMI</figcaption>
        <LineChart
          label="BMI 走势"
          series={[
            {
              name: 'BMI',
              tint: 'azure',
              secondary: true,
              points: toPoints((entry) => getBmi(entry, heightCm) || undefined),
            },
          ]}
          height={96}
          describe={(bmi) => `BMI ${bmi}`}
        />
      </figure>
    </div>
  )
}

const getBmi = (entry: WeightEntry, heightCm: number | undefined) =>
  calcBodyMetricsBmi(entry.weightKg, entry.heightCm ?? heightCm)

type EntryRowProps = { entry: WeightEntry; heightCm: number | undefined }

/** Memoized: with a year of entries, each digit typed as the target would re-render them all. */
const EntryRow = memo(function EntryRow({ entry, heightCm }: EntryRowProps) {
  const { dateKey, weightKg } = entry
  const bmi = getBmi(entry, heightCm)
  const name = `${dateKey} ${weightKg} kg`
  const afterUndoExpired = () => clearDeletedWeight(entry)
  const afterUndo = copyNewestWeight
  return (
    <Row as="li">
      <Spoken text={`${name}，BMI ${bmi || '--'}`}>
        <RowText note={bmi ? `BMI ${bmi} Calculated` : 'BMI --'}>
          <span className="nums">{dateKey}</span>
        </RowText>
        <span className="whitespace-nowrap">
          <Figure size="heading">{weightKg}</Figure>
          <span className="ml-1 text-faint text-small">kg</span>
        </span>
      </Spoken>
      <IconButton
        icon={Trash2}
        label={`删除 ${name}`}
        title="删除"
        size={18}
        className="at-edge"
        onClick={() => deleteRecord(weightTrendStore.entries, entry, name, afterUndoExpired, afterUndo)}
      />
    </Row>
  )
})
