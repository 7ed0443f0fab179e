import { TAROT_DECK, type TarotCard } from './catalogue'
import type { TarotSuit } from './suits'

export type ArcanaFilter = 'all' | TarotCard['arcana']
export type SuitFilter = 'all' | TarotSuit

const normalizeTarotQuery = (text: string) => text.trim().toLowerCase()

const collectTexts = (card: TarotCard) => {
  const { name, nameEn, upright, reversed, symbols, history, myth, theme } = card
  const meanings = [upright, reversed].flatMap(({ core, advice, keywords }) => [core, advice, ...keywords])
  const suitAndRank = card.arcana === 'minor' ? [card.suitCN, card.rankLabel] : []
  return normalizeTarotQuery([name, nameEn, ...meanings, ...symbols, history, myth, ...suitAndRank, theme].join(' '))
}

/** Built once, not on every keystroke. */
const SEARCHABLE_CARDS = TAROT_DECK.map((card) => ({ card, text: collectTexts(card) }))

/** The cards that match both filters and contain the query in any of their texts, in the order of the deck. */
export function findCards(query: string, arcana: ArcanaFilter, suit: SuitFilter): TarotCard[] {
  const normalizedQuery = normalizeTarotQuery(query)
  return SEARCHABLE_CARDS.filter(({ card, text }) => {
    const matchesArcana = arcana === 'all' || card.arcana === arcana
    const matchesSuit = suit === 'all' || (card.arcana === 'minor' && card.suit === suit)
    return matchesArcana && matchesSuit && text.includes(normalizedQuery)
  }).map(({ card }) => card)
}
