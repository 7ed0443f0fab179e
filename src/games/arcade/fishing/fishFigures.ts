/** The SVG paths of the fish, in a square of 64 × 64, with their heads to the left. */

/** A white stroke on a figure. */
export type Mark = { d: string; width?: number; opacity?: number }
/**
 * `body` is filled and has to be a closed outline, and `marks` are stroked over it in their order.
 * `FishIcon` puts the eye near x 29, y 31 on every figure, so a new body has to cover that point.
 */
type Figure = { body: string; marks?: readonly Mark[] }

/** An oval body from x = `head` to `end`, `depth` high, with a forked tail that is twice `tail` high. */
function fish({ head = 15, end = 46, depth = 20, tail = 8 }): string {
  // The control points lie at 20 and 65 percent of this length, which puts the deepest part of the
  // oval just before its middle. With the defaults the length is 31, and they are at x 21.2 and
  // 35.15.
  const length = end - head
  // Control points: the curve itself gets only 3/4 as far from the middle.
  const [back, belly] = [32 - depth * 0.67, 32 + depth * 0.67]
  // The tail reaches 10 units past `end`, so `end` may be at most 54 in the square of 64. The
  // default of 46 gives a tip at 56. The control point 4 units before the tip cuts the fork about
  // 2 units deep, since the curve goes only halfway to it.
  const tip = end + 10
  return [
    `M${head} 33`,
    `C${head + length * 0.2} ${back} ${head + length * 0.65} ${back} ${end} 30`,
    `Q${end + 4} 28 ${tip} ${32 - tail} Q${tip - 4} 32 ${tip} ${32 + tail} Q${end + 4} 36 ${end} 34`,
    `C${head + length * 0.65} ${belly} ${head + length * 0.2} ${belly} ${head} 33Z`,
  ].join('')
}

/**
 * One outline that is pointed at both ends, without a forked tail. The two figures that use it
 * differ only in their marks.
 */
const TAPERED = 'M8 33C14 30 20 26 30 25.5C41 25 50 28 57 32C50 37 41 39.5 30 39C20 38.5 14 36 8 33Z'
const EEL =
  'M15.1 33.6C16.5 34.1 20.9 34.8 23.3 35.3C25.6 35.8 27 35.7 29.2 36.7C31.5 37.6 34 39.8 36.8 41.1C39.7 42.3 43.2 44.7 46.3 44.2C49.4 43.6 54 40.7 55.5 37.7C56.9 34.8 56.3 29.3 55.1 26.6C53.9 23.9 49.7 23 48.4 21.5C47 20 46.5 19.1 46.9 17.7C47.2 16.4 49.8 14.2 50.2 13.3C50.7 12.5 50.9 12.2 49.8 12.7C48.6 13.2 44.2 14.3 43.1 16.3C42.1 18.2 42.7 22.3 43.6 24.5C44.6 26.7 48.1 27.8 48.9 29.4C49.7 31.1 49.1 33.2 48.5 34.3C48 35.3 46.9 36 45.7 35.8C44.5 35.6 43.3 34.4 41.2 32.9C39 31.5 35.8 28.4 32.8 27.3C29.7 26.3 25.7 25.9 22.7 26.7C19.7 27.6 16.1 31.3 14.9 32.4C13.6 33.6 13.7 33.1 15.1 33.6Z'
/**
 * Swings between y 38 and 41, below the middle line at 32, so it needs a deep body such as the
 * piranha's, which reaches to about 45.
 */
const ZIGZAG = 'M24 38L27 41L30 38L33 41L36 38L39 41L42 37'

/**
 * With the defaults the oval runs from x 15 to 46. Its control points are 13.4 above and below the
 * middle, so the curve itself gets about 10 each way, which makes the depth of 20.
 */
const OTHER_FISH: Figure = { body: fish({}) }

