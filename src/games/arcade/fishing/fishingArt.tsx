/** The SVG icons of the fishing game, each on a coloured tile. */

import { type CSSProperties, type ReactNode, useId } from 'react'
import { getFishFigure, type Mark } from './fishFigures'
import type { CatchRarity } from './fishingCatalogue'
import { type ArtColors, getRarityGradient } from './fishRarities'

type FrameProps = { size: number; colors: ArtColors; children: ReactNode }

/**
 * Draws the tile, the figure and a thin border in a square of 64 units, which `size` only scales.
 * The children inherit the gradient fill, the faint white stroke and the round line ends from
 * their group, so a bare path is already painted, and a child that needs something else has to
 * override it. The group also passes its gradient down as `--figure`, because `Line` needs it as a
 * stroke.
 */
function FishArtFrame({ size, colors, children }: FrameProps) {
  // The ids of gradients count for the whole page. With a fixed id, several icons would share one
  // gradient and show the wrong colours.
  const id = useId()
  // The gradient is fixed to the corners of the tile instead of each shape, so all parts of a
  // figure show sections of one continuous run of colour. `middle` has to lie between 0 and 1 and
  // equal neither, as the offsets are also the React keys.
  const gradient = (name: string, middle: number, opacities: readonly number[]) => (
    <linearGradient id={`${id}${name}`} gradientUnits="userSpaceOnUse" x1="4" y1="4" x2="60" y2="60">
      {[0, middle, 1].map((offset, index) => (
        <stop key={offset} offset={offset} stopColor={colors[index]} stopOpacity={opacities[index]} />
      ))}
    </linearGradient>
  )
  return (
    <svg width={size} height={size} viewBox="0 0 64 64" fill="none" className="flex-none" aria-hidden>
      {gradient('tile', 0.5, [0.35, 0.28, 0.24])}
      {gradient('figure', 0.55, [1, 1, 1])}
      <rect x="4" y="4" width="56" height="56" rx="18" fill={`url(#${id}tile)`} />
      <g
        fill={`url(#${id}figure)`}
        stroke="white"
        strokeOpacity="0.18"
        strokeLinecap="round"
        strokeLinejoin="round"
        style={{ '--figure': `url(#${id}figure)` } as CSSProperties}
      >
        {children}
      </g>
      <rect x="4.5" y="4.5" width="55" height="55" rx="17.5" stroke="white" strokeOpacity="0.12" />
    </svg>
  )
}

/**
 * A mark's own opacity comes before that of the list, which replaces 0.8. `undefined` also gets
 * the defaults, so `RodIcon` can pass on the values of an ornament that doesn't exist. The path is
 * the key, so it may occur only once in a list.
 */
const Marks = ({ marks = [], opacity: defaultOpacity = 0.8 }: { marks?: readonly Mark[]; opacity?: number }) =>
  marks.map(({ d, width = 1.5, opacity = defaultOpacity }) => (
    <path key={d} d={d} fill="none" strokeWidth={width} strokeOpacity={opacity} />
  ))

/** A stroke in the colours of the figure. */
const Line = ({ d, width = 2.5 }: { d: string; width?: number }) => (
  <path d={d} fill="none" className="stroke-(--figure)" strokeWidth={width} strokeOpacity="1" />
)

/**
 * `icon` chooses the shape and `rarity` only the colours. The eye comes last, so that neither body
 * nor marks cover it, and its group switches off the stroke that it would inherit from the frame.
 */
export function FishIcon({ icon, rarity, size }: { icon: string; rarity: CatchRarity; size: number }) {
  const { body, marks } = getFishFigure(icon)
  return (
    <FishArtFrame size={size} colors={getRarityGradient(rarity)}>
      <path d={body} />
      <Marks marks={marks} />
      <g stroke="none">
        <circle cx="29" cy="31" r="2.2" fill="white" fillOpacity="0.9" />
        <circle cx="29.6" cy="30.4" r="0.8" fill="black" fillOpacity="0.55" />
      </g>
    </FishArtFrame>
  )
}

