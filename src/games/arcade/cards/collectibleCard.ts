export type CardRarity = 'R' | 'SR' | 'SSR'
export type CardPoolId = 'traditional' | 'hexagram'

export type TraditionalType = 'mythical' | 'zodiac' | 'solar_term' | 'hour' | 'season'

export type CollectibleCard = {
  /** Must never change, as saved collections contain it. */
  id: string
  name: string
  englishName: string
  type: TraditionalType | 'hexagram'
  rarity: CardRarity
  description: string
  icon: string
} & Attributes

/** What tradition associates with a card of its type. */
type Attributes = {
  suit?: 'spade' | 'heart' | 'club' | 'diamond'
  suitSymbol?: string
  element?: 'water' | 'earth' | 'wood' | 'fire' | 'metal'
  season?: 'spring' | 'summer' | 'autumn' | 'winter' | 'all'
  /** The old name of a double hour, and its span. */
  alias?: string
  time?: string
  upperTrigram?: string
  lowerTrigram?: string
  /** The judgement of a hexagram. */
  卦辞?: string
}
