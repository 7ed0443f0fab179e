import { useEffect } from 'react'
import { getTrigramLines, TRIGRAMS } from '@/services/catalogue/hexagrams'
import { MERIDIAN_CLOCK } from '@/services/wellness/meridianClock'
import { reportBadgeAction } from '@/services/windowEvents'
import { twoDigits } from '@/utils/numbers'

/** Both clockwise from the top, which is midnight (north) here; traditional drawings have south at the top. */
export const LATER_HEAVEN_TRIGRAMS = [...'坎艮震巽离坤兑乾']
export const EARLY_HEAVEN_TRIGRAMS = [...'坤震离兑乾巽坎艮']

/** The magic square 洛书. */
const LO_SHU = [
  [4, 9, 2],
  [3, 5, 7],
  [8, 1, 6],
]

const DOUBLE_HOUR_DEGREES = 30
/** From the middle of a double-hour to its beginning or end. */
const HALF_DOUBLE_HOUR_DEGREES = DOUBLE_HOUR_DEGREES / 2
/** Up to the edge of the drawing. */
const DIAL_RADIUS = 200
/** From the centre to the tip of the hand, where the sector of each double-hour begins. */
const HAND_RADIUS = 130

/** `angle` is in degrees, clockwise from the top. */
const toPoint = (angle: number, radius: number) => {
  const radians = (angle * Math.PI) / 180
  return { x: Math.sin(radians) * radius, y: -Math.cos(radians) * radius }
}

/** A dial with the twelve double-hours, their organs and two rings of trigrams. Its hand points to the active hour. */
export function MeridianDial({ active }: { active: number }) {
  // Earns the badge for a visit to the clock, on each screen that has this dial.
  useEffect(() => void reportBadgeAction('visit_meridian_clock'), [])
  const { shichen, organ, element } = MERIDIAN_CLOCK[active]!
  const tip = toPoint(active * DOUBLE_HOUR_DEGREES, HAND_RADIUS)
  return (
    <svg
      viewBox="-200 -200 400 400"
      className="mx-auto block w-full"
      role="img"
      aria-label={`养生时钟：${shichen}，${organ}，${element}`}
    >
      <LoShu />
      <text x="200" y="-188" fontSize="14" textAnchor="end" className="fill-faint">
        Element
      </text>
      <text x="200" y="-162" fontSize="24" textAnchor="end" className="fill-paper font-display font-semibold">
        {element}
      </text>
      <g fill="none" stroke="var(--color-line)">
        <circle r="190" />
        <circle r="160" />
        <circle r="95" />
        <circle r="70" />
      </g>
      <path d={`M0 0L${tip.x} ${tip.y}`} stroke="var(--color-gold)" strokeWidth="1.5" />
      <TrigramRing names={LATER_HEAVEN_TRIGRAMS} radius={85} />
      <TrigramRing names={EARLY_HEAVEN_TRIGRAMS} radius={60} />
      <Taiji />
      <MeridianDialTicks active={active} />
      <circle cx={tip.x} cy={tip.y} r="3" fill="var(--color-gold)" />
      <circle r="3" fill="var(--color-gold)" />
    </svg>
  )
}

const MeridianDialTicks = ({ active }: { active: number }) =>
  MERIDIAN_CLOCK.map((hour, index) => {
    const angle = index * DOUBLE_HOUR_DEGREES
    const isActive = index === active
    const from = toPoint(angle + HALF_DOUBLE_HOUR_DEGREES, HAND_RADIUS)
    const to = toPoint(angle + HALF_DOUBLE_HOUR_DEGREES, DIAL_RADIUS)
    return (
      <g key={hour.branch} className={isActive ? 'fill-gold' : 'fill-faint'}>
        <path d={`M${from.x} ${from.y}L${to.x} ${to.y}`} stroke="var(--color-line)" />
        <DialText angle={angle} radius={175} size={15} lines={[hour.organ]} />
        <DialText angle={angle} radius={147} size={20} lines={[hour.branch]} display />
        {/* Each function has four characters, two in each line. */}
        <DialText angle={angle} radius={112} size={14} lines={[hour.function.slice(0, 2), hour.function.slice(2)]} />
        <g className="nums fill-faint">
          <DialText
            angle={angle - HALF_DOUBLE_HOUR_DEGREES}
            radius={HAND_RADIUS}
            size={14}
            lines={[twoDigits(hour.startHour)]}
          />
        </g>
      </g>
    )
  })

type DialTextProps = { angle: number; radius: number; size: number; lines: readonly string[]; display?: boolean }

/** Upright text. Its outline in the background colour hides the hand behind it. */
function DialText({ angle, radius, size, lines, display }: DialTextProps) {
  const { x, y } = toPoint(angle, radius)
  return lines.map((line, index) => (
    <text
      key={line}
      x={x}
      y={y + (index - (lines.length - 1) / 2) * size}
      fontSize={size}
      textAnchor="middle"
      dominantBaseline="central"
      stroke="var(--color-ground)"
      strokeWidth="4"
      paintOrder="stroke"
      className={display ? 'font-display font-semibold' : ''}
    >
      {line}
    </text>
  ))
}

const TRIGRAM_DEGREES = 45

type TrigramRingProps = { names: readonly string[]; radius: number }

/** The lowest line of each trigram is nearest the centre. */
const TrigramRing = ({ names, radius }: TrigramRingProps) =>
  names.map((name, index) => (
    <g key={name} transform={`rotate(${index * TRIGRAM_DEGREES}) translate(0 ${-radius})`}>
      <rect x="-11" y="-8" width="22" height="16" fill="var(--color-ground)" />
      {getTrigramLines(TRIGRAMS.find((trigram) => trigram.name === name)!).map((isUnbroken, lineIndex) => (
        <path
          key={lineIndex}
          d={isUnbroken ? 'M-9 0h18' : 'M-9 0h7m4 0h7'}
          transform={`translate(0 ${5 - lineIndex * 5})`}
          stroke="var(--color-faint)"
          strokeWidth="1.8"
        />
      ))}
    </g>
  ))

const Taiji = () => (
  <g stroke="var(--color-faint)">
    <circle r="20" fill="var(--color-ground)" />
    <path d="M0-20A20 20 0 0 1 0 20A10 10 0 0 1 0 0A10 10 0 0 0 0-20Z" fill="var(--color-faint)" />
    <circle cy="-10" r="2.5" fill="var(--color-faint)" />
    <circle cy="10" r="2.5" fill="var(--color-ground)" />
  </g>
)

const LO_SHU_CELL = 18
const LO_SHU_RING_RADIUS = 5.5

/** Each number of the square is a ring with as many dots. */
const LoShu = () => (
  <g transform="translate(-190 -190)" stroke="var(--color-line)" fill="none">
    {LO_SHU.flatMap((row, y) =>
      row.map((count, x) => (
        <g key={count} transform={`translate(${x * LO_SHU_CELL} ${y * LO_SHU_CELL})`}>
          <circle r={LO_SHU_RING_RADIUS} strokeWidth="0.75" />
          {Array.from({ length: count }, (_, dot) => {
            const { x: cx, y: cy } = toPoint((dot / count) * 360, LO_SHU_RING_RADIUS)
            return <circle key={dot} cx={cx} cy={cy} r="1.2" stroke="none" fill="var(--color-line-strong)" />
          })}
        </g>
      )),
    )}
  </g>
)
