import type { GomokuRecord, SudokuRecord, XiangqiMatchRecord } from '@/services/games/gameRecords'
import { formatPlayTime } from '@/services/games/playTime'
import type { Tint } from '@/ui/tint'
import { formatRecordDate } from '../dates'
import { GOMOKU_DIFFICULTIES } from '../gomoku/stats'
import { SUDOKU_DIFFICULTIES } from '../sudoku/stats'
import {
  getXiangqiDate,
  getXiangqiDuration,
  getXiangqiMoveCount,
  isXiangqiWin,
  nameXiangqiDifficulty,
} from '../xiangqiRecords'
import type { GameRecords, RecordedGameId } from './gamesHubStats'

export type RecordText = { id: string; date: string; result: string; tint: Tint; lines: [string, string] }

const WON = { result: '胜', tint: 'jade' } as const
const DRAWN = { result: '平', tint: 'soft' } as const
const LOST = { result: '负', tint: 'cinnabar' } as const

/** An unreadable difficulty counts as easy, the first one. */
const findDifficulty = <Level extends { id: string }>(levels: readonly Level[], difficulty: string | undefined) =>
  levels.find(({ id }) => id === difficulty) ?? levels[0]!
const formatSeconds = (seconds: number | undefined) => (seconds === undefined ? '' : formatPlayTime(seconds * 1000))

const describeXiangqi = (match: XiangqiMatchRecord): RecordText => ({
  id: match.id,
  date: formatRecordDate(getXiangqiDate(match)),
  ...(isXiangqiWin(match) ? WON : LOST),
  lines: [
    `难度：${nameXiangqiDifficulty(match)} · 步数：${getXiangqiMoveCount(match) ?? ''}`,
    `时长：${formatPlayTime(getXiangqiDuration(match))}`,
  ],
})

function describeGomokuResult({ result }: GomokuRecord) {
  if (result === 'win') return WON
  return result === 'draw' ? DRAWN : LOST
}

const describeGomoku = (game: GomokuRecord): RecordText => ({
  id: game.id,
  date: formatRecordDate(game.createdAt),
  ...describeGomokuResult(game),
  lines: [
    `难度：${findDifficulty(GOMOKU_DIFFICULTIES, game.difficulty).name} · 等级：${game.playerLevel ?? ''}`,
    `时长：${formatSeconds(game.durationSec)} · 步数：${game.moveCount ?? ''}`,
  ],
})

const describeSudoku = (puzzle: SudokuRecord): RecordText => ({
  id: puzzle.id,
  date: formatRecordDate(puzzle.createdAt),
  result: '完成',
  tint: 'jade',
  lines: [
    `难度：${findDifficulty(SUDOKU_DIFFICULTIES, puzzle.difficulty).label} · 段位：${puzzle.rank ?? ''}`,
    `用时：${formatSeconds(puzzle.timeSeconds)} · 得分：${puzzle.score ?? ''}`,
  ],
})

export const describeRecords: { [Game in RecordedGameId]: (records: GameRecords) => RecordText[] } = {
  xiangqi: ({ xiangqi }) => xiangqi.map(describeXiangqi),
  gomoku: ({ gomoku }) => gomoku.map(describeGomoku),
  sudoku: ({ sudoku }) => sudoku.map(describeSudoku),
}
