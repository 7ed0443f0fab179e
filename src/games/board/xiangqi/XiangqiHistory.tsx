import { type XiangqiMatchRecord, xiangqiMatches } from '@/services/games/gameRecords'
import { useStored } from '@/ui/hooks/useStored'
import { MatchHistory } from '../MatchHistory'
import { formatMatchDuration } from './matches'
import { DIFFICULTY_NAMES } from './wording'

/** Older records have `date`, `duration` and `moves` instead of `createdAt` and `stats`. */
const toRow = ({
  id,
  difficulty = '',
  userColor,
  winner,
  stats,
  createdAt,
  date,
  duration,
  moves,
}: XiangqiMatchRecord) => ({
  id,
  outcome: winner && winner === userColor ? ('win' as const) : ('loss' as const),
  difficulty: DIFFICULTY_NAMES[difficulty] ?? DIFFICULTY_NAMES.easy!,
  date: createdAt || date,
  facts: {
    用时: formatMatchDuration(stats?.durationMs || duration || 0),
    步数: stats?.moves || moves || 0,
    角色: userColor === 'b' ? '执黑' : '执红',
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
