import { formatGameClock } from '@/services/games/playTime'
import { useStored } from '@/ui/hooks/useStored'
import { MatchHistory } from '../MatchHistory'
import { type ChessMatchRecord, chessMatches } from './matches'
import { DIFFICULTY_NAMES } from './wording'

const OUTCOMES = { w: 'win', b: 'loss', '': 'draw' } as const
/** Any other reason is a timeout; an unreadable one counts as such. */
const ENDINGS: Readonly<Record<string, string>> = { checkmate: '将死', draw: '平局' }

const toRow = ({ id, createdAt, difficulty, winner, reason, stats }: ChessMatchRecord) => ({
  id,
  outcome: OUTCOMES[winner],
  difficulty: DIFFICULTY_NAMES[difficulty].record,
  date: createdAt,
  facts: {
    用时: formatGameClock(Math.floor(stats.durationMs / 1000)),
    步数: stats.moves,
    结局: ENDINGS[reason] ?? '超时',
  },
})

export function ChessHistory({ onClose }: { onClose: () => void }) {
  const matches = useStored(chessMatches)
  return (
    <MatchHistory
      title="对战记录"
      summary={`最近 ${matches.length} 场对局`}
      matches={matches.map(toRow)}
      onClear={() => void chessMatches.write([])}
      onClose={onClose}
    />
  )
}
