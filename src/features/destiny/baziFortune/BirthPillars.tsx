import { Chip, Figure } from '@/ui/measures'
import { getColour } from '@/ui/tint'
import type { BaziChart } from '@/utils/calendar/baziChart'
import { PILLAR_NAMES, pillarAt } from '@/utils/calendar/pillars'

const DAY_PILLAR_INDEX = 2

type BirthPillarsProps = { chart: BaziChart; dayMaster: string }

/** The day pillar represents the user, so it is highlighted. */
export const BirthPillars = ({ chart: { pillars, zodiac }, dayMaster }: BirthPillarsProps) => (
  <section className="pt-4 pb-7">
    <SixtyPillars marked={pillars} />
    <ol className="mt-2 grid grid-cols-[1fr_1fr_1.5fr_1fr] items-end text-center">
      {pillars.map((pillar, index) => {
        const isDayPillar = index === DAY_PILLAR_INDEX
        return (
          <li key={PILLAR_NAMES[index]} className="grid justify-items-center gap-3">
            {isDayPillar && <Chip tint="gold">日元 · 主星</Chip>}
            <Figure size={isDayPillar ? 'display' : 'figure'} className={isDayPillar ? 'text-gold' : 'text-soft'}>
              {[...pillar].map((character, place) => (
                <span key={place} className="block py-0.5">
                  {character}
                </span>
              ))}
            </Figure>
            <span className="text-faint text-label">{PILLAR_NAMES[index]}</span>
          </li>
        )
      })}
    </ol>
    <p className="mt-5 flex flex-wrap justify-center gap-2">
      <Chip>生肖：{zodiac}</Chip>
      <Chip>元神：{dayMaster}命</Chip>
    </p>
  </section>
)

// The size of the drawing, the radius of the arc and the height of its top, in SVG units.
const WIDTH = 350
const HEIGHT = 46
const RADIUS = 620
const TOP = 10

/** The position of one of the 60 pillars on the arc. `outwards` moves it away from the centre, in SVG units. */
function getArcPoint(index: number, outwards = 0) {
  const x = ((index + 0.5) / 60 - 0.5) * WIDTH
  const angle = Math.asin(x / RADIUS)
  const distance = RADIUS + outwards
  return { x: WIDTH / 2 + Math.sin(angle) * distance, y: TOP + RADIUS - Math.cos(angle) * distance }
}

/** The cycle of 60 pillars as ticks on an arc, with dots on those of the birth. */
const SixtyPillars = ({ marked }: { marked: readonly string[] }) => (
  <svg viewBox={`0 0 ${WIDTH} ${HEIGHT}`} className="w-full" aria-hidden>
    {Array.from({ length: 60 }, (_, index) => {
      const isTenth = index % 10 === 0
      const inner = getArcPoint(index, isTenth ? -9 : -5)
      const outer = getArcPoint(index)
      return (
        <path
          key={index}
          d={`M${inner.x} ${inner.y}L${outer.x} ${outer.y}`}
          stroke={`var(--color-line${isTenth ? '-strong' : ''})`}
        />
      )
    })}
    {marked.map((pillar, index) => {
      const isDayPillar = index === DAY_PILLAR_INDEX
      const { x, y } = getArcPoint(PILLAR_CYCLE.indexOf(pillar), 5)
      return (
        <circle key={index} cx={x} cy={y} r={isDayPillar ? 3.5 : 2} fill={getColour(isDayPillar ? 'gold' : 'soft')} />
      )
    })}
  </svg>
)

const PILLAR_CYCLE = Array.from({ length: 60 }, (_, index) => pillarAt(index).full)
