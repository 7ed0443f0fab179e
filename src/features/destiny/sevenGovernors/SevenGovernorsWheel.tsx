/*
 * Draws the chart as rings around the nickname and birthday. The branches come first, as focusable
 * sectors that report a tap through `onSelect`; the parent holds the selection. Circles, mansions,
 * stars and the texts in the centre are painted over them with pointer events off, so a tap on a
 * star still reaches the sector beneath. Angles in degrees are turned into coordinates by
 * `pointAt`, and the radii below are shared, so that neighbouring rings meet.
 */
import type { KeyboardEvent } from 'react'
import { getNickname } from '@/services/profile/nickname'
import type { UserProfile } from '@/services/profile/userProfile'
import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import { drawnSize } from '@/ui/textSize'
import { EARTHLY_BRANCHES } from '@/utils/calendar/elements'
import { firstCharacters } from '@/utils/characters'
import { type Hue, hueText } from '@/utils/hues'
import { pointAt, Spoke, Wheel, WheelText } from '../Wheel'
import { DOT_RADIUS, getBranchAngle, placeStars, SMALL_FONT_SIZE } from './starPlaces'

// All sizes are in SVG units.
const WHEEL_RADIUS = 180
const RIM_RADIUS = 178
/**
 * The mansions lie between this radius and the rim, and the branches between this one and
 * `BRANCHES_INNER_RADIUS`.
 */
const MANSIONS_INNER_RADIUS = 153
const BRANCHES_INNER_RADIUS = 118
/**
 * Sectors begin here and reach to the rim, so the mansion names belong to the area that can be
 * tapped, but the centre doesn't.
 */
const SECTORS_INNER_RADIUS = 40
/**
 * The branch and its palace name are moved by this much in opposite directions from the middle of
 * the ring, so they are 14 units apart.
 */
const HALF_LINE_HEIGHT = 7
const LARGE_FONT_SIZE = 14
/** In degrees. */
const HALF_SECTOR = 15

/**
 * The order matters: the position of a character in the joined groups determines its angle on the
 * wheel.
 */
const MANSION_GROUPS = [
  ['角亢氐房心尾箕', 'emerald'],
  ['斗牛女虚危室壁', 'sky'],
  ['奎娄胃昴毕觜参', 'slate'],
  ['井鬼柳星张翼轸', 'pink'],
] as const
export const LUNAR_MANSIONS = MANSION_GROUPS.flatMap(([names, hue]) => [...names].map((name) => ({ name, hue })))
/**
 * 28 mansions, so about 12.86° each. They don't line up with the 30° of a branch.
 */
const MANSION_WIDTH = 360 / LUNAR_MANSIONS.length
/** Aligned so that 房, 虚, 昴 and 星 are in the middle of the branches 卯, 子, 酉 and 午. */
export const getMansionAngle = (index: number) => 142 + index * MANSION_WIDTH

/**
 * The names come from the AI answer, so a star may be absent here; `Stars` then uses the colour of
 * normal text.
 */
const SEVEN_GOVERNORS_STAR_COLORS: Readonly<Record<string, Hue>> = {
  太阳: 'orange',
  月亮: 'slate',
  木星: 'blue',
  火星: 'red',
  土星: 'yellow',
  金星: 'pink',
  水星: 'cyan',
  罗睺: 'purple',
  计都: 'teal',
  月孛: 'indigo',
  紫气: 'violet',
}

/**
 * In characters as a reader sees them, so an emoji made of several code points counts as one.
 */
const MAX_NICKNAME_LENGTH = 5

type SevenGovernorsWheelProps = {
  /**
   * Its branches must be normalised to single characters, as they are compared with
   * `EARTHLY_BRANCHES`.
   */
  chart: SevenGovernorsReading['chart']
  profile: UserProfile
  selected: string | undefined
  onSelect: (branch: string) => void
}

/** From the outside in: the lunar mansions, the branches, and the stars in their branches. */
export function SevenGovernorsWheel({ chart, profile, selected, onSelect }: SevenGovernorsWheelProps) {
  const nickname = getNickname(profile)
  // If the first five characters aren't the whole name, it is longer. It then shows four and an
  // ellipsis, which together take up five places again.
  const isNicknameTooLong = firstCharacters(nickname, MAX_NICKNAME_LENGTH) !== nickname
  return (
    <Wheel label="命盘" radius={WHEEL_RADIUS} className="max-w-[360px]">
      {EARTHLY_BRANCHES.map((branch) => (
        <Branch key={branch} branch={branch} chart={chart} isSelected={branch === selected} onSelect={onSelect} />
      ))}
      <g className="pointer-events-none">
        {[RIM_RADIUS, MANSIONS_INNER_RADIUS, BRANCHES_INNER_RADIUS].map((radius) => (
          <circle key={radius} r={radius} fill="none" stroke="var(--color-line)" />
        ))}
        {LUNAR_MANSIONS.map(({ name, hue }, index) => (
          <g key={name}>
            <Spoke angle={getMansionAngle(index) - MANSION_WIDTH / 2} from={MANSIONS_INNER_RADIUS} to={RIM_RADIUS} />
            <WheelText
              angle={getMansionAngle(index)}
              radius={(MANSIONS_INNER_RADIUS + RIM_RADIUS) / 2}
              size={SMALL_FONT_SIZE}
              fill={hueText(hue)}
            >
              {name}
            </WheelText>
          </g>
        ))}
        <Stars stars={chart.stars} />
        <text y="-10" textAnchor="middle" className="fill-paper" style={{ fontSize: drawnSize(LARGE_FONT_SIZE) }}>
          {isNicknameTooLong ? `${firstCharacters(nickname, MAX_NICKNAME_LENGTH - 1)}…` : nickname}
        </text>
        <text y="12" textAnchor="middle" className="nums fill-faint" style={{ fontSize: drawnSize(SMALL_FONT_SIZE) }}>
          {profile.birthday}
        </text>
      </g>
    </Wheel>
  )
}

