import { type ReactNode, useId } from 'react'

/**
 * The colours of the emblems: gradients from light at the top to dark, as if lit from above. All emblems are drawn on a
 * transparent canvas of 64 × 64 units.
 */
const INKS = {
  red: ['#f2866b', '#b23325'],
  gold: ['#fae6ae', '#cf9a45'],
  straw: ['#eec283', '#a9692f'],
  paper: ['#fffaf0', '#d8ccb4'],
  jade: ['#a5dfc2', '#388468'],
  azure: ['#a8cff5', '#3a66aa'],
  violet: ['#cfbff2', '#7259b5'],
  rose: ['#fbccd4', '#cf5f7a'],
} as const

type InkName = keyof typeof INKS

const GLOW = '#ffb070'

type PictureProps<Name extends InkName> = {
  inks: readonly Name[]
  /** Adds a soft light behind the emblem. */
  glows?: boolean
  /** Renders the shapes; receives a value for `fill` for each ink. */
  children: (fills: Record<Name, string>) => ReactNode
}

/** An emblem in several colours. Their gradients extend over the height of each shape. */
export function Picture<Name extends InkName>({ inks, glows, children }: PictureProps<Name>) {
  const id = useId()
  const fills = Object.fromEntries(inks.map((ink) => [ink, `url(#${id}${ink})`])) as Record<Name, string>
  return (
    <Canvas>
      <defs>
        {inks.map((ink) => (
          <linearGradient key={ink} id={id + ink} x2="0" y2="1">
            <Stops colours={INKS[ink]} />
          </linearGradient>
        ))}
        {glows && (
          <radialGradient id={`${id}glow`}>
            <stop stopColor={GLOW} stopOpacity="0.6" />
            <stop offset="1" stopColor={GLOW} stopOpacity="0" />
          </radialGradient>
        )}
      </defs>
      {glows && <circle cx="32" cy="32" r="32" fill={`url(#${id}glow)`} />}
      {children(fills)}
    </Canvas>
  )
}

type GlyphProps = { from: string; to: string; children: ReactNode }

/** A simple symbol in one gradient, which extends over the whole canvas. Lines only need a `strokeWidth`. */
export function Glyph({ from, to, children }: GlyphProps) {
  const id = useId()
  return (
    <Canvas>
      <linearGradient id={id} gradientUnits="userSpaceOnUse" x1="14" y1="6" x2="50" y2="58">
        <Stops colours={[from, to]} />
      </linearGradient>
      <g fill={`url(#${id})`} stroke={`url(#${id})`} strokeWidth="0" strokeLinecap="round" strokeLinejoin="round">
        {children}
      </g>
    </Canvas>
  )
}

const Canvas = ({ children }: { children: ReactNode }) => (
  <svg viewBox="0 0 64 64" className="size-full" aria-hidden>
    {children}
  </svg>
)

const Stops = ({ colours: [from, to] }: { colours: readonly [string, string] }) => (
  <>
    <stop stopColor={from} />
    <stop offset="1" stopColor={to} />
  </>
)

/** Renders its children, the left half of an emblem, and their mirror image on the right. */
export const Mirrored = ({ children }: { children: ReactNode }) => (
  <>
    {children}
    <g transform="matrix(-1 0 0 1 64 0)">{children}</g>
  </>
)
