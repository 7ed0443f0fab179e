/*
 * Gives each rarity of a catch its label, the colour of its name and the three colours of its
 * picture. The tables are typed by `CatchRarity`, so a new rarity doesn't compile until each of
 * them has an entry for it.
 */
import { hueText } from '@/utils/hues'
import type { CatchRarity } from './fishingCatalogue'

export const FISH_RARITY_LABELS: Readonly<Record<CatchRarity, string>> = {
  common: '普通',
  rare: '稀有',
  ultra_rare: '罕见',
  epic: '史诗',
  legendary: '传说',
  strange: '奇异',
}

/** The colour of a catch's name. */
export const FISH_RARITY_COLORS: Readonly<Record<CatchRarity, string>> = {
  common: hueText('gray'),
  rare: hueText('blue'),
  ultra_rare: hueText('violet'),
  epic: hueText('purple'),
  legendary: hueText('amber'),
  strange: hueText('orange'),
}

/**
 * In the order of the gradient: `FishArtFrame` runs them from the top left corner of the tile to
 * the bottom right.
 */
export type ArtColors = readonly [string, string, string]

const RARITY_GRADIENTS: Readonly<Record<CatchRarity, ArtColors>> = {
  legendary: ['#fde047', '#fb7185', '#a78bfa'],
  epic: ['#c084fc', '#60a5fa', '#34d399'],
  ultra_rare: ['#8b5cf6', '#22d3ee', '#a3e635'],
  rare: ['#60a5fa', '#34d399', '#fbbf24'],
  strange: ['#fb7185', '#f59e0b', '#22d3ee'],
  common: ['#93c5fd', '#34d399', '#fcd34d'],
}

/** The three colours in which a catch is drawn. */
export const getRarityGradient = (rarity: CatchRarity) => RARITY_GRADIENTS[rarity]
