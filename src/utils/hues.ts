/**
 * The named hues of catalogue entries, all of one lightness: `text` reads well on every dark ground, and paper-white
 * words read well on `area`.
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
} as const

export type Hue = keyof typeof HUES
/** Two colours that run into each other behind words or a symbol. */
export type Gradient = readonly [from: string, to: string]

export const hueText = (hue: Hue): string => HUES[hue].text
export const hueGradient = (from: Hue, to: Hue): Gradient => [HUES[from].area, HUES[to].area]

/** A label's colour, and the faint ground of the same hue behind it. */
export const hueLabel = (hue: Hue) => ({ color: HUES[hue].text, bgColor: `${HUES[hue].text}22` })
