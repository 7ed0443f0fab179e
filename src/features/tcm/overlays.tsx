import { number, object, optional } from 'valibot'
import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const tcmOverlays = {
  life_atlas: upcoming('生命图谱'),
  daily_regimen: upcoming('日常调理'),
  energy_boost: upcoming('能量补给站', { params: object({ energyIndex: optional(number()) }) }),
  physiological_age_test: upcoming('生理年龄测试'),
  thirty_six_palaces: upcoming('三十六宫'),
  meridian_clock: upcoming('子午流注'),
  // Without a constitution the page shows the test in place of the result.
  body_constitution: upcoming('体质', { back: ({ bodyType }) => (bodyType ? 'home' : 'pop') }),
  body_test: upcoming('体质测试', { back: ({ bodyType }) => (bodyType ? { open: 'body_constitution' } : 'home') }),
  chronic_prevention: upcoming('慢病预防', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof tcmOverlays> {}
}
