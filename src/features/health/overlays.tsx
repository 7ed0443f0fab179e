import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

const loadBodyMetrics = async () => (await import('./body/BodyMetricsScreen')).BodyMetricsScreen

export const healthOverlays = {
  exercise_tracking: upcoming('运动记录'),
  health_action: upcoming('健康行动指南'),
  body_metrics: overlay(loadBodyMetrics, ({ profile, onBack, open }) => ({
    profile,
    onBack,
    onOpenWeightTrend: () => open('weight_trend_detail'),
  })),
  physiology: overlay(loadBodyMetrics, ({ profile, onUpdateProfile, onBack, open }) => ({
    profile,
    onBack,
    onOpenWeightTrend: () => open('weight_trend_detail'),
    onUpdateProfile: (fields) => onUpdateProfile((current) => ({ ...current, ...fields })),
  })),
  weight_trend_detail: overlay(
    async () => (await import('./weight/WeightTrendScreen')).WeightTrendScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  trends_old: upcoming('人生趋势', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healthOverlays> {}
}