/** How rods or bait from a certain power on look. `glow` is the opacity of the sparkles or dots around them. */
type PowerLook = { from: number; colors: ArtColors; glow: number }

/** The strongest first. Weaker rods and bait begin with their own colour. */
const ROD_LOOKS: readonly PowerLook[] = [
  { from: 95, colors: getRarityGradient('legendary'), glow: 0.9 },
  { from: 80, colors: getRarityGradient('epic'), glow: 0.7 },
  { from: 50, colors: ['#60a5fa', '#22d3ee', '#a3e635'], glow: 0.5 },
]
/**
 * The limits are lower than those of the rods: a power of 92 gives bait its top look, but a rod
 * only the second.
 */
const BAIT_LOOKS: readonly PowerLook[] = [
  { from: 90, colors: ['#fde047', '#fb7185', '#60a5fa'], glow: 0.9 },
  { from: 70, colors: ['#34d399', '#60a5fa', '#a78bfa'], glow: 0.75 },
  { from: 40, colors: ['#fbbf24', '#fb7185', '#34d399'], glow: 0.6 },
]
/**
 * Takes the first entry that fits, so the limits have to fall from one entry to the next. A rod of
 * 85 fails at 95 and stops at 80, but would get the wrong look if 50 came first. Below the last
 * limit the result is `undefined`, and the caller supplies a look.
 */
const findLook = (looks: readonly PowerLook[], power: number) => looks.find(({ from }) => power >= from)

/** The rings on a rod that guide its line. */
const GUIDES = [
  { cx: 40.5, cy: 16, r: 3.5 },
  { cx: 46, cy: 27, r: 3 },
  { cx: 45.5, cy: 38, r: 2.5 },
]
/** The SVG path of a circle. */
const ring = (cx: number, cy: number, r: number) =>
  `M${cx - r} ${cy}a${r} ${r} 0 1 0 ${2 * r} 0a${r} ${r} 0 1 0 ${-2 * r} 0`

/** The strokes that distinguish the rods, by their icon. */
const ORNAMENTS: ReadonlyMap<string, { opacity: number; strokes: readonly string[] }> = new Map([
  ['rod_bamboo', { opacity: 0.55, strokes: ['M16 40L22 43', 'M21 29.5L27 32.5', 'M26 19L32 22'] }],
  ['rod_carbon', { opacity: 0.6, strokes: ['M13 43L23 22', 'M22 46L32 25'] }],
  ['rod_titanium', { opacity: 0.75, strokes: [ring(40.5, 16, 5.5), ring(46, 27, 5)] }],
  ['rod_legend', { opacity: 0.85, strokes: ['M11 23Q13 13 23 11', 'M15 27Q17 18 24 16'] }],
  ['rod_void', { opacity: 0.75, strokes: ['M37 55Q32 49 37 43', 'M52 55Q57 49 52 43'] }],
  ['rod_divine', { opacity: 0.9, strokes: ['M53 14L54.5 19.5L59 21L54.5 22.5L53 28L51.5 22.5L47 21L51.5 19.5Z'] }],
  ['rod_causality', { opacity: 0.8, strokes: ['M9 33Q16 46 33 52', 'M9 40Q15 51 28 56'] }],
  ['rod_chaos', { opacity: 0.8, strokes: ['M10 25C14 14 18 25 24 12', 'M11 32C16 22 19 30 25 19'] }],
  ['rod_spacetime', { opacity: 0.85, strokes: [ring(20, 18, 6), 'M20 9V27'] }],
  [
    'rod_galaxy',
    { opacity: 0.9, strokes: ['M11 20Q32 2 54 18', 'M14 25Q30 9 49 20', ring(14, 32, 0.7), ring(54, 28, 0.7)] },
  ],
])

