import type { MinorRank } from '../suits'

/** What a card says in one orientation. */
export type CardMeaning = {
  core: string
  keywords: readonly string[]
  advice: string
}

/** What is written for a single card; all else follows from its place in the deck. */
export type CardTexts = {
  upright: CardMeaning
  reversed: CardMeaning
  symbols: readonly string[]
  history: string
  myth: string
}

export type SuitTexts = Readonly<Record<MinorRank['rank'], CardTexts>>

/** The keywords are parted by blanks. */
export const meaning = (core: string, keywords: string, advice: string): CardMeaning => ({
  core,
  keywords: keywords.split(' '),
  advice,
})
