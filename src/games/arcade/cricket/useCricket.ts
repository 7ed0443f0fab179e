import { useStored } from '@/ui/hooks/useStored'
import { cyberCricketStore } from './cricketStore'
import { CRICKET_TEXTS, type CricketTexts } from './cricketTexts'

/** The game as it stands, and its texts in the language of the player. */
export function useCricket() {
  const game = useStored(cyberCricketStore)
  const texts: CricketTexts = CRICKET_TEXTS[game.language]
  return { game, texts }
}
