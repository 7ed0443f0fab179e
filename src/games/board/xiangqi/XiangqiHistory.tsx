import { type XiangqiMatchRecord, xiangqiMatches } from '@/services/games/gameRecords'
import { useStored } from '@/ui/hooks/useStored'
import { MatchHistory } from '../MatchHistory'
import {
  getXiangqiDate,
  getXiangqiDuration,
  getXiangqiMoveCount,
  isXiangqiWin,
  nameXiangqiDifficulty,
} from '../xiangqiRecords'
import { formatMatchDuration } from './matches'

const toRow = (match: XiangqiMatchRecord) => ({
  id: match.id,
  outcome: isXiangqiWin(match) ? ('win' as const) : ('loss' as const),
  difficulty: nameXiangqiDifficulty(match),
  date: getXiangqiDate(match),
  facts: {
    用时: formatMatchDuration(getXiangqiDuration(match)),
    步数: getXiangqiMoveCount(match) ?? 0,
    角色: match.userColor === 'b' ? '执黑' : '执红',
  },
})

export function XiangqiHistory({ onClose }: { onClose: () => void }) {
  const matches = useStored(xiangqiMatches)
  return (
    <MatchHistory
      title="战绩记录"
      summary={`最近 ${matches.length} 场对局记录`}
      matches={matches.map(toRow)}
      onClear={() => void xiangqiMatches.write([])}
      onClose={onClose}
    />
  )
}
