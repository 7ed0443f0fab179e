import { type CSSProperties, useState } from 'react'
import { paletteArea } from '@/utils/hues'
import './scenery.css'
import { MEDITATION_TRACKS, type MeditationTrack } from './tracks'

type SceneryProps = { theme: MeditationTrack; isPlaying: boolean }

/** The animated background of a theme. */
export const Scenery = ({ theme, isPlaying }: SceneryProps) => (
  <div aria-hidden className="scenery">
    {MEDITATION_TRACKS.map(({ id, color }) => (
      <i key={id} className="sky" data-shown={id === theme.id} style={{ background: paletteArea(color) }} />
    ))}
    {theme.animation === 'waves' && <Spots kind="wave" make={makeWave} count={3} />}
    {theme.animation === 'forest' && <Spots kind="glade" make={makeGlade} count={6} />}
    {theme.animation === 'stars' && (
      <>
        <Spots kind="star" make={makeStar} count={60} />
        {isPlaying && (
          <>
            <Spots kind="shooting" make={makeShootingLight} count={8} />
            <Spots kind="core" make={() => ({ '--moves': 'core 4s ease-in-out' })} count={1} />
            <Spots kind="mote" make={makeMote} count={15} />
          </>
        )}
      </>
    )}
  </div>
)

type Look = CSSProperties & Partial<Record<`--${string}`, string | number>>
type SpotsProps = { kind: string; make: (index: number) => Look; count: number }

/** The random styles are created only once, so that the spots don't jump when the screen re-renders. */
function Spots({ kind, make, count }: SpotsProps) {
  const [looks] = useState(() => Array.from({ length: count }, (_, index) => ({ id: index, look: make(index) })))
  return looks.map(({ id, look }) => <i key={id} className={`spot ${kind}`} style={look} />)
}

const between = (low: number, high: number) => low + Math.random() * (high - low)

const makeWave = (index: number): Look => ({
  bottom: `${-20 * (index + 1)}%`,
  left: `${(index - 1) * 30}%`,
  '--moves': `wave ${8 + 2 * (index + 1)}s ease-in-out`,
})

const makeGlade = (index: number): Look => ({ left: `${10 + 14 * index}%`, bottom: `${8 + 6 * index}%` })

const makeStar = (): Look => {
  const size = between(1, 3)
  return {
    left: `${between(0, 100)}%`,
    top: `${between(0, 100)}%`,
    width: size,
    height: size,
    '--peak': between(0.3, 0.8),
    '--moves': `star ${between(2, 6)}s ease-in-out ${between(0, 3)}s`,
  }
}

const makeShootingLight = (index: number): Look => ({
  top: `${20 + 10 * index}%`,
  '--dip': `${between(50, 150)}px`,
  '--moves': `shooting ${8 + 1.5 * index}s linear ${index}s`,
})

const makeMote = (): Look => ({
  left: `${between(0, 100)}%`,
  '--peak': between(0.4, 0.7),
  // A percentage of the mote's own width of 4 px.
  '--drift': `${between(0, 20)}%`,
  '--moves': `mote ${between(6, 10)}s linear ${between(0, 5)}s`,
})
