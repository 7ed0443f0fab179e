import { number, object, optional, string } from 'valibot'
import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

const loadPhysiologicalAgeTest = async () =>
  (await import('./age/PhysiologicalAgeTestScreen')).PhysiologicalAgeTestScreen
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
  daily_regimen: overlay(
    async () => (await import('./regimen/DailyRegimenScreen')).DailyRegimenScreen,
    ({ profile, regimenPlanId, onBack, open }) => ({
      profile,
      planId: regimenPlanId,
      onBack,
      onOpenClock: () => open('meridian_clock_page'),
    }),
  ),
  energy_boost: upcoming('能量补给站', { params: object({ energyIndex: optional(number()) }) }),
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
  thirty_six_palaces: upcoming('三十六宫'),
  sanliu_gong: upcoming('三十六宫', { back: 'pop' }),
  meridian_clock: overlay(loadMeridianClock, ({ profile, onBack }) => ({ profile, onBack })),
  meridian_clock_page: overlay(loadMeridianClock, ({ profile, onBack }) => ({ profile, onBack }), { back: 'pop' }),
  // Without a constitution the page shows the test in place of the result.
  body_constitution: upcoming('体质', { back: ({ bodyType }) => (bodyType ? 'home' : 'pop') }),
  body_test: upcoming('体质测试', { back: ({ bodyType }) => (bodyType ? { open: 'body_constitution' } : 'home') }),
  chronic_prevention: upcoming('慢病预防', { back: 'pop' }),
  chronic_disease: upcoming('慢病预防', { back: 'pop', params: object({ name: string() }) }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof tcmOverlays> {}
}
