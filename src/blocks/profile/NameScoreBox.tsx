import type { NameScore } from '@/services/profile/userProfile'
import { Chip, Figure } from '@/ui/measures'
import { Panel } from '@/ui/Panel'
import { getScoreTint } from '@/ui/tint'

const GRIDS = [
  ['天格', 'tian'],
  ['人格', 'ren'],
  ['地格', 'di'],
  ['外格', 'wai'],
  ['总格', 'zong'],
] as const

export const NameScoreBox = ({ score }: { score: NameScore }) => (
  <Panel kind="line" className="mt-4">
    <div className="flex items-center justify-between">
      <h3 className="text-small text-soft">姓名评分</h3>
      <Chip tint={getScoreTint(score.totalScore)}>
        {score.totalScore}分 · {score.scoreLevel}
      </Chip>
    </div>
    <dl className="mt-4 grid grid-cols-5 text-center">
      {GRIDS.map(([name, grid]) => (
        <div key={grid} className="flex flex-col-reverse">
          <dt className="mt-1 text-label text-faint">{name}</dt>
          <Figure as="dd" size="heading">
            {score[grid]}
          </Figure>
        </div>
      ))}
    </dl>
  </Panel>
)
