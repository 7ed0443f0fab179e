import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const arcadeOverlays = {
  daily_card: upcoming('每日集卡'),
  fishing: upcoming('钓鱼'),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof arcadeOverlays> {}
}
