import { object, optional, string } from 'valibot'
import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const divinationOverlays = {
  divination: upcoming('卦象探索', { back: 'pop' }),
  tarot: upcoming('塔罗抽卡'),
  takashima_divination: upcoming('高岛易断'),
  tiebanshenshu: upcoming('铁板神数'),
  mood_color: upcoming('心情颜色', { params: object({ initialTab: optional(string()) }) }),
  shuaibei: upcoming('摔杯请卦'),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof divinationOverlays> {}
}