type BranchProps = Pick<SevenGovernorsWheelProps, 'chart' | 'onSelect'> & { branch: string; isSelected: boolean }

/**
 * One sector with its branch and palace name, which acts as a toggle button for assistive
 * technology.
 */
function Branch({ branch, chart, isSelected, onSelect }: BranchProps) {
  const angle = getBranchAngle(branch)
  // The middle of the branch ring, at a radius of 135.5; both texts are placed around this point.
  const { x, y } = pointAt(angle, (BRANCHES_INNER_RADIUS + MANSIONS_INNER_RADIUS) / 2)
  // 命宫 is written below its branch, the other palaces above theirs.
  const isLife = branch === chart.mingGong
  // Empty if the answer has no palace for this branch; the sector can be selected all the same.
  const palace = chart.palaces.find(({ earthBranch }) => earthBranch === branch)?.name ?? ''
  // Removes 宫 only after two characters: 夫妻宫 becomes 夫妻, but 命宫 stays.
  const shortPalace = palace.replace(/(?<=..)宫$/, '')
  const select = () => onSelect(branch)
  // An SVG group isn't a native button, so Enter and Space have to be handled here.
  const selectByKey = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' && event.key !== ' ') return
    // Keeps Space from scrolling the page.
    event.preventDefault()
    select()
  }
  // An unselected sector is filled with `transparent` rather than `none`, because an area without
  // a fill wouldn't receive taps.
  return (
    <g
      role="button"
      tabIndex={0}
      aria-label={`${branch}宫 ${palace}`}
      aria-pressed={isSelected}
      className="cursor-pointer [&:not(:focus-visible)]:outline-none"
      onClick={select}
      onKeyDown={selectByKey}
    >
      <path d={drawSector(angle)} fill={isSelected ? 'var(--color-raised)' : 'transparent'} />
      <Spoke angle={angle + HALF_SECTOR} from={BRANCHES_INNER_RADIUS} to={MANSIONS_INNER_RADIUS} />
      <text
        x={x}
        y={isLife ? y - HALF_LINE_HEIGHT : y + HALF_LINE_HEIGHT}
        textAnchor="middle"
        dominantBaseline="central"
        className={`font-display font-semibold ${isLife ? 'fill-gold' : 'fill-paper'}`}
        style={{ fontSize: drawnSize(LARGE_FONT_SIZE) }}
      >
        {branch}
      </text>
      <text
        x={x}
        y={isLife ? y + HALF_LINE_HEIGHT : y - HALF_LINE_HEIGHT}
        textAnchor="middle"
        dominantBaseline="central"
        className={isLife ? 'fill-gold' : 'fill-faint'}
        style={{ fontSize: drawnSize(SMALL_FONT_SIZE) }}
      >
        {isLife ? '命宫' : shortPalace}
      </text>
    </g>
  )
}

/**
 * Goes from the inner radius out to the rim, along the rim to the other side, back in, and closes
 * with a straight line. A sector spans 30°, so the arc is the short one (first flag 0). The second
 * flag fixes its direction, so swapping the start and end angles would bend the arc inwards.
 */
function drawSector(angle: number) {
  const innerStart = pointAt(angle + HALF_SECTOR, SECTORS_INNER_RADIUS)
  const outerStart = pointAt(angle + HALF_SECTOR, RIM_RADIUS)
  const outerEnd = pointAt(angle - HALF_SECTOR, RIM_RADIUS)
  const innerEnd = pointAt(angle - HALF_SECTOR, SECTORS_INNER_RADIUS)
  return [
    `M${innerStart.x} ${innerStart.y}`,
    `L${outerStart.x} ${outerStart.y}`,
    `A${RIM_RADIUS} ${RIM_RADIUS} 0 0 1 ${outerEnd.x} ${outerEnd.y}`,
    `L${innerEnd.x} ${innerEnd.y}Z`,
  ].join('')
}

function Stars({ stars }: Pick<SevenGovernorsReading['chart'], 'stars'>) {
  // Computed for all stars at once, since stars in the same branch have to make room for each
  // other.
  const places = placeStars(stars)
  // The index serves as key because the AI might name a star twice.
  return stars.map(({ name }, index) => {
    // Relies on `placeStars` returning one place per star, in the order of the input.
    const { angle, radius, nameRadius } = places[index]!
    const { x, y } = pointAt(angle, radius)
    const hue = SEVEN_GOVERNORS_STAR_COLORS[name]
    const colour = hue ? hueText(hue) : 'var(--color-paper)'
    return (
      <g key={index}>
        <circle cx={x} cy={y} r={DOT_RADIUS} fill={colour} />
        <WheelText angle={angle} radius={nameRadius} size={SMALL_FONT_SIZE} fill={colour}>
          {name}
        </WheelText>
      </g>
    )
  })
}
