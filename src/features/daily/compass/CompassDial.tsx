import type { ReactNode } from 'react'

/** The 24 directions, clockwise from north. Every third is one of the eight main ones. */
const MOUNTAINS = [...'子癸丑艮寅甲卯乙辰巽巳丙午丁未坤申庚酉辛戌乾亥壬']
const TRIGRAMS = [...'坎艮震巽离坤兑乾']
/** Dials below this size, in pixels, have smaller texts. */
const SMALL_DIAL = 330

/**
 * All lengths scale with the dial, but some have a minimum, so that small dials stay legible. Radii and distances are
 * measured from the centre.
 */
function measureDial(size: number) {
  const radius = size / 2
  const share = (part: number, least = 0) => Math.max(least, Math.round(part * size))
  return {
    radius,
    rimWidth: share(0.03, 8),
    outerRingRadius: radius - share(0.055),
    innerRingRadius: radius - share(0.16),
    mountainDistance: radius - share(0.1, 34),
    tickDistance: radius - share(0.045, 14),
    markerDistance: radius - share(0.155, 50),
    trigramDistance: radius - share(0.28, 95),
    hubRadius: share(0.12, 34),
    /** Of the golden circle inside the hub. Its diameter is a whole number of pixels. */
    goldCircleRadius: share(0.085, 28) / 2,
    tickLengths: { long: share(0.04, 10), medium: share(0.028, 7), short: share(0.018, 4) },
    markerSize: share(0.022, 8),
    mountainFontSize: size < SMALL_DIAL ? 10 : 12,
    trigramFontSize: size < SMALL_DIAL ? 12 : 13,
  }
}

/** The ticks are five degrees apart; every sixth is long, and every other one of the rest is medium. */
function getTickKind(index: number) {
  if (index % 6 === 0) return 'long'
  return index % 2 === 0 ? 'medium' : 'short'
}

type CompassDialProps = {
  size: number
  /** In degrees, clockwise. */
  rotation: number
}

/** Only the dial rotates; the pointer, the hairlines and the markers don't. */
export function CompassDial({ size, rotation }: CompassDialProps) {
  const dial = measureDial(size)
  const { radius } = dial
  return (
    <svg width={size} height={size} viewBox={`${-radius} ${-radius} ${size} ${size}`} role="img" aria-label="罗盘">
      <path d={`M0 ${-radius}V${radius}M${-radius} 0H${radius}`} stroke="var(--color-line)" strokeWidth="0.75" />
      <g className="transition-transform duration-300 ease-out" style={{ transform: `rotate(${rotation}deg)` }}>
        <circle r={radius - dial.rimWidth / 2} fill="none" stroke="var(--color-surface)" strokeWidth={dial.rimWidth} />
        <circle r={radius - 0.5} fill="none" stroke="var(--color-line-strong)" />
        <circle r={dial.outerRingRadius} fill="none" stroke="var(--color-line)" />
        <circle r={dial.innerRingRadius} fill="none" stroke="var(--color-line)" />
        {Array.from({ length: 72 }, (_, index) => {
          const kind = getTickKind(index)
          return (
            <path
              key={index}
              d={`M0 ${-dial.tickDistance - dial.tickLengths[kind] / 2}v${dial.tickLengths[kind]}`}
              stroke={kind === 'long' ? 'var(--color-soft)' : 'var(--color-line-strong)'}
              transform={`rotate(${index * 5})`}
            />
          )
        })}
        {MOUNTAINS.map((name, index) => (
          <DialText key={name} angle={index * 15} distance={dial.mountainDistance} size={dial.mountainFontSize}>
            <tspan className={index % 3 === 0 ? 'fill-gold font-semibold' : 'fill-soft'}>{name}</tspan>
          </DialText>
        ))}
        {TRIGRAMS.map((name, index) => (
          <DialText key={name} angle={index * 45} distance={dial.trigramDistance} size={dial.trigramFontSize}>
            <tspan className="fill-paper">{name}</tspan>
          </DialText>
        ))}
        <circle r={dial.hubRadius} fill="var(--color-surface)" stroke="var(--color-line-strong)" />
        <circle r={dial.goldCircleRadius} fill="none" stroke="var(--color-gold)" />
      </g>
      {[0, 90, 180, 270].map((angle) => (
        <rect
          key={angle}
          x={-dial.markerSize / 2}
          y={-dial.markerDistance - dial.markerSize / 2}
          width={dial.markerSize}
          height={dial.markerSize}
          fill="var(--color-line-strong)"
          transform={`rotate(${angle})`}
        />
      ))}
      <Pointer radius={radius} rimWidth={dial.rimWidth} />
    </svg>
  )
}

const POINTER_WIDTH = 12
/** Distance of the pointer from the edge of the dial. */
const POINTER_MARGIN = 2
/** How far the pointer's tip extends beyond the rim, towards the centre. */
const POINTER_OVERHANG = 14

/** A triangle at the top whose tip points to the centre. */
function Pointer({ radius, rimWidth }: { radius: number; rimWidth: number }) {
  const baseY = -radius + POINTER_MARGIN
  const tipY = -radius + rimWidth + POINTER_OVERHANG
  return <path d={`M0 ${tipY}L${-POINTER_WIDTH / 2} ${baseY}h${POINTER_WIDTH}z`} fill="var(--color-cinnabar)" />
}

type DialTextProps = { angle: number; distance: number; size: number; children: ReactNode }

/** A label on the dial. `angle` is in degrees clockwise from north. */
const DialText = ({ angle, distance, size, children }: DialTextProps) => (
  <text
    x={Math.sin((angle * Math.PI) / 180) * distance}
    y={-Math.cos((angle * Math.PI) / 180) * distance}
    fontSize={size}
    textAnchor="middle"
    dominantBaseline="central"
    className="font-display"
  >
    {children}
  </text>
)
