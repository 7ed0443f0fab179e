import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'

export const arcadeOverlays = {
  daily_card: overlay(
    async () => (await import('./cards/DailyCardDrawScreen')).DailyCardDrawScreen,
    ({ onBack }) => ({ onBack }),
  ),
  fishing: overlay(
    async () => (await import('./fishing/FishingGameScreen')).FishingGameScreen,
    ({ onBack }) => ({ onBack }),
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof arcadeOverlays> {}
}
