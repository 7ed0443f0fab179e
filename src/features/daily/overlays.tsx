import { asPage, type OverlayTable, overlay, profileProps } from '@/blocks/overlays/overlay'

const fengshui = overlay(
  async () => (await import('./compass/FengShuiCompass')).FengShuiCompass,
  ({ onBack }) => ({ onBack }),
)

export const dailyOverlays = {
  fengshui,
  fengshui_page: asPage(fengshui),
  biorhythm: overlay(
    async () => (await import('./biorhythm/BiorhythmPage')).BiorhythmPage,
    ({ profile, onUpdateProfile, onBack, open }) => ({
      profile,
      onUpdateProfile,
      onBack,
      onOpenPrediction: () => open('biorhythm_prediction'),
    }),
  ),
  biorhythm_prediction: overlay(
    async () => (await import('./biorhythm/BiorhythmPredictionPage')).BiorhythmPredictionPage,
    profileProps,
    { back: 'pop' },
  ),
  dress: overlay(
    async () => (await import('./outfit/OutfitGuidePage')).OutfitGuidePage,
    ({ profile, useAIInterpretation, onBack }) => ({ profile, useAIInterpretation, onBack }),
  ),
  time_aware: overlay(
    async () => (await import('./time/TimeAwarePage')).TimeAwarePage,
    ({ profile, onUpdateProfile, onBack, open }) => ({
      profile,
      onUpdateProfile,
      onBack,
      onOpenFocus: () => open('focus_clock'),
      onOpenTasks: () => open('tasks'),
      onOpenHabit: () => open('habit'),
      onOpenGoals: () => open('goals'),
    }),
  ),
  countdown_events: overlay(
    async () => (await import('./countdown/CountdownEventsPage')).CountdownEventsPage,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  event_detail: overlay(
    async () => (await import('./festival/FestivalDetailPage')).FestivalDetailPage,
    ({ dayEvent, profile, useAIInterpretation, selectedAIModelId, onBack }) =>
      dayEvent ? { event: dayEvent, profile, useAIInterpretation, selectedAIModelId, onBack } : null,
  ),
  almanac: overlay(async () => (await import('./almanac/AlmanacPage')).AlmanacPage, profileProps),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof dailyOverlays> {}
}
