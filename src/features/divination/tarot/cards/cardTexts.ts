import type { MinorRank } from '../suits'

/** The meaning of a card, either upright or reversed. */
export type CardMeaning = {
  core: string
  keywords: readonly string[]
  advice: string
}

/** The texts that every card has, major or minor. */
export type CardTexts = {
  upright: CardMeaning
  reversed: CardMeaning
  symbols: readonly string[]
  history: string
  myth: string
}

type MinorCardTexts = Omit<CardTexts, 'history' | 'myth'> & Partial<Pick<CardTexts, 'history' | 'myth'>>
export type SuitTexts = Readonly<Record<MinorRank['rank'], MinorCardTexts>>

/** Takes the keywords as one text, separated by spaces. */
export const meaning = (core: string, keywords: string, advice: string): CardMeaning => ({
  core,
  keywords: keywords.split(' '),
  advice,
})
