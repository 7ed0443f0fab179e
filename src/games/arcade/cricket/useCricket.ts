import { useStored } from '@/ui/hooks/useStored'
import { cyberCricketStore } from './cricketStore'
import { CRICKET_TEXTS, type CricketTexts } from './cricketTexts'

/** The saved game, and its texts in the selected language. */
export function useCricket() {
  const game = useStored(cyberCricketStore)
  const texts: CricketTexts = CRICKET_TEXTS[game.language]
  return { game, texts }
}
