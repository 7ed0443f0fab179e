import type { NameScore } from '@/services/profile/userProfile'
import { Facts } from '@/ui/Facts'
import { Chip } from '@/ui/measures'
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
    <Facts size="title" className="mt-4" facts={GRIDS.map(([name, grid]) => ({ name, value: score[grid] }))} />
  </Panel>
)
