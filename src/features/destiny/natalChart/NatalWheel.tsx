import type { NatalChartData } from '@/services/prompts/natalChart'
import { WESTERN_ZODIAC_SIGNS } from '@/utils/calendar/zodiacSigns'
import { type Hue, hueText } from '@/utils/hues'
import { pointAt, Spoke, Wheel, WheelText } from '../Wheel'
import {
  AXIS_POINTS,
  buildNatalBodies,
  getHouseMiddle,
  getLongitude,
  getWheelRotation,
  type NatalBody,
  spreadAngles,
} from './natalBodies'

// All sizes are in SVG units.
const RIM_RADIUS = 200
const SIGN_NAMES_RADIUS = 187
const AXIS_NAMES_RADIUS = 169
const SIGNS_INNER_RADIUS = 160
const BODIES_RADIUS = 145
const ASPECTS_RADIUS = 130
const HOUSE_NUMBERS_RADIUS = 100
/** About 11 px on the screen, like `text-micro`. */
const SMALL_FONT_SIZE = 14
const SYMBOL_FONT_SIZE = 15

/** In degrees. */
const SIGN_WIDTH = 30

const SIGN_COLORS: Readonly<Record<string, Hue>> = {
  白羊座: 'red',
  金牛座: 'emerald',
  双子座: 'blue',
  巨蟹座: 'purple',
  狮子座: 'amber',
  处女座: 'green',
  天秤座: 'indigo',
  天蝎座: 'rose',
  射手座: 'orange',
  摩羯座: 'slate',
  水瓶座: 'cyan',
  双鱼座: 'pink',
}
export const getSignColour = (sign: string) => {
  const hue = SIGN_COLORS[sign]
  return hue ? hueText(hue) : 'var(--color-paper)'
}

/** `\uFE0E` prevents phones from showing a coloured emoji. */
const PLANET_GLYPHS: Readonly<Record<string, string>> = {
  太阳: '☉',
  月亮: '☽',
  水星: '☿\uFE0E',
  金星: '♀\uFE0E',
  火星: '♂\uFE0E',
  木星: '♃',
  土星: '♄',
  天王星: '♅',
  海王星: '♆',
  冥王星: '♇',
  上升点: 'ASC',
  中天: 'MC',
  // Some answers name these two by their abbreviations.
  ASC: 'ASC',
  MC: 'MC',
}
export const getGlyph = (name: string) => PLANET_GLYPHS[name]

const ASPECT_HUES: Readonly<Record<string, Hue>> = {
  合相: 'purple',
  三分相: 'emerald',
  六分相: 'blue',
  四分相: 'red',
  对分相: 'orange',
}
const EASY_ASPECTS = ['三分相', '六分相']

/** A birth chart with the ascendant on the left. */
export function NatalWheel({ chart }: { chart: NatalChartData }) {
  const rotation = getWheelRotation(chart)
  const bodies = buildNatalBodies(chart)
  const getAspectEnd = (planet: string) => {
    const body = bodies.find(({ name }) => name === planet)
    return body && pointAt(body.longitude + rotation, ASPECTS_RADIUS)
  }
  return (
    <Wheel label="星盘" radius={RIM_RADIUS} className="max-w-[320px]">
      <circle
        r={(RIM_RADIUS + SIGNS_INNER_RADIUS) / 2}
        fill="none"
        stroke="var(--color-surface)"
        strokeWidth={RIM_RADIUS - SIGNS_INNER_RADIUS}
      />
      {WESTERN_ZODIAC_SIGNS.map(({ name }, index) => (
        <g key={name}>
          <Spoke angle={index * SIGN_WIDTH + rotation} from={SIGNS_INNER_RADIUS} to={RIM_RADIUS} />
          <WheelText
            angle={(index + 0.5) * SIGN_WIDTH + rotation}
            radius={SIGN_NAMES_RADIUS}
            size={SMALL_FONT_SIZE}
            turned
            className="fill-faint"
          >
            {name.charAt(0)}
          </WheelText>
        </g>
      ))}
      <Houses houses={chart.houses} rotation={rotation} />
      {chart.aspects.map(({ planet1, planet2, type }, index) => {
        const from = getAspectEnd(planet1)
        const to = getAspectEnd(planet2)
        if (!from || !to) return null
        const hue = ASPECT_HUES[type]
        return (
          <path
            key={index}
            d={`M${from.x} ${from.y}L${to.x} ${to.y}`}
            stroke={hue ? hueText(hue) : 'var(--color-line)'}
            strokeDasharray={EASY_ASPECTS.includes(type) ? undefined : '3 3'}
            opacity="0.5"
          />
        )
      })}
      <Bodies bodies={bodies} rotation={rotation} />
      <circle r={ASPECTS_RADIUS} fill="none" stroke="var(--color-line)" />
      <circle r="5" fill="var(--color-line)" />
    </Wheel>
  )
}

