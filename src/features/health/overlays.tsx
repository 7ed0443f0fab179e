import { asPage, type OverlayTable, overlay } from '@/blocks/overlays/overlay'

const loadBodyMetrics = async () => (await import('./body/BodyMetricsScreen')).BodyMetricsScreen
const bodyMetrics = overlay(loadBodyMetrics, ({ profile, onBack, open }) => ({
  profile,
  onBack,
  onOpenWeightTrend: () => open('weight_trend_detail'),
}))

export const healthOverlays = {
  exercise_tracking: overlay(
    async () => (await import('./exercise/ExerciseTrackingScreen')).ExerciseTrackingScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
  ),
  health_action: overlay(
    async () => (await import('./actions/HealthActionGuideScreen')).HealthActionGuideScreen,
    ({ profile, onUpdateProfile, onBack, open }) => ({
      profile,
      onUpdateProfile,
      onBack,
      onOpenSurvey: () => open('health_action_survey'),
    }),
  ),
  health_action_survey: overlay(
    async () => (await import('./actions/HealthActionSurvey')).HealthActionSurvey,
    ({ profile, onBack }) => ({ profile, onBack }),
    { back: 'pop', fullHeight: true },
  ),
  body_metrics: bodyMetrics,
  body_metrics_page: asPage(bodyMetrics),
  /** Opened from the profile, and therefore also updates its blood type. */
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
  /** Despite its id, this is the current screen. */
  trends_old: overlay(
    async () => (await import('./trajectory/LifeEnergyTrajectoryScreen')).LifeEnergyTrajectoryScreen,
    ({ profile, onUpdateProfile, onBack, open }) => ({
      profile,
      onUpdateProfile,
      onBack,
      onOpenWeightTrend: () => open('weight_trend_detail'),
    }),
    { back: 'pop' },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healthOverlays> {}
}
