import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const healthOverlays = {
  exercise_tracking: overlay(
    async () => (await import('./exercise/ExerciseTrackingScreen')).ExerciseTrackingScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
  ),
  health_action: overlay(
    async () => (await import('./actions/HealthActionGuideScreen')).HealthActionGuideScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onOpenSurvey: () => open('health_action_survey') }),
  ),
  health_action_survey: overlay(
    async () => (await import('./actions/HealthActionSurvey')).HealthActionSurvey,
    ({ profile, onBack }) => ({ profile, onBack }),
    { back: 'pop', fullHeight: true },
  ),
  body_metrics: upcoming('身体指标'),
  physiology: upcoming('生理特性'),
  weight_trend_detail: upcoming('体重曲线', { back: 'pop' }),
  trends_old: upcoming('人生趋势', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healthOverlays> {}
}
