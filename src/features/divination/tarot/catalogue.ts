import { twoDigits } from '@/utils/numbers'
import type { CardTexts, SuitTexts } from './cards/cardTexts'
import { CUPS } from './cards/cups'
import { MAJOR_CARDS } from './cards/majorArcana'
import { PENTACLES } from './cards/pentacles'
import { SWORDS } from './cards/swords'
import { WANDS } from './cards/wands'
import {
  MINOR_ARCANA_RANKS,
  type MinorRank,
  TAROT_SUIT_NAMES,
  TAROT_SUITS,
  type TarotElement,
  type TarotSuit,
} from './suits'

type CardBase = CardTexts & {
  id: string
  name: string
  nameEn: string
  number: number
  element: TarotElement
  theme: string
}
type MajorCard = CardBase & { arcana: 'major' }
export type MinorCard = CardBase & {
  arcana: 'minor'
  suit: TarotSuit
  suitCN: string
  rank: MinorRank['rank']
  rankLabel: string
}
export type TarotCard = MajorCard | MinorCard

const MAJOR_ARCANA: readonly MajorCard[] = MAJOR_CARDS.map((card, number) => ({
  id: `major-${twoDigits(number)}-${card.nameEn.toLowerCase().replaceAll(' ', '-')}`,
  arcana: 'major',
  number,
  ...card,
}))

const MINOR_ARCANA_MEANINGS: Readonly<Record<TarotSuit, SuitTexts>> = {
  wands: WANDS,
  cups: CUPS,
  swords: SWORDS,
  pentacles: PENTACLES,
}

/** The symbols and the history of a minor card begin with those of its suit. */
function buildMinorArcanaCard(suit: TarotSuit, { rank, number, label, labelEn }: MinorRank): MinorCard {
  const { nameEn, element, theme, symbols, history, myth } = TAROT_SUITS[suit]
  const suitCN = TAROT_SUIT_NAMES[suit]
  const texts = MINOR_ARCANA_MEANINGS[suit][rank]
  return {
    id: `${suit}-${twoDigits(number)}-${rank}`,
    arcana: 'minor',
    name: suitCN + label,
    nameEn: `${labelEn} of ${nameEn}`,
    number,
    suit,
    suitCN,
    rank,
    rankLabel: label,
    element,
    theme,
    upright: texts.upright,
    reversed: texts.reversed,
    symbols: [...new Set([...symbols, ...texts.symbols])],
    history: texts.history ? `${history} ${texts.history}` : history,
    myth: texts.myth ?? myth,
  }
}

export const SUITS = Object.keys(TAROT_SUIT_NAMES) as TarotSuit[]

/** All 78 cards: the major ones, then suit by suit from the ace to the king. */
export const TAROT_DECK: readonly TarotCard[] = [
  ...MAJOR_ARCANA,
  ...SUITS.flatMap((suit) => MINOR_ARCANA_RANKS.map((rank) => buildMinorArcanaCard(suit, rank))),
]
