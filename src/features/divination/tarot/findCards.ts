import { TAROT_DECK, type TarotCard } from './catalogue'
import type { TarotSuit } from './suits'

export type ArcanaFilter = 'all' | TarotCard['arcana']
export type SuitFilter = 'all' | TarotSuit

const normalizeTarotQuery = (text: string) => text.trim().toLowerCase()

const describe = (card: TarotCard) => {
  const { name, nameEn, upright, reversed, symbols, history, myth, theme } = card
  const meanings = [upright, reversed].flatMap(({ core, advice, keywords }) => [core, advice, ...keywords])
  const place = card.arcana === 'minor' ? [card.suitCN, card.rankLabel] : []
  return normalizeTarotQuery([name, nameEn, ...meanings, ...symbols, history, myth, ...place, theme].join(' '))
}

/** Built once, not on every keystroke. */
const SEARCHED = TAROT_DECK.map((card) => ({ card, text: describe(card) }))

/** The cards that match both filters and contain the query in any of their texts, in the order of the deck. */
export function findCards(query: string, arcana: ArcanaFilter, suit: SuitFilter): TarotCard[] {
  const searched = normalizeTarotQuery(query)
  return SEARCHED.filter(
    ({ card, text }) =>
      (arcana === 'all' || card.arcana === arcana) &&
      (suit === 'all' || (card.arcana === 'minor' && card.suit === suit)) &&
      text.includes(searched),
  ).map(({ card }) => card)
}
