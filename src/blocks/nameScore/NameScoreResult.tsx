import { Chip, Figure, Ring } from '@/ui/measures'
import { Rows } from '@/ui/rows'
import { getColour, getScoreTint } from '@/ui/tint'
import { type FiveGrids, scoreFiveGrids } from '@/utils/names/fiveGrids'
import { getGridNumberMeaning } from '@/utils/names/numberMeanings'

const GRIDS = [
  { grid: 'tian', title: '天格 (祖运)', note: '代表祖先、长辈运势' },
  { grid: 'ren', title: '人格 (主运)', note: '代表性格与核心运势' },
  { grid: 'di', title: '地格 (前运)', note: '代表青年时期运势' },
  { grid: 'wai', title: '外格 (副运)', note: '代表社交与外部关系' },
  { grid: 'zong', title: '总格 (后运)', note: '代表一生整体运势' },
] as const
const TYPE_TINTS = { 吉: 'jade', 半吉: 'gold', 凶: 'cinnabar' } as const

export function NameScoreResult({ name, grids }: { name: string; grids: FiveGrids }) {
  const { totalScore, scoreLevel } = scoreFiveGrids(grids)
  const tint = getScoreTint(totalScore)
  return (
    <>
      <section className="flex items-center gap-6 py-4">
        <Ring percent={totalScore} tint={tint} size={116}>
          <p>
            <Figure size="score">{totalScore}</Figure>
            <span className="text-label text-faint">分</span>
          </p>
          <p className="mt-1 text-small" style={{ color: getColour(tint) }}>
            {scoreLevel}
          </p>
        </Ring>
        <div className="min-w-0 flex-1">
          <h3 className="text-title font-semibold wrap-anywhere">{name}</h3>
          <Chip line>五格剖象</Chip>
          <dl className="mt-4 grid gap-2">
            <MainGrid label="总格 (后运)" gridNumber={grids.zong} />
            <MainGrid label="人格 (主运)" gridNumber={grids.ren} />
          </dl>
        </div>
      </section>
      <Rows as="ul" className="mt-4 border-t border-line">
        {GRIDS.map(({ grid, title, note }) => {
          const { type, desc } = getGridNumberMeaning(grids[grid])
          return (
            <li key={grid} className="py-4">
              <div className="flex items-center gap-3">
                <h4 className="font-display text-heading font-semibold">{title}</h4>
                <Figure size="heading" className="ml-auto">
                  {grids[grid]}
                </Figure>
                <Chip tint={TYPE_TINTS[type]}>{type}</Chip>
              </div>
              <p className="text-label text-faint">{note}</p>
              <p className="mt-2 text-small text-soft">{desc}</p>
            </li>
          )
        })}
      </Rows>
    </>
  )
}

const MainGrid = ({ label, gridNumber }: { label: string; gridNumber: number }) => (
  <div className="flex items-baseline gap-2">
    <dt className="text-small text-soft">{label}</dt>
    <dd className="ml-auto">
      <Figure size="heading">{gridNumber}</Figure>{' '}
      <span className="text-small text-soft">{getGridNumberMeaning(gridNumber).type}</span>
    </dd>
  </div>
)
