import type { BodyMetricStatus } from '@/services/wellness/bodyMetricStatus'
import type { Tint } from '@/ui/tint'

export const LEVEL_TINTS: Record<BodyMetricStatus['level'], Tint> = {
  normal: 'jade',
  caution: 'azure',
  warning: 'ochre',
  danger: 'cinnabar',
}
