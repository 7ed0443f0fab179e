import { useState } from 'react'
import { drawnSize } from '@/ui/textSize'
import { mod } from '@/utils/numbers'

/** In SVG units, like the radii; the dial is never wider than this in CSS pixels. */
const SIZE = 272
const RIM_RADIUS = 104
const NAMES_RADIUS = 122

const TICKS = 72
const TICKS_PER_DIRECTION = TICKS / 8

type DirectionDialProps = {
  label: string
  /** Degrees clockwise from north. */
  bearing: number
  /** Labels around the dial, evenly spaced, clockwise from the top. */
  names: readonly string[]
  chosenName?: string
  /** Covers the centre of the dial. */
  badge?: { name: string; value: string }
}

/** A compass needle that points in a direction. The ring of ticks rotates with it, the names don't. */
export function DirectionDial({ label, bearing, names, chosenName, badge }: DirectionDialProps) {
  const rotation = useShortestRotation(bearing)
  return (
    <svg
      viewBox={`${-SIZE / 2} ${-SIZE / 2} ${SIZE} ${SIZE}`}
      className="mx-auto w-[272px] max-w-full font-display"
      role="img"
      aria-label={label}
    >
      <g className="transition-transform duration-value" style={{ transform: `rotate(${rotation}deg)` }}>
        <circle r={RIM_RADIUS} fill="none" stroke="var(--color-line-strong)" />
        <circle r={RIM_RADIUS - 22} fill="none" stroke="var(--color-line)" />
        {Array.from({ length: TICKS }, (_, index) => {
          const isDirection = index % TICKS_PER_DIRECTION === 0
          return (
            <path
              key={index}
              d={`M0 ${5 - RIM_RADIUS}v${isDirection ? 12 : 5}`}
              stroke={`var(--color-${isDirection ? 'faint' : 'line-strong'})`}
              transform={`rotate(${(index * 360) / TICKS})`}
            />
          )
        })}
        {/* The needle and its tip. */}
        <path d={`M0 0V${24 - RIM_RADIUS}`} stroke="var(--color-gold)" strokeWidth="2" />
        <path d={`M0 ${8 - RIM_RADIUS}l-6 18h12z`} fill="var(--color-gold)" />
        <circle r="4" fill="var(--color-gold)" />
      </g>
      {names.map((name, index) => {
        const angle = (index / names.length) * 2 * Math.PI
        const isChosen = name === chosenName
        return (
          <text
            key={name}
            x={Math.sin(angle) * NAMES_RADIUS}
            y={-Math.cos(angle) * NAMES_RADIUS}
            textAnchor="middle"
            dominantBaseline="central"
            className={isChosen ? 'fill-gold font-semibold' : 'fill-faint'}
            style={{ fontSize: drawnSize(isChosen ? 16 : 13) }}
          >
            {name}
          </text>
        )
      })}
      {badge && (
        <g textAnchor="middle" dominantBaseline="central">
          <circle r="34" fill="var(--color-surface)" stroke="var(--color-gold)" />
          <text y="-11" className="fill-soft" style={{ fontSize: drawnSize(11) }}>
            {badge.name}
          </text>
          <text y="9" className="fill-gold font-semibold" style={{ fontSize: drawnSize(18) }}>
            {badge.value}
          </text>
        </g>
      )}
    </svg>
  )
}

/**
 * Returns the rotation for a bearing, as close as possible to the previous one: from 350 to 370, not to 10. Unlike
 * `turnTo` in `features/daily/compass/heading.ts`, which rotates a dial against the phone, this rotates clockwise.
 */
function useShortestRotation(bearing: number) {
  const [angle, setAngle] = useState(bearing)
  const next = angle + mod(bearing - angle + 180, 360) - 180
  if (next !== angle) setAngle(next)
  return next
}
