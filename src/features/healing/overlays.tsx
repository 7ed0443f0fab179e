import { object, optional, picklist, string } from 'valibot'
import { asPage, type OverlayTable, upcoming } from '@/blocks/overlays/overlay'
import { CHAKRA_IDS } from '@/services/profile/userProfile'

const crystalHealing = upcoming('水晶疗愈')
const chakraEnergy = upcoming('脉轮校准', { fullHeight: true })
const meditationHealing = upcoming('冥想疗愈', {
  /** The track that the space begins with. */
  params: object({ initialThemeId: optional(picklist(['local-ocean', 'local-ambient1', 'local-yoga'])) }),
})

export const healingOverlays = {
  tree_hollow: upcoming('心灵树洞', { back: 'pop', fullHeight: true }),
  lucky_wisdom: upcoming('拿幸智慧', { back: 'pop', fullHeight: true }),
  flower_healing: upcoming('花见愈', { back: 'pop' }),

  chakra_status: upcoming('脉轮能量', { back: 'pop', fullHeight: true }),
  chakra_detail_view: upcoming('脉轮', {
    back: 'pop',
    fullHeight: true,
    params: object({ chakraId: optional(picklist(CHAKRA_IDS), 'heart') }),
  }),
  chakra_energy: chakraEnergy,
  chakra_energy_page: asPage(chakraEnergy),
  chakra_guidance: upcoming('脉轮指引', { back: 'pop', fullHeight: true }),
  chakra_detail: upcoming('脉轮详情', { back: 'pop', fullHeight: true }),
  chakra_test: upcoming('脉轮测试', { back: 'pop', fullHeight: true }),

  crystal_healing: crystalHealing,
  crystal_healing_page: asPage(crystalHealing),
  crystal_details: upcoming('水晶详情', { back: 'pop', params: object({ crystalId: string() }) }),

  totem_guardian: upcoming('图腾守护', { back: 'pop' }),
  totem_guardian_test: upcoming('图腾测试', { back: 'pop', fullHeight: true }),
  totem_guardian_result: upcoming('图腾报告', { back: 'pop' }),

  meditation_healing: meditationHealing,
  meditation_healing_page: asPage(meditationHealing),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof healingOverlays> {}
}
