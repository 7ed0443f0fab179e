import { type OverlayTable, upcoming } from '@/blocks/overlays/overlay'

export const growthOverlays = {
  parents_corner: upcoming('成长园地'),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof growthOverlays> {}
}
