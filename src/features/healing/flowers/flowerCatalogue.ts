import type { ChakraId } from '@/services/profile/userProfile'
import { paletteArea, paletteSwatch, readPalette } from '@/utils/hues'
import flowerLines from './flowers.txt?raw'

export const FLOWER_CATEGORIES = [
  { id: 'healing', label: '治愈系', icon: '🌿' },
  { id: 'love', label: '告白系', icon: '💕' },
  { id: 'inspiration', label: '励志系', icon: '✨' },
  { id: 'friendship', label: '友谊系', icon: '🤝' },
] as const
export type FlowerCategory = (typeof FLOWER_CATEGORIES)[number]['id']

export type Flower = {
  id: string
  name: string
  englishName: string
  flowerLanguage: string
  healingMessage: string
  /** The moods that the flower suits. */
  moodMatch: string[]
  category: FlowerCategory
  /** Two colours of the palette, such as "from-yellow-400 to-orange-500". */
  color: string
  /** The name of the flower's shape, which similar flowers share. */
  svgPlaceholder: string
}

const ENGLISH_NAMES: Readonly<Record<string, string>> = {
  lily_of_the_valley: 'Lily of the Valley',
  baby_breath: "Baby's Breath",
  forget_me_not: 'Forget-me-not',
  carnation_white: 'White Carnation',
}

/** Flowers with the shape of another one. The others have a shape of their own, with their id as its name. */
const SHARED_SHAPES: Readonly<Record<string, string>> = {
  white_rose: 'rose',
  red_rose: 'rose',
  yellow_rose: 'rose',
  pink_tulip: 'tulip',
  lily_of_the_valley: 'lily',
  carnation_white: 'carnation',
}

const capitalize = (word: string) => word[0]!.toUpperCase() + word.slice(1)

export const FLOWERS: readonly Flower[] = flowerLines
  .trim()
  .split('\n')
  .map((line) => {
    const [id, name, category, moods, colours, flowerLanguage, healingMessage] = line.split('|') as [
      id: string,
      name: string,
      category: FlowerCategory,
      moods: string,
      colours: string,
      flowerLanguage: string,
      healingMessage: string,
    ]
    return {
      id,
      name,
      englishName: ENGLISH_NAMES[id] ?? id.split('_').map(capitalize).join(' '),
      flowerLanguage,
      healingMessage,
      moodMatch: moods.split('、'),
      category,
      color: `from-${colours.replace(' ', ' to-')}`,
      svgPlaceholder: SHARED_SHAPES[id] ?? id,
    }
  })

/**
 * `label` is shown. `mood` is saved and sent to the AI, and must stay as it is if the label is reworded. `matchId` is a
 * flower that is preferred for the mood.
 */
export const FLOWER_MOODS = [
  { label: '焦灼不安', mood: '焦灼不安', matchId: 'lavender', icon: 'wind' },
  { label: '情绪低落', mood: '情绪低落', matchId: 'sunflower', icon: 'cloud' },
  { label: '压力山大', mood: '压力山大', matchId: 'chamomile', icon: 'moon' },
  { label: '感到孤独', mood: '感到孤独', matchId: 'hydrangea', icon: 'heart' },
  { label: '迷茫无措', mood: '迷茫无措', matchId: 'jasmine', icon: 'search' },
  { label: '需要平静', mood: '需要平静', matchId: 'lily', icon: 'sun' },
  { label: '需要力量', mood: '需要力量', matchId: 'gardenia', icon: 'target' },
  { label: '期待转机', mood: '期待转机', matchId: 'iris', icon: 'sparkles' },
  { label: '渴望被爱', mood: '渴望被爱', matchId: 'white_rose', icon: 'flower' },
  { label: '难以释怀', mood: '难以释怀', matchId: 'poppy', icon: 'rotate' },
  { label: '社交紧绷', mood: '社交紧绷', matchId: 'blue_star', icon: 'shield' },
  { label: '想要勇气', mood: '想要勇气', matchId: 'marigold', icon: 'zap' },
] as const
export type FlowerMood = (typeof FLOWER_MOODS)[number]

export const FLOWER_CHAKRAS: Readonly<Record<string, readonly ChakraId[]>> = {
  sunflower: ['solar'],
  lavender: ['crown', 'thirdEye'],
  lily_of_the_valley: ['heart'],
  chamomile: ['solar', 'root'],
  pink_tulip: ['heart', 'sacral'],
  baby_breath: ['heart', 'throat'],
  white_rose: ['heart'],
  hyacinth: ['heart', 'throat'],
  blue_star: ['throat'],
  eucalyptus: ['thirdEye', 'crown'],
  cosmos: ['sacral'],
  eustoma: ['solar', 'throat'],
  pincushion: ['solar'],
  calla_lily: ['heart'],
  peony: ['heart', 'sacral'],
  hydrangea: ['heart'],
  jasmine: ['heart', 'crown'],
  orchid: ['crown'],
  marigold: ['solar'],
  lily: ['crown', 'heart'],
  poppy: ['heart', 'root'],
  iris: ['thirdEye'],
  cherry_blossom: ['heart'],
  red_rose: ['heart', 'sacral'],
  yellow_rose: ['solar', 'heart'],
  bluebell: ['throat', 'heart'],
  cactus_flower: ['root', 'solar'],
  lotus: ['crown'],
  tulip: ['heart'],
  wisteria: ['sacral', 'heart'],
  carnation: ['heart'],
  carnation_white: ['heart', 'crown'],
  dahlia: ['solar'],
}

// --- colours --------------------------------------------------------------------------------------------------------

/** `true` for pale colours, which would make the card's background grey. */
export const isLightFlowerColor = (color: string) => /white|-100/.test(color.toLowerCase())

const RAINBOW_CARD_BACKGROUND = paletteArea(['rose', 'orange', 'yellow', 'emerald', 'blue', 'violet'])

/** The card's background, dark enough for light text. */
export const getCardBackground = (color: string) =>
  isLightFlowerColor(color) ? RAINBOW_CARD_BACKGROUND : paletteArea(readPalette(color) ?? ['emerald'])

/** The background of a small flower icon. */
export const getPetalBackground = (color: string) => paletteSwatch(readPalette(color) ?? ['emerald'])
