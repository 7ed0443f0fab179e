import { useState } from 'react'
import type { NatalChartData } from '@/services/prompts/natalChart'
import { Tabs } from '@/ui/fields'
import { Bar } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { getGlyph, getSignColour } from './NatalWheel'
import { getElementShares } from './natalBodies'

/** Its `house` is 0 if the AI answer lacks it. */
type Planet = NatalChartData['planets'][number]

const MODES = [
  { id: 'chart', label: '属性' },
  { id: 'list', label: '列表' },
] as const

const LEADING_PLANET_COUNT = 4

const formatPosition = ({ degree, minutes }: Planet) => `${degree}°${minutes}'`

/** Positions of the planets at birth: the first four with the shares of the elements, or a list of all. */
export function BirthPositions({ chart }: { chart: NatalChartData }) {
  const [mode, setMode] = useState<(typeof MODES)[number]['id']>('chart')
  return (
    <section className="mt-section">
      <SectionHead title="出生星位档案" />
      <Tabs label="出生星位档案" value={mode} tabs={MODES} onChange={setMode} />
      {mode === 'chart' ? (
        <>
          <LeadingPlanets planets={chart.planets.slice(0, LEADING_PLANET_COUNT)} />
          <ElementLegend chart={chart} />
        </>
      ) : (
        <PlanetRows planets={chart.planets} />
      )}
    </section>
  )
}

const LeadingPlanets = ({ planets }: { planets: readonly Planet[] }) => (
  <dl className="mt-5 grid grid-cols-2 gap-x-6 gap-y-5 large-text:grid-cols-1">
    {planets.map((planet) => (
      <div key={planet.name}>
        <dt className="flex flex-wrap justify-between gap-x-2 text-label text-soft">
          {planet.name}
          {planet.house > 0 && <span className="text-faint">第{planet.house}宫</span>}
        </dt>
        <dd className="mt-1 flex flex-wrap items-baseline justify-between gap-x-2">
          <span className="font-display text-heading">{planet.sign}</span>
          <span className="nums text-small text-soft">{formatPosition(planet)}</span>
        </dd>
      </div>
    ))}
  </dl>
)

const ElementLegend = ({ chart }: { chart: NatalChartData }) => (
  <div className="mt-8">
    <h3 className="text-label text-soft">能量元素分布</h3>
    <ul className="mt-4 grid gap-4">
      {getElementShares(chart).map(({ name, icon, tint, percent }) => (
        <li key={name}>
          <p className="mb-2 flex justify-between text-small">
            <span>
              <span className="emoji" aria-hidden>
                {icon}
              </span>{' '}
              {name}
            </span>
            <span className="nums">{Math.round(percent)}%</span>
          </p>
          <Bar percent={percent} tint={tint} label={name} />
        </li>
      ))}
    </ul>
  </div>
)

const PlanetRows = ({ planets }: { planets: readonly Planet[] }) => (
  <Rows as="ul">
    {planets.map((planet, index) => (
      <Row as="li" key={index}>
        <span className="w-8 text-center" style={{ color: getSignColour(planet.sign) }} aria-hidden>
          {getGlyph(planet.name)}
        </span>
        <RowText>{planet.name}</RowText>
        <span className="ml-auto text-right">
          <span className="nums block">
            {planet.sign} {formatPosition(planet)}
          </span>
          <span className="nums block text-faint text-label">
            {[planet.house > 0 && `House ${planet.house}`, planet.isRetrograde && '逆行'].filter(Boolean).join(' · ')}
          </span>
        </span>
      </Row>
    ))}
  </Rows>
)
