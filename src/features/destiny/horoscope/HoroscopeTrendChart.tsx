import { LineChart } from '@/ui/charts/LineChart'
import type { Tint } from '@/ui/tint'
import type { FortuneAspect, HoroscopeTrendPoint } from './horoscopeScores'

export const ASPECTS: readonly { aspect: FortuneAspect; name: string; tint: Tint }[] = [
  { aspect: 'love', name: '爱情', tint: 'emotional' },
  { aspect: 'work', name: '事业', tint: 'azure' },
  { aspect: 'money', name: '财富', tint: 'gold' },
  { aspect: 'health', name: '健康', tint: 'jade' },
]

/** As the four lines often cross, touching a point shows all values of its day or month as text. */
export const HoroscopeTrendChart = ({ label, data }: { label: string; data: readonly HoroscopeTrendPoint[] }) => (
  <LineChart
    label={label}
    // Scores are never below 60; the rest keeps the lines off the bottom.
    domain={[40, 100]}
    height={220}
    format={(value) => `${value}%`}
    describe={(_, index) => ASPECTS.map(({ aspect, name }) => `${name}${data[index]![aspect]}`).join(' ')}
    series={ASPECTS.map(({ aspect, name, tint }) => ({
      name,
      tint,
      points: data.map((point) => ({ label: point.label, value: point[aspect] })),
    }))}
  />
)
