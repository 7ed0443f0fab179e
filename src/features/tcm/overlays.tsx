import { number, object, optional, string } from 'valibot'
import { asPage, type OverlayTable, overlay, profileProps } from '@/blocks/overlays/overlay'

// These screens have two ids: the first goes back to the home screen, the second (`asPage`) to the previous page.
const physiologicalAgeTest = overlay(
  async () => (await import('./age/PhysiologicalAgeTestScreen')).PhysiologicalAgeTestScreen,
  profileProps,
)
const thirtySixPalaces = overlay(
  async () => (await import('./hexagrams/ThirtySixPalacesScreen')).ThirtySixPalacesScreen,
  ({ onBack }) => ({ onBack }),
)
const meridianClock = overlay(
  async () => (await import('./meridians/MeridianClockScreen')).MeridianClockScreen,
  ({ profile, onBack }) => ({ profile, onBack }),
)

export const tcmOverlays = {
  life_atlas: overlay(
    async () => (await import('./atlas/LifeAtlasScreen')).LifeAtlasScreen,
    ({ profile, onUpdateProfile, onBack, open }) => ({
      profile,
      onUpdateProfile,
      onBack,
      onOpen: (page) => open(page),
    }),
  ),
  energy_boost: overlay(
    async () => (await import('./energy/EnergyStationPage')).EnergyStationPage,
    ({ params, onBack, open }) => ({
      ...params,
      onBack,
      onOpenMoodEnergy: () => open('mood_color', { initialTab: 'emotion_energy' }),
    }),
    { params: object({ energyIndex: optional(number()) }) },
  ),
  daily_regimen: overlay(
    async () => (await import('./regimen/DailyRegimenScreen')).DailyRegimenScreen,
    ({ profile, regimenPlanId, onBack, open }) => ({
      profile,
      planId: regimenPlanId,
      onBack,
      onOpenClock: () => open('meridian_clock_page'),
    }),
  ),
  health_record: overlay(
    async () => (await import('./archive/HealthArchiveScreen')).HealthArchiveScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onOpenBodyMetrics: () => open('body_metrics_page') }),
    { back: 'pop' },
  ),
  blood_pressure: overlay(
    async () => (await import('./vitals/BloodPressureScreen')).BloodPressureScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  blood_glucose: overlay(
    async () => (await import('./vitals/BloodGlucoseScreen')).BloodGlucoseScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  organ_rhythm: overlay(
    async () => (await import('./meridians/OrganRhythmScreen')).OrganRhythmScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onOpenOrganCare: () => open('organ_care') }),
    { back: 'pop' },
  ),
  organ_care: overlay(async () => (await import('./meridians/OrganCareScreen')).OrganCareScreen, profileProps, {
    back: 'pop',
  }),
  physiological_age_test: physiologicalAgeTest,
  physiological_age_test_page: asPage(physiologicalAgeTest),
  thirty_six_palaces: thirtySixPalaces,
  sanliu_gong: asPage(thirtySixPalaces),
  meridian_clock: meridianClock,
  meridian_clock_page: asPage(meridianClock),
  // Without a constitution, the page shows the test instead of the result, and only the test returns to the page below.
  body_constitution: overlay(
    async () => (await import('./constitution/ConstitutionScreen')).ConstitutionScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onRetest: () => open('body_test') }),
    { back: ({ bodyType }) => (bodyType ? 'home' : 'pop'), fullHeight: true },
  ),
  body_test: overlay(
    async () => (await import('./constitution/ConstitutionTestScreen')).ConstitutionTestScreen,
    ({ onBack, finishTest }) => ({
      onBack,
      // The screen has saved the result in the profile already.
      onComplete: () => finishTest((profile) => profile, 'body_constitution'),
    }),
    // Leaving a repeated test returns to the last result.
    { back: ({ bodyType }) => (bodyType ? { open: 'body_constitution' } : 'home'), fullHeight: true },
  ),
  chronic_prevention: overlay(
    async () => (await import('./chronic/ChronicPreventionScreen')).ChronicPreventionScreen,
    ({ profile, onUpdateProfile, onBack, open }) => ({
      profile,
      onUpdateProfile,
      onBack,
      onOpen: (name) => open('chronic_disease', { name }),
    }),
    { back: 'pop' },
  ),
  chronic_disease: overlay(
    async () => (await import('./chronic/ChronicDiseaseScreen')).ChronicDiseaseScreen,
    ({ params: { name }, onBack }) => ({ name, onBack }),
    { back: 'pop', params: object({ name: string() }) },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof tcmOverlays> {}
}