type RodProps = { power: number; color: string; icon: string; size: number }

/**
 * Power decides the gradient and how strong the sparkles are, and `icon` decides the ornament.
 * `color` counts only below a power of 50: a rod of 30 begins with its own colour and has sparkles
 * of opacity 0.2.
 */
export function RodIcon({ power, color, icon, size }: RodProps) {
  const { colors, glow } = findLook(ROD_LOOKS, power) ?? { colors: [color, '#60a5fa', '#22d3ee'], glow: 0.2 }
  // A rod that isn't in the map has no ornament, and `Marks` then draws an empty list.
  const ornament = ORNAMENTS.get(icon)
  return (
    <FishArtFrame size={size} colors={colors}>
      <Line d="M14 53L34 10" />
      <Line d="M34 10C44 14 49 25 46 35C44 42 50 45 48 50C46 54 41 52 43 48" />
      {GUIDES.map((guide) => (
        <circle key={guide.cy} {...guide} />
      ))}
      <Marks marks={ornament?.strokes.map((d) => ({ d }))} opacity={ornament?.opacity} />
      <Marks marks={[{ d: 'M26 8V12M24 10H28' }, { d: 'M50 8V12M48 10H52' }]} opacity={glow} />
    </FishArtFrame>
  )
}

type BaitProps = { power: number; color: string; size: number }

/**
 * The shape is the same for all bait, so only the colours and the dots tell them apart. The limits
 * are inclusive: a power of 40 already gets a fixed gradient, while 39 still begins with the
 * bait's own colour.
 */
export function BaitIcon({ power, color, size }: BaitProps) {
  const { colors, glow } = findLook(BAIT_LOOKS, power) ?? { colors: [color, '#fbbf24', '#fb7185'], glow: 0.4 }
  // The opacity of the dots multiplies with that of their fill, so a glow of 0.9 shows them at
  // about 0.77.
  return (
    <FishArtFrame size={size} colors={colors}>
      <path d="M30 11C44 16 52 28 48 41C44 54 26 56 19 46C13 37 20 27 29 29C36 31 36 40 29 41C34 46 41 40 40 32C39 24 31 20 30 11Z" />
      <Marks
        marks={[
          { d: 'M38 27Q43 25 47 26', width: 2 },
          { d: 'M39 40Q43 42 46 46', width: 2 },
        ]}
      />
      <g fill="white" fillOpacity="0.85" stroke="none" opacity={glow}>
        <circle cx="46" cy="13" r="1.6" />
        <circle cx="51" cy="17" r="1.2" />
        <circle cx="52" cy="23" r="1" />
      </g>
    </FishArtFrame>
  )
}

/**
 * The same for all gear, since `GearIcon` is given neither a power nor a rarity to choose by.
 */
const GEAR_COLORS: ArtColors = ['#a78bfa', '#60a5fa', '#34d399']

/**
 * Every icon other than `hat` gets the second drawing, so a new kind of gear needs a branch of its
 * own to look different. The handle there is a `Line`, because a plain path would be filled with
 * the gradient and become a solid shape.
 */
export const GearIcon = ({ icon, size }: { icon: string; size: number }) => (
  <FishArtFrame size={size} colors={GEAR_COLORS}>
    {icon === 'hat' ? (
      <>
        <path d="M18 38C17 13 47 13 46 38Z" />
        <path d="M7 42C15 33 22 37 32 37C42 37 49 33 57 42C48 50 16 50 7 42Z" />
        <Marks marks={[{ d: 'M18 32Q32 37 46 32', width: 2 }]} />
      </>
    ) : (
      <>
        <path d="M13 29H51L45 52Q32 55 19 52Z" />
        <Line d="M18 29C18 7 46 7 46 29" />
        <Marks marks={[{ d: 'M15.5 38Q32 42 48.5 38', width: 2 }]} />
      </>
    )}
  </FishArtFrame>
)
