import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const divinationOverlays = {
  tarot: upcoming('塔罗抽卡'),
  takashima_divination: upcoming('高岛易断'),
  tiebanshenshu: upcoming('铁板神数'),
  mood_color: upcoming('心情颜色'),
  shuaibei: upcoming('摔杯请卦'),
} satisfies OverlayTable
