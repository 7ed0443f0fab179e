import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const arcadeOverlays = {
  daily_card: upcoming('每日集卡'),
  fishing: overlay(
    async () => (await import('./fishing/FishingGameScreen')).FishingGameScreen,
    ({ onBack }) => ({ onBack }),
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof arcadeOverlays> {}
}
