import { object, optional, string } from 'valibot'
import { type OverlayTable, overlay, upcoming } from '@/blocks/overlays/overlay'

export const divinationOverlays = {
  divination: overlay(
    async () => (await import('./iching/IChingDivinationScreen')).IChingDivinationScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  tarot: overlay(
    async () => (await import('./tarot/TarotReadingScreen')).TarotReadingScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
  ),
  tarot_compendium: overlay(
    async () => (await import('./tarot/TarotCompendium')).TarotCompendium,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  takashima_divination: overlay(
    async () => (await import('./takashima/TakashimaDivinationScreen')).TakashimaDivinationScreen,
    ({ onBack, useAIInterpretation }) => ({ onBack, useAIInterpretation }),
  ),
  tiebanshenshu: overlay(
    async () => (await import('./tieban/TiebanshenshuScreen')).TiebanshenshuScreen,
    ({ profile, onUpdateProfile, onBack }) => ({ profile, onUpdateProfile, onBack }),
  ),
  mood_color: upcoming('心情颜色', { params: object({ initialTab: optional(string()) }) }),
  shuaibei: upcoming('摔杯请卦'),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof divinationOverlays> {}
}
