import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'

export const steamOverlays = {
  SteamPriceTool: overlay(
    async () => (await import('./prices/SteamPriceToolScreen')).SteamPriceToolScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  GameHistoricalLow: overlay(
    async () => (await import('./lows/GameHistoricalLowScreen')).GameHistoricalLowScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  SteamLibraryInventory: overlay(
    async () => (await import('./inventory/SteamLibraryInventoryScreen')).SteamLibraryInventoryScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  SteamVendorClassification: overlay(
    async () => (await import('./vendors/SteamVendorClassificationScreen')).SteamVendorClassificationScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof steamOverlays> {}
}
