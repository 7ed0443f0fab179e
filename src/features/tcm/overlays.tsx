import { number, object, optional, string } from 'valibot'
import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'

const loadPhysiologicalAgeTest = async () =>
  (await import('./age/PhysiologicalAgeTestScreen')).PhysiologicalAgeTestScreen
const loadThirtySixPalaces = async () => (await import('./hexagrams/ThirtySixPalacesScreen')).ThirtySixPalacesScreen
const loadMeridianClock = async () => (await import('./meridians/MeridianClockScreen')).MeridianClockScreen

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
  organ_care: overlay(
    async () => (await import('./meridians/OrganCareScreen')).OrganCareScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
    { back: 'pop' },
  ),
  // What is opened from the menu leads home; what another page opens, under its second id, leads back there.
  physiological_age_test: overlay(loadPhysiologicalAgeTest, ({ profile, onUpdateProfile, onBack }) => ({
    profile,
    onUpdateProfile,
    onBack,
  })),
  physiological_age_test_page: overlay(
    loadPhysiologicalAgeTest,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
    { back: 'pop' },
  ),
  thirty_six_palaces: overlay(loadThirtySixPalaces, ({ onBack }) => ({ onBack })),
  sanliu_gong: overlay(loadThirtySixPalaces, ({ onBack }) => ({ onBack }), { back: 'pop' }),
  meridian_clock: overlay(loadMeridianClock, ({ profile, onBack }) => ({ profile, onBack })),
  meridian_clock_page: overlay(loadMeridianClock, ({ profile, onBack }) => ({ profile, onBack }), { back: 'pop' }),
  // Without a constitution the page shows the test in place of the result.
  body_constitution: overlay(
    async () => (await import('./constitution/ConstitutionScreen')).ConstitutionScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onRetest: () => open('body_test') }),
    { back: ({ bodyType }) => (bodyType ? 'home' : 'pop'), fullHeight: true },
  ),
  body_test: overlay(
    async () => (await import('./constitution/ConstitutionTestScreen')).ConstitutionTestScreen,
    ({ onBack, finishTest }) => ({
      onBack,
      onComplete: () => finishTest((profile) => profile, 'body_constitution'),
    }),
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
