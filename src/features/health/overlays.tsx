import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const healthOverlays = {
  exercise_tracking: upcoming('运动记录'),
  health_action: upcoming('健康行动指南'),
  body_metrics: upcoming('身体指标'),
  physiology: upcoming('生理特性'),
  weight_trend_detail: upcoming('体重曲线', { back: 'pop' }),
  trends_old: overlay(
    async () => (await import('./trajectory/LifeEnergyTrajectoryScreen')).LifeEnergyTrajectoryScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onOpenWeightTrend: () => open('weight_trend_detail') }),
    { back: 'pop' },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healthOverlays> {}
}