/** `kinds` are the ids of all fish with this figure, separated by spaces. */
const FIGURES: readonly (readonly [kinds: string, figure: Figure])[] = [
  ['crucian bream', { body: fish({ depth: 25, end: 45 }), marks: [{ d: 'M34 26Q37 32 34 38' }] }],
  ['carp grass_carp', { body: fish({ head: 12, end: 47, depth: 21, tail: 11 }), marks: [{ d: 'M22 35.5H30' }] }],
  ['silver_carp salmon', { body: fish({ head: 13, depth: 19 }), marks: [{ d: 'M34 25Q39 32 34 39' }] }],
  [
    'perch tanzania_perch victoria_perch nile_perch',
    { body: fish({ depth: 22 }), marks: [{ d: 'M27 23L32 17L36 22.5', width: 2 }] },
  ],
  [
    'bass small_mouth_bass peacock_bass',
    { body: fish({ depth: 23, tail: 9 }), marks: [{ d: 'M21 37Q31 43 42 36' }, { d: 'M33 24.5H39' }] },
  ],
  [
    'bighead_carp',
    {
      body: 'M8 34C11 22 24 19 33 22C39 24 42 28 47 30Q51 28 57 24Q53 32 57 40Q51 36 47 34C41 39 37 43 29 44C18 45 9 42 8 34Z',
      marks: [{ d: 'M34 25Q40 35 29 41' }],
    },
  ],
  [
    'walleye rainbow_trout taimen lake_trout naked_carp',
    {
      body: fish({ head: 9, end: 48, depth: 16 }),
      marks: [{ d: 'M34 29H46', opacity: 0.6 }, { d: 'M33 34H46' }],
    },
  ],
  [
    'muskellunge',
    { body: TAPERED, marks: [{ d: 'M34 28.5H48' }, { d: 'M26 36L29 34L32 36L35 34L38 36L41 34L44 36' }] },
  ],
  ['pike', { body: TAPERED, marks: [{ d: 'M38 32H46' }] }],
  ['eel', { body: EEL }],
  [
    'nessie_eel',
    {
      body: EEL,
      marks: [
        { d: 'M29 26L32 19L35 28', width: 2 },
        { d: 'M37 30L41 25L42 34', width: 2 },
      ],
    },
  ],
  [
    'catfish',
    { body: fish({ depth: 21, tail: 6 }), marks: [{ d: 'M16 35Q13 40 15 46' }, { d: 'M20 37Q18 43 21 49' }] },
  ],
  ['piranha', { body: fish({ head: 17, end: 45, depth: 27, tail: 7 }), marks: [{ d: ZIGZAG }] }],
  ['arapaima', { body: fish({ head: 7, end: 47, depth: 28, tail: 12 }), marks: [{ d: 'M15 38Q30 47 46 36' }] }],
  [
    'sturgeon',
    {
      body: 'M9 36C15 31 20 25 30 25C41 25 48 29 53 29L58 20Q57 29 58 37L52 34C46 37 40 40 30 40C21 40 15 38 9 36Z',
      marks: [{ d: 'M32 28L35 25' }, { d: 'M38 29L41 26' }, { d: 'M44 30.5L47 27.5' }],
    },
  ],
  [
    'chinese_sturgeon kaluga',
    {
      body: 'M6 37C12 31 18 24 29 24C41 24 48 29 52 29L58 18Q56 29 58 38L52 34C47 38 40 41 29 41C19 41 12 40 5 37Z',
      marks: [{ d: 'M30 27L33 24' }, { d: 'M36 28L39 25' }, { d: 'M42 29.5L45 26.5' }, { d: 'M48 31L51 28' }],
    },
  ],
  [
    'coelacanth',
    {
      body: fish({ head: 12, depth: 23, tail: 10 }),
      marks: [
        { d: 'M28 39L23 47', width: 3 },
        { d: 'M37 38L42 46', width: 3 },
      ],
    },
  ],
  [
    'giant_squid',
    {
      body: 'M32 8C43 8 46 19 44 28C42 36 36 40 32 45C28 40 22 36 20 28C18 19 21 8 32 8Z',
      marks: [
        { d: 'M28 41Q20 46 17 56', width: 2.5 },
        { d: 'M32 44V58', width: 2.5 },
        { d: 'M36 41Q44 46 47 56', width: 2.5 },
      ],
    },
  ],
  [
    'phantom_ray',
    {
      body: 'M6 30C14 18 24 15 32 15C40 15 50 18 58 30C50 38 41 42 32 42C23 42 14 38 6 30Z',
      marks: [{ d: 'M32 42Q30 52 42 57', width: 2.5 }],
    },
  ],
]

/**
 * Splits each list of ids, so that `'crucian bream'` becomes two entries that share one figure
 * object. The ids need exactly one space between them, because a second one would add an empty id.
 * An id that stands in two lists gets the later figure. The map is built once, when the module
 * loads.
 */
const FIGURES_BY_KIND = new Map(
  FIGURES.flatMap(([kinds, figure]) => kinds.split(' ').map((kind) => [kind, figure] as const)),
)

/**
 * An unlisted id gets the plain fish without marks, so a fish can be drawn before it has a figure
 * of its own. The result is the shared object, not a copy, so callers must not change it.
 */
export const getFishFigure = (kind: string): Figure => FIGURES_BY_KIND.get(kind) ?? OTHER_FISH
