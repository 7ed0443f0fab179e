import { LineChart } from '@/ui/charts/LineChart'
import type { ZodiacTrendPoint } from './animalDay'

export const TREND_LINES = [
  { field: 'energy', name: '能量指数', tint: 'azure' },
  { field: 'money', name: '财运趋势', tint: 'ochre' },
  { field: 'career', name: '事业趋势', tint: 'jade' },
] as const

/** The three values of the last days. Touching a day shows its values as text. */
export const ZodiacTrendChart = ({ points }: { points: readonly ZodiacTrendPoint[] }) => (
  <LineChart
    label="近7日能量趋势"
    height={176}
    domain={[0, 100]}
    series={TREND_LINES.map(({ field, name, tint }) => ({
      name,
      tint,
      // Money and career often run close together, so they differ by more than their colours.
      secondary: field === 'money',
      points: points.map((point) => ({ label: point.label, value: point[field] })),
    }))}
    format={(value) => `${value}%`}
    // 能量85% 财运70% 事业70%
    describe={(_, index) =>
      TREND_LINES.map(({ field, name }) => `${name.slice(0, 2)}${points[index]![field]}%`).join(' ')
    }
  />
)
