import { object, optional, string } from 'valibot'
import { type OverlayTable, overlay } from '@/blocks/overlays/overlay'

export const growthOverlays = {
  parents_corner: overlay(
    async () => (await import('./garden/GrowthGardenScreen')).GrowthGardenScreen,
    ({ profile, onBack, params }) => ({ profile, onBack, ...params }),
    { fullHeight: true, params: object({ initialTab: optional(string()), childId: optional(string()) }) },
  ),
  growth_profiles: overlay(
    async () => (await import('./garden/GrowthProfilesScreen')).GrowthProfilesScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof growthOverlays> {}
}
