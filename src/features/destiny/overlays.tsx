import { asPage, type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

const ziweiPalace = overlay(
  async () => (await import('./ziweiPalace/ZiweiPalaceScreen')).ZiweiPalaceScreen,
  ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
)

const openBaziFortune = (initialViewMode: 'daily' | 'monthly') =>
  overlay(
    async () => (await import('./baziFortune/BaziFortuneScreen')).BaziFortuneScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack, initialViewMode }),
  )

const luckyDirection = overlay(
  async () => (await import('./luckyDirection/LuckyDirectionScreen')).LuckyDirectionScreen,
  ({ profile, onUpdateProfile, onBack, open }) => ({
    profile,
    onUpdateProfile,
    onBack,
    onOpenFengShui: () => open('fengshui_page'),
  }),
)

export const destinyOverlays = {
  horoscope: overlay(
    async () => (await import('./horoscope/HoroscopeScreen')).HoroscopeScreen,
    ({ profile, onBack, open }) => ({ profile, onBack, onOpenBirthChart: () => open('birth_chart') }),
  ),
  bazi: openBaziFortune('daily'),
  bazi_monthly: openBaziFortune('monthly'),
  mingge_analysis: overlay(
    async () => (await import('./mingGe/MingGeAnalysisView')).MingGeAnalysisView,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
    { back: 'pop' },
  ),
  bazi_chart: overlay(
    async () => (await import('./baziChart/BaziChartScreen')).BaziChartScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
    { back: 'pop', fullHeight: true },
  ),
  ziwei_palace: ziweiPalace,
  ziwei_palace_page: asPage(ziweiPalace),
  zodiac_fortune: upcoming('生肖运势', { fullHeight: true }),
  birth_chart: overlay(
    async () => (await import('./natalChart/BirthChartScreen')).BirthChartScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
    { back: 'pop', fullHeight: true },
  ),
  ziwei_chart: overlay(
    async () => (await import('./ziweiChart/ZiweiChartScreen')).ZiweiChartScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
    { back: 'pop', fullHeight: true },
  ),
  zhenyu_mingli: overlay(
    async () => (await import('./sevenGovernors/SevenGovernorsScreen')).SevenGovernorsScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
    { fullHeight: true },
  ),
  caishen_page: upcoming('财运亨通', { fullHeight: true }),
  chinese_zodiac: upcoming('中式星座'),
  maya_energy: upcoming('玛雅能量'),
  human_numerology: upcoming('人类灵数'),
  lucky_direction: luckyDirection,
  lucky_direction_page: asPage(luckyDirection),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof destinyOverlays> {}
}
