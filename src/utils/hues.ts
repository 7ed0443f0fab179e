/**
 * The named colours of catalogue entries. `text` is readable on every dark background, and `area` is a background for
 * light text.
 */
const HUES = {
  rose: { text: '#f19298', area: '#854046' },
  red: { text: '#f19489', area: '#85413a' },
  orange: { text: '#ed9a6f', area: '#824624' },
  amber: { text: '#dea559', area: '#784e08' },
  gold: { text: '#d4ab54', area: '#715301' },
  yellow: { text: '#c8b055', area: '#695700' },
  lime: { text: '#a5bd67', area: '#4f601b' },
  emerald: { text: '#64c89c', area: '#0d6848' },
  green: { text: '#7bc688', area: '#2c6639' },
  teal: { text: '#43c8bd', area: '#01665f' },
  cyan: { text: '#41c4da', area: '#006576' },
  sky: { text: '#62bcf1', area: '#0f5f86' },
  blue: { text: '#86b2fa', area: '#37588d' },
  indigo: { text: '#9faafa', area: '#4b528c' },
  violet: { text: '#b4a3f4', area: '#5a4d88' },
  purple: { text: '#c29eec', area: '#644982' },
  fuchsia: { text: '#d398dd', area: '#704577' },
  pink: { text: '#ea92b6', area: '#80405c' },
  slate: { text: '#a5b3c5', area: '#4d5969' },
  gray: { text: '#b0b3b5', area: '#54585a' },
  stone: { text: '#b8b0a6', area: '#5d564d' },
  white: { text: '#ece5d6', area: '#6f6b62' },
  black: { text: '#8b938f', area: '#1b2224' },
} as const

export type Hue = keyof typeof HUES
/** The two colours of a background gradient. */
export type Gradient = readonly [from: string, to: string]

export const hueText = (hue: Hue): string => HUES[hue].text
export const hueArea = (hue: Hue): string => HUES[hue].area
export const hueGradient = (from: Hue, to: Hue): Gradient => [hueArea(from), hueArea(to)]

/** The text colour of a label, and a faint background in the same hue. */
export const hueLabel = (hue: Hue) => ({ color: HUES[hue].text, bgColor: `${HUES[hue].text}22` })

/** A colour name from a catalogue, such as `amber-500`. Shades go from 50 (light) to 950 (dark). */
export type PaletteColour = Hue | `${Hue}-${number}`

const FIRST_DEEP_SHADE = 600

const splitColour = (colour: string) => colour.split('-') as [hue: Hue, shade?: string]

/** A gradient in the colours of an object, such as a stone or a petal. Text on it may be unreadable. */
export const paletteSwatch = (colours: readonly PaletteColour[]) =>
  blend(
    colours.map((colour) => {
      const [hue, shade = 0] = splitColour(colour)
      const isDark = hue === 'black' || Number(shade) >= FIRST_DEEP_SHADE
      return isDark ? HUES[hue].area : HUES[hue].text
    }),
  )

/** Darkens a large coloured background, so that it isn't glaring and light text stays readable. */
export const darkened = (ground: string) => `linear-gradient(#04090b88 0 0), ${ground}`

/** A gradient in these colours for large backgrounds; light text stays readable on it. */
export const paletteArea = (colours: readonly PaletteColour[]) =>
  darkened(blend(colours.map((colour) => HUES[splitColour(colour)[0]].area)))

/** Repeats the last colour, as a gradient needs at least two. */
const blend = (colours: readonly string[]) => `linear-gradient(135deg, ${[...colours, colours.at(-1)].join(', ')})`

/** Parses "from-yellow-400 to-orange-500"; `undefined` unless the text is two known colours in this form. */
export function readPalette(text: string): [from: PaletteColour, to: PaletteColour] | undefined {
  const colours = /^from-([a-z]+(?:-\d{2,3})?) to-([a-z]+(?:-\d{2,3})?)$/.exec(text.trim())?.slice(1)
  const isKnown = colours?.every((colour) => Object.hasOwn(HUES, splitColour(colour)[0]))
  return isKnown ? (colours as [PaletteColour, PaletteColour]) : undefined
}
