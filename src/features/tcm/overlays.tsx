import { number, object, optional, string } from 'valibot'
import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const tcmOverlays = {
  life_atlas: upcoming('生命图谱'),
  daily_regimen: upcoming('日常调理'),
  energy_boost: upcoming('能量补给站', { params: object({ energyIndex: optional(number()) }) }),
  health_record: upcoming('健康档案', { back: 'pop' }),
  blood_pressure: upcoming('血压记录', { back: 'pop' }),
  blood_glucose: upcoming('血糖记录', { back: 'pop' }),
  organ_rhythm: upcoming('经络与气血', { back: 'pop' }),
  organ_care: upcoming('器官养生', { back: 'pop' }),
  // What is opened from the menu leads home; what another page opens, under its second id, leads back there.
  physiological_age_test: upcoming('生理年龄测试'),
  physiological_age_test_page: upcoming('生理年龄测试', { back: 'pop' }),
  thirty_six_palaces: upcoming('三十六宫'),
  sanliu_gong: upcoming('三十六宫', { back: 'pop' }),
  meridian_clock: upcoming('子午流注'),
  meridian_clock_page: upcoming('子午流注', { back: 'pop' }),
  // Without a constitution the page shows the test in place of the result.
  body_constitution: upcoming('体质', { back: ({ bodyType }) => (bodyType ? 'home' : 'pop') }),
  body_test: upcoming('体质测试', { back: ({ bodyType }) => (bodyType ? { open: 'body_constitution' } : 'home') }),
  chronic_prevention: upcoming('慢病预防', { back: 'pop' }),
  chronic_disease: upcoming('慢病预防', { back: 'pop', params: object({ name: string() }) }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof tcmOverlays> {}
}
