import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const arcadeOverlays = {
  daily_card: overlay(
    async () => (await import('./cards/DailyCardDrawScreen')).DailyCardDrawScreen,
    ({ onBack }) => ({ onBack }),
  ),
  fishing: upcoming('钓鱼'),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof arcadeOverlays> {}
}