const Houses = ({ houses, rotation }: { houses: NatalChartData['houses']; rotation: number }) =>
  houses.map((house, index) => {
    const cusp = getLongitude(house)
    if (cusp === undefined) return null
    // If the answer lacks the next house, the following one in its list.
    const nextHouse = houses.find(({ number }) => number === (house.number % 12) + 1) ?? houses[(index + 1) % 12]
    const nextCusp = nextHouse && getLongitude(nextHouse)
    const axis = AXIS_POINTS.find((point) => point.house === house.number)
    return (
      <g key={index}>
        <Spoke
          angle={cusp + rotation}
          to={SIGNS_INNER_RADIUS}
          stroke={axis ? 'var(--color-gold)' : undefined}
          strokeWidth={axis ? 1.5 : 1}
          opacity={axis ? 0.6 : 1}
        />
        {axis && (
          <WheelText
            angle={cusp + rotation}
            radius={AXIS_NAMES_RADIUS}
            size={SMALL_FONT_SIZE}
            turned
            className="fill-gold"
          >
            {axis.abbreviation}
          </WheelText>
        )}
        {nextCusp !== undefined && (
          <WheelText
            angle={getHouseMiddle(cusp, nextCusp) + rotation}
            radius={HOUSE_NUMBERS_RADIUS}
            size={SMALL_FONT_SIZE}
            className="fill-faint"
          >
            {house.number}
          </WheelText>
        )}
      </g>
    )
  })

const DISC_RADIUS = 10
const DISC_GAP = 1
/** Shown as ASC and MC, which need more room than a symbol. */
const AXIS_BODIES = AXIS_POINTS.flatMap(({ name, abbreviation }) => [name, abbreviation])
const WIDE_DISC_HALF_WIDTH = DISC_RADIUS * 1.7

const toDegrees = (radians: number) => radians * (180 / Math.PI)

/** Overlapping bodies are moved apart; a line leads from each to its true position. */
function Bodies({ bodies, rotation }: { bodies: readonly NatalBody[]; rotation: number }) {
  const halfWidths = bodies.map(({ name }) => (AXIS_BODIES.includes(name) ? WIDE_DISC_HALF_WIDTH : DISC_RADIUS))
  const widths = halfWidths.map((halfWidth) => toDegrees((2 * halfWidth + DISC_GAP) / BODIES_RADIUS))
  const angles = spreadAngles(
    bodies.map(({ longitude }) => longitude),
    widths,
  )
  return bodies.map(({ name, sign, longitude }, index) => {
    const angle = angles[index]! + rotation
    const { x, y } = pointAt(angle, BODIES_RADIUS)
    const tip = pointAt(longitude + rotation, ASPECTS_RADIUS)
    const halfWidth = halfWidths[index]!
    const colour = getSignColour(sign)
    return (
      <g key={index}>
        <title>{name}</title>
        <path d={`M${tip.x} ${tip.y}L${x} ${y}`} stroke={colour} />
        <rect
          x={x - halfWidth}
          y={y - DISC_RADIUS}
          width={2 * halfWidth}
          height={2 * DISC_RADIUS}
          rx={DISC_RADIUS}
          fill="var(--color-ground)"
          stroke={colour}
        />
        <WheelText
          angle={angle}
          radius={BODIES_RADIUS}
          size={halfWidth === DISC_RADIUS ? SYMBOL_FONT_SIZE : SMALL_FONT_SIZE}
          fill={colour}
        >
          {getGlyph(name) ?? '?'}
        </WheelText>
      </g>
    )
  })
}
