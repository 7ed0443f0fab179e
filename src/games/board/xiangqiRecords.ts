/**
 * Reads records of finished xiangqi games. Older ones have `date`, `duration` and `moves`, not `createdAt` and `stats`.
 */

import type { XiangqiMatchRecord } from '@/services/games/gameRecords'

export const isXiangqiWin = ({ winner, userColor }: XiangqiMatchRecord) => !!winner && winner === userColor
export const getXiangqiDate = ({ createdAt, date }: XiangqiMatchRecord) => createdAt || date
/** Milliseconds. */
export const getXiangqiDuration = ({ stats, duration }: XiangqiMatchRecord) => stats?.durationMs ?? duration ?? 0
export const getXiangqiMoveCount = ({ stats, moves }: XiangqiMatchRecord) => stats?.moves ?? moves

/** An unreadable difficulty counts as easy. */
export function nameXiangqiDifficulty({ difficulty }: XiangqiMatchRecord): string {
  if (difficulty === 'hard') return '大师'
  return difficulty === 'medium' ? '进阶' : '入门'
}
