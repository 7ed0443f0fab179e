import type { KeyboardEvent } from 'react'
import { getNickname } from '@/services/profile/nickname'
import type { UserProfile } from '@/services/profile/userProfile'
import type { SevenGovernorsReading } from '@/services/prompts/sevenGovernors'
import { drawnSize } from '@/ui/textSize'
import { EARTHLY_BRANCHES } from '@/utils/calendar/elements'
import { firstCharacters } from '@/utils/characters'
import { type Hue, hueText } from '@/utils/hues'
import { pointAt, Spoke, Wheel, WheelText } from '../Wheel'
import { placeStars, SMALL_FONT_SIZE, WHEEL_BRANCH_ANGLES } from './starPlaces'

const RIM = 178
const MANSIONS_FROM = 153
const BRANCHES_FROM = 118
const SECTOR_FROM = 40
const HALF_LINE = 7

const MANSION_GROUPS = [
  ['角亢氐房心尾箕', 'emerald'],
  ['斗牛女虚危室壁', 'sky'],
  ['奎娄胃昴毕觜参', 'slate'],
  ['井鬼柳星张翼轸', 'pink'],
] as const
export const LUNAR_MANSIONS = MANSION_GROUPS.flatMap(([names, hue]) => [...names].map((name) => ({ name, hue })))
const MANSION_WIDTH = 360 / LUNAR_MANSIONS.length
/** Aligned so that 房, 虚, 昴 and 星 are in the middle of the branches 卯, 子, 酉 and 午. */
export const getMansionAngle = (index: number) => 142 + index * MANSION_WIDTH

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

const LONGEST_NAME = 5

type SevenGovernorsWheelProps = {
  chart: SevenGovernorsReading['chart']
  profile: UserProfile
  selected: string | undefined
  onSelect: (branch: string) => void
}

/** From the outside in: the lunar mansions, the branches, and the stars in their branches. */
export function SevenGovernorsWheel({ chart, profile, selected, onSelect }: SevenGovernorsWheelProps) {
  const nickname = getNickname(profile)
  const isLong = firstCharacters(nickname, LONGEST_NAME) !== nickname
  return (
    <Wheel label="命盘" radius={180} className="max-w-[360px]">
      {EARTHLY_BRANCHES.map((branch) => (
        <Branch key={branch} branch={branch} chart={chart} isSelected={branch === selected} onSelect={onSelect} />
      ))}
      <g className="pointer-events-none">
        {[RIM, MANSIONS_FROM, BRANCHES_FROM].map((radius) => (
          <circle key={radius} r={radius} fill="none" stroke="var(--color-line)" />
        ))}
        {LUNAR_MANSIONS.map(({ name, hue }, index) => (
          <g key={name}>
            <Spoke angle={getMansionAngle(index) - MANSION_WIDTH / 2} from={MANSIONS_FROM} to={RIM} />
            <WheelText angle={getMansionAngle(index)} radius={165.5} size={SMALL_FONT_SIZE} fill={hueText(hue)}>
              {name}
            </WheelText>
          </g>
        ))}
        <Stars stars={chart.stars} />
        <text y="-10" textAnchor="middle" className="fill-paper" style={{ fontSize: drawnSize(14) }}>
          {isLong ? `${firstCharacters(nickname, LONGEST_NAME - 1)}…` : nickname}
        </text>
        <text y="12" textAnchor="middle" className="nums fill-faint" style={{ fontSize: drawnSize(SMALL_FONT_SIZE) }}>
          {profile.birthday}
        </text>
      </g>
    </Wheel>
  )
}

type BranchProps = Pick<SevenGovernorsWheelProps, 'chart' | 'onSelect'> & { branch: string; isSelected: boolean }

function Branch({ branch, chart, isSelected, onSelect }: BranchProps) {
  const angle = -WHEEL_BRANCH_ANGLES[branch]!
  const { x, y } = pointAt(angle, (BRANCHES_FROM + MANSIONS_FROM) / 2)
  const isLife = branch === chart.mingGong
  const palace = chart.palaces.find(({ earthBranch }) => earthBranch === branch)?.name ?? ''
  const select = () => onSelect(branch)
  const selectByKey = (event: KeyboardEvent) => {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault()
    select()
  }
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
      <Spoke angle={angle + 15} from={BRANCHES_FROM} to={MANSIONS_FROM} />
      <text
        x={x}
        y={isLife ? y - HALF_LINE : y + HALF_LINE}
        textAnchor="middle"
        dominantBaseline="central"
        className={`font-display font-semibold ${isLife ? 'fill-gold' : 'fill-paper'}`}
        style={{ fontSize: drawnSize(14) }}
      >
        {branch}
      </text>
      <text
        x={x}
        y={isLife ? y + HALF_LINE : y - HALF_LINE}
        textAnchor="middle"
        dominantBaseline="central"
        className={isLife ? 'fill-gold' : 'fill-faint'}
        style={{ fontSize: drawnSize(SMALL_FONT_SIZE) }}
      >
        {isLife ? '命宫' : palace.replace(/(?<=..)宫$/, '')}
      </text>
    </g>
  )
}

function drawSector(angle: number) {
  const [a, b] = [pointAt(angle + 15, SECTOR_FROM), pointAt(angle + 15, RIM)]
  const [c, d] = [pointAt(angle - 15, RIM), pointAt(angle - 15, SECTOR_FROM)]
  return `M${a.x} ${a.y}L${b.x} ${b.y}A${RIM} ${RIM} 0 0 1 ${c.x} ${c.y}L${d.x} ${d.y}Z`
}

function Stars({ stars }: Pick<SevenGovernorsReading['chart'], 'stars'>) {
  const places = placeStars(stars)
  return stars.map(({ name }, index) => {
    const { angle, radius, nameRadius } = places[index]!
    const { x, y } = pointAt(angle, radius)
    const hue = SEVEN_GOVERNORS_STAR_COLORS[name]
    const colour = hue ? hueText(hue) : 'var(--color-paper)'
    return (
      <g key={index}>
        <circle cx={x} cy={y} r="3" fill={colour} />
        <WheelText angle={angle} radius={nameRadius} size={SMALL_FONT_SIZE} fill={colour}>
          {name}
        </WheelText>
      </g>
    )
  })
}
