import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const healingOverlays = {
  meditation_healing: upcoming('冥想疗愈'),
  totem_guardian: upcoming('图腾守护'),
  totem_guardian_test: upcoming('图腾测试', { back: 'pop' }),
  totem_guardian_result: upcoming('图腾报告', { back: 'pop' }),
  chakra_energy: upcoming('脉轮校准', { fullHeight: true }),
  chakra_guidance: upcoming('脉轮指引', { back: 'pop', fullHeight: true }),
  chakra_detail: upcoming('脉轮详情', { back: 'pop', fullHeight: true }),
  chakra_test: upcoming('脉轮测试', { back: 'pop', fullHeight: true }),
  crystal_healing: upcoming('水晶疗愈'),
  crystal_healing_page: upcoming('水晶疗愈', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healingOverlays> {}
}
