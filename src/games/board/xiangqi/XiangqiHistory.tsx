import { type XiangqiMatchRecord, xiangqiMatches } from '@/services/games/gameRecords'
import { useStored } from '@/ui/hooks/useStored'
import { MatchHistory } from '../MatchHistory'
import { getXiangqiDuration, isXiangqiWin } from '../xiangqiRecords'
import { formatMatchDuration } from './matches'
import { DIFFICULTY_NAMES } from './wording'

/** Older records have `date`, `duration` and `moves` instead of `createdAt` and `stats`. */
const toRow = (match: XiangqiMatchRecord) => ({
  id: match.id,
  outcome: isXiangqiWin(match) ? ('win' as const) : ('loss' as const),
  difficulty: DIFFICULTY_NAMES[match.difficulty ?? ''] ?? DIFFICULTY_NAMES.easy!,
  date: match.createdAt || match.date,
  facts: {
    用时: formatMatchDuration(getXiangqiDuration(match)),
    步数: match.stats?.moves ?? match.moves ?? 0,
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
