import { object, optional, string } from 'valibot'
import { type OverlayTable, overlay, profileProps } from '@/blocks/overlays/overlay'

export const divinationOverlays = {
  divination: overlay(
    async () => (await import('./iching/IChingDivinationScreen')).IChingDivinationScreen,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  tarot: overlay(async () => (await import('./tarot/TarotReadingScreen')).TarotReadingScreen, profileProps),
  tarot_compendium: overlay(
    async () => (await import('./tarot/TarotCompendium')).TarotCompendium,
    ({ onBack }) => ({ onBack }),
    { back: 'pop' },
  ),
  takashima_divination: overlay(
    async () => (await import('./takashima/TakashimaDivinationScreen')).TakashimaDivinationScreen,
    ({ onBack, useAIInterpretation }) => ({ onBack, useAIInterpretation }),
  ),
  tiebanshenshu: overlay(async () => (await import('./tieban/TiebanshenshuScreen')).TiebanshenshuScreen, profileProps),
  mood_color: overlay(
    async () => (await import('./answerBook/AnswerBookScreen')).AnswerBookScreen,
    ({ profile, useAIInterpretation, onBack, params }) => ({ profile, useAIInterpretation, onBack, ...params }),
    { params: object({ initialTab: optional(string()) }) },
  ),
  shuaibei: overlay(
    async () => (await import('./sticks/FortuneSticksScreen')).FortuneSticksScreen,
    ({ profile, onBack }) => ({ profile, onBack }),
  ),
} satisfies OverlayTable

declare module '@/services/windowEvents' {
  interface OverlayRegistry extends Readonly<typeof divinationOverlays> {}
}
