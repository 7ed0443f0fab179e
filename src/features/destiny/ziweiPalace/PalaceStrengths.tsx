import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { Chip, Figure } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import type { Tint } from '@/ui/tint'
import type { ZiWeiPalace, ZiWeiResult, ZiweiPalaceName, ZiweiStrengthLabel } from '@/utils/calendar/ziweiCalculator'

const STRENGTH_TINTS: Readonly<Record<ZiweiStrengthLabel, Tint | undefined>> = {
  强: 'jade',
  偏强: 'azure',
  中偏强: 'gold',
  中: undefined,
  偏弱: 'ochre',
  弱: 'cinnabar',
}

const CORE_PALACES: readonly ZiweiPalaceName[] = ['命宫', '夫妻宫', '财帛宫', '官禄宫']

export const LifePalace = ({ chart: { mingGong, summary } }: { chart: ZiWeiResult }) => (
  <section className="py-8">
    <p className="text-faint text-micro">Life Master Pillar</p>
    <div className="mt-4 flex flex-wrap items-end gap-x-8 gap-y-5">
      <div>
        <Figure as="p" size="day" className="text-gold">
          {mingGong.ganzhi}
        </Figure>
        <p className="mt-3 text-label text-soft">命宫所在地</p>
      </div>
      <div className="flex-1">
        <p className="text-balance font-display font-semibold text-title">{summary.overallStrength}</p>
        <p className="mt-3 text-label text-soft">格局综述</p>
      </div>
    </div>
    <Facts
      columns={2}
      size="title"
      className="mt-8 border-line border-t pt-5"
      facts={[
        { name: '最强宫位', value: summary.strongestPalace.name },
        { name: '最弱宫位', value: summary.weakestPalace.name },
      ]}
    />
  </section>
)

export function Palaces({ palaces }: { palaces: readonly ZiWeiPalace[] }) {
  const [showsAll, setShowsAll] = useState(false)
  return (
    <section>
      <SectionHead title="核心位态分析" />
      <Rows as="ul">
        {palaces
          .filter(({ name }) => CORE_PALACES.includes(name))
          .map(({ name, ganzhi, strength, description }) => (
            <Row as="li" key={name}>
              <RowText note={`${ganzhi}宫 · ${strength.element}命`}>
                <b className="font-display font-semibold">{name}</b>
                <span className="block text-small text-soft">{description}</span>
              </RowText>
              <Chip tint={STRENGTH_TINTS[strength.strength]}>
                {strength.strength} : {strength.score}
              </Chip>
            </Row>
          ))}
      </Rows>
      <Button className="mt-5 w-full" aria-expanded={showsAll} onClick={() => setShowsAll(!showsAll)}>
        {showsAll ? '收起完整十二宫' : '查看完整十二宫位'}
      </Button>
      {showsAll && (
        <ul className="mt-6 grid grid-cols-3 gap-y-6 large-text:grid-cols-2">
          {palaces.map(({ name, ganzhi, strength }) => (
            <li key={name} className="grid justify-items-center gap-1 text-center">
              <span className="text-small">{name}</span>
              <Figure size="title">{ganzhi}</Figure>
              <Chip tint={STRENGTH_TINTS[strength.strength]}>
                {strength.strength} {strength.score}
              </Chip>
            </li>
          ))}
        </ul>
      )}
    </section>
  )
}
