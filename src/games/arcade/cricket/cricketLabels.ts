import { type Hue, hueText } from '@/utils/hues'
import type { CricketSlot, CricketStats, PartRarity } from './cricketRecords'
import type { CricketLanguage, CricketTextKey } from './cricketTexts'

const RARITIES: Record<PartRarity, { label: string; hue: Hue }> = {
  common: { label: '普通', hue: 'gray' },
  rare: { label: '稀有', hue: 'sky' },
  epic: { label: '史诗', hue: 'fuchsia' },
  legendary: { label: '传说', hue: 'orange' },
}

const PART_TYPE_LABELS: Record<CricketSlot, string> = { JAW: '颚部', LEG: '腿部', CORE: '核心', SHELL: '外壳' }

export const rarityLabel = (rarity: PartRarity, language: CricketLanguage) =>
  language === 'en' ? rarity.toUpperCase() : RARITIES[rarity].label

/** The type of a part, such as "颚部". */
export const slotLabel = (slot: CricketSlot, language: CricketLanguage) =>
  language === 'en' ? slot : PART_TYPE_LABELS[slot]

/** The text keys for the places of a cricket that hold a part, such as "颚部插槽". */
export const SLOT_TEXTS: Record<CricketSlot, CricketTextKey> = {
  JAW: 'JAW_SLOT',
  LEG: 'LEG_SLOT',
  CORE: 'CORE_SLOT',
  SHELL: 'SHELL_SLOT',
}

/** A cricket's values. Their labels are the same in both languages. */
export const STAT_LABELS: readonly { stat: keyof CricketStats; label: string }[] = [
  { stat: 'hp', label: 'HP' },
  { stat: 'attack', label: 'ATK' },
  { stat: 'defense', label: 'DEF' },
  { stat: 'speed', label: 'SPD' },
  { stat: 'tflops', label: 'TF' },
  { stat: 'load', label: 'LOAD' },
]

/** The colour of a part's name. */
export const rarityTone = (rarity: PartRarity) => hueText(RARITIES[rarity].hue)
