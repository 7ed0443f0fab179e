/*
 * Registers the screens of this feature as overlays, by id. An entry pairs a function that imports
 * the screen with one that picks the screen's props from what the overlay host offers. As the
 * imports are dynamic and inside functions, a screen's module is loaded when its function is
 * called, not with this table. The type declaration at the end adds the ids to the app-wide
 * registry.
 */
import { asPage, type OverlayTable, overlay, profileProps } from '@/blocks/overlays/overlay'

// Two screens have a second id (`asPage`), with which back returns to the previous page instead of the home tab.
const ziweiPalace = overlay(
  async () => (await import('./ziweiPalace/ZiweiPalaceScreen')).ZiweiPalaceScreen,
  profileProps,
)

/**
 * Both ids of this screen share the loader and differ only in the view that is open at first.
 */
const createBaziFortune = (initialViewMode: 'daily' | 'monthly') =>
  overlay(
    async () => (await import('./baziFortune/BaziFortuneScreen')).BaziFortuneScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack, initialViewMode }),
  )

/**
 * Kept in a constant because the table uses it twice, directly and through `asPage`.
 */
const luckyDirection = overlay(
  async () => (await import('./luckyDirection/LuckyDirectionScreen')).LuckyDirectionScreen,
  ({ profile, onUpdateProfile, onBack, open }) => ({
    profile,
    onUpdateProfile,
    onBack,
    // Turns the general `open` into a callback without arguments, so the screen needn't know any
    // overlay id.
    onOpenFengShui: () => open('fengshui_page'),
  }),
)

/**
 * `satisfies` checks the entries but keeps the exact keys and types, which the registry below
 * relies on. Annotating the constant as `OverlayTable` would lose them.
 */
export const destinyOverlays = {
  horoscope: overlay(
    async () => (await import('./horoscope/HoroscopeScreen')).HoroscopeScreen,
    ({ profile, onUpdateProfile, onBack, open }) => ({
      profile,
      onUpdateProfile,
      onBack,
      // Refers to the `birth_chart` entry of this table, so the two ids must be changed together.
      onOpenBirthChart: () => open('birth_chart'),
    }),
  ),
  bazi: createBaziFortune('daily'),
  bazi_monthly: createBaziFortune('monthly'),
  mingge_analysis: overlay(async () => (await import('./mingGe/MingGeAnalysisView')).MingGeAnalysisView, profileProps, {
    back: 'pop',
  }),
  bazi_chart: overlay(async () => (await import('./baziChart/BaziChartScreen')).BaziChartScreen, profileProps, {
    back: 'pop',
    fullHeight: true,
  }),
  ziwei_palace: ziweiPalace,
  ziwei_palace_page: asPage(ziweiPalace),
  zodiac_fortune: overlay(
    async () => (await import('./zodiacFortune/ZodiacFortuneScreen')).ZodiacFortuneScreen,
    profileProps,
    { fullHeight: true },
  ),
  birth_chart: overlay(async () => (await import('./natalChart/BirthChartScreen')).BirthChartScreen, profileProps, {
    back: 'pop',
    fullHeight: true,
  }),
  ziwei_chart: overlay(async () => (await import('./ziweiChart/ZiweiChartScreen')).ZiweiChartScreen, profileProps, {
    back: 'pop',
    fullHeight: true,
  }),
  zhenyu_mingli: overlay(
    async () => (await import('./sevenGovernors/SevenGovernorsScreen')).SevenGovernorsScreen,
    profileProps,
    { fullHeight: true },
  ),
  caishen_page: overlay(async () => (await import('./wealthGod/WealthGodScreen')).WealthGodScreen, profileProps, {
    fullHeight: true,
  }),
  chinese_zodiac: overlay(
    async () => (await import('./constellation/ChineseZodiacScreen')).ChineseZodiacScreen,
    profileProps,
  ),
  maya_energy: overlay(
    async () => (await import('./maya/MayaEnergyScreen')).MayaEnergyScreen,
    ({ profile, onUpdateProfile, useAIInterpretation, onBack }) => ({
      profile,
      onUpdateProfile,
      useAIInterpretation,
      onBack,
    }),
  ),
  human_numerology: overlay(async () => (await import('./numerology/NumerologyScreen')).NumerologyScreen, profileProps),
  lucky_direction: luckyDirection,
  lucky_direction_page: asPage(luckyDirection),
} satisfies OverlayTable

/**
 * Merges with the interface of that module at compile time; nothing happens at runtime. A new
 * entry in the table is registered without a change here.
 */
declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof destinyOverlays> {}
}
