import { useMemo, useState } from 'react'
import { type DietLogEntry, type Nutrients, summarizeDietDay } from '@/services/wellness/dietLog'
import { LineChart } from '@/ui/charts/LineChart'
import { Tabs } from '@/ui/fields'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { type Tint, tintStyle } from '@/ui/tint'
import { getDateKeyRange } from '@/utils/days'
import { toggleListItem } from '@/utils/lists'

const RANGES = [
  { id: 'week', label: '周' },
  { id: 'month', label: '月' },
] as const
type Range = (typeof RANGES)[number]['id']
const RANGE_DAYS: Readonly<Record<Range, number>> = { week: 7, month: 30 }

type Series = { id: keyof Nutrients; name: string; tint: Tint; format: (amount: number) => string }

const SERIES: readonly Series[] = [
  { id: 'calories', name: '热量', tint: 'water', format: (amount) => `${amount}kcal` },
  { id: 'protein', name: '蛋白质', tint: 'fire', format: (amount) => `P:${amount}g` },
  { id: 'fat', name: '脂肪', tint: 'earth', format: (amount) => `F:${amount}g` },
  { id: 'carbs', name: '碳水', tint: 'physical', format: (amount) => `C:${amount}g` },
]

type NutritionTrendProps = {
  log: readonly DietLogEntry[]
  dateKey: string
  onSelect: (dateKey: string) => void
}

/** The week or month up to the selected day. */
export function NutritionTrend({ log, dateKey, onSelect }: NutritionTrendProps) {
  const [range, setRange] = useState<Range>('week')
  const [chosen, setChosen] = useState<readonly Series['id'][]>(['calories', 'protein'])
  const days = useMemo(
    () => getDateKeyRange(dateKey, RANGE_DAYS[range]).map((day) => getNutritionDay(log, day)),
    [log, dateKey, range],
  )
  const series = SERIES.filter(({ id }) => chosen.includes(id))
  const highest = Math.max(1, ...series.flatMap(({ id }) => days.map((day) => day[id])))
  const toggle = (id: Series['id']) => {
    const next = toggleListItem(chosen, id)
    // At least one curve stays.
    if (next.length > 0) setChosen(next)
  }
  return (
    <section className="mt-section">
      <SectionHead title="营养趋势" />
      <Tabs label="时间范围" value={range} tabs={RANGES} onChange={setRange} />
      <div role="group" aria-label="显示的曲线" className="my-4 grid grid-cols-4 gap-2 large-text:grid-cols-2">
        {SERIES.map(({ id, name, tint }) => (
          <button
            key={id}
            type="button"
            className="choice px-1"
            style={tintStyle(tint)}
            aria-pressed={chosen.includes(id)}
            onClick={() => toggle(id)}
          >
            <i className="size-1.5 flex-none rounded-full bg-(--tint)" />
            {name}
          </button>
        ))}
      </div>
      <LineChart
        label={`最近 ${days.length} 天的${series.map(({ name }) => name).join('、')}`}
        series={series.map(({ id, name, tint }) => ({
          name,
          tint,
          points: days.map((day) => ({ label: day.label, value: day[id] })),
        }))}
        domain={[0, highest]}
        height={160}
        describe={(_, index) => series.map(({ id, format }) => format(days[index]![id])).join(' ')}
      />
      <Rows className="mt-3 max-h-[min(20rem,50dvh)] overflow-y-auto overscroll-contain border-line border-y">
        {days.toReversed().map((day) => (
          <Row
            as="button"
            key={day.dateKey}
            className="nums min-h-touch gap-x-3 gap-y-0 py-2 text-label text-soft"
            aria-current={day.dateKey === dateKey ? 'date' : undefined}
            onClick={() => onSelect(day.dateKey)}
          >
            <span className={day.dateKey === dateKey ? 'text-gold' : ''}>{day.label}</span>
            {SERIES.map(({ id, format }) => (
              <span key={id} className={`flex-1 whitespace-nowrap text-right ${id === 'calories' ? 'text-paper' : ''}`}>
                {format(day[id])}
              </span>
            ))}
          </Row>
        ))}
      </Rows>
    </section>
  )
}

type NutritionDay = Nutrients & { dateKey: string; label: string }

function getNutritionDay(log: readonly DietLogEntry[], dateKey: string): NutritionDay {
  const { caloriesEstimate, proteinEstimate, fatEstimate, carbsEstimate } = summarizeDietDay(log, dateKey)
  return {
    dateKey,
    label: dateKey.slice(5),
    calories: caloriesEstimate,
    protein: proteinEstimate,
    fat: fatEstimate,
    carbs: carbsEstimate,
  }
}
