import { asPage, type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

const crystalHealing = upcoming('水晶疗愈')

export const healingOverlays = {
  meditation_healing: upcoming('冥想疗愈'),
  totem_guardian: upcoming('图腾守护', { back: 'pop' }),
  totem_guardian_test: upcoming('图腾测试', { back: 'pop' }),
  totem_guardian_result: upcoming('图腾报告', { back: 'pop' }),
  chakra_energy: upcoming('脉轮校准', { fullHeight: true }),
  chakra_guidance: upcoming('脉轮指引', { back: 'pop', fullHeight: true }),
  chakra_detail: upcoming('脉轮详情', { back: 'pop', fullHeight: true }),
  chakra_test: upcoming('脉轮测试', { back: 'pop', fullHeight: true }),
  crystal_healing: crystalHealing,
  crystal_healing_page: asPage(crystalHealing),
  flower_healing: upcoming('花见愈', { back: 'pop' }),
  lucky_wisdom: upcoming('拿幸智慧', { back: 'pop' }),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healingOverlays> {}
}
