import type { XiangqiMatchRecord } from '@/services/games/gameRecords'

export const isXiangqiWin = ({ winner, userColor }: XiangqiMatchRecord) => !!winner && winner === userColor

/** Milliseconds. Older records have `duration` in place of `stats`. */
export const getXiangqiDuration = ({ stats, duration }: XiangqiMatchRecord) => stats?.durationMs ?? duration ?? 0
