import type { GomokuRecord, SudokuRecord, XiangqiMatchRecord } from '@/services/games/gameRecords'
import { formatPlayTime } from '@/services/games/playTime'
import type { Tint } from '@/ui/tint'
import { formatRecordDate } from '../dates'
import { getXiangqiDuration, isXiangqiWin } from '../xiangqiRecords'
import type { GameRecords, RecordedGameId } from './gamesHubStats'

/** How the hub describes a finished game. Missing values stay blank, except the difficulty. */
export type RecordText = { id: string; date: string; result: string; tint: Tint; lines: [string, string] }

const WON = { result: '胜', tint: 'jade' } as const
const DRAWN = { result: '平', tint: 'soft' } as const
const LOST = { result: '负', tint: 'cinnabar' } as const

/** The names that the game itself shows. */
type DifficultyNames = [easy: string, medium: string, hard: string]

/** A missing difficulty counts as easy. */
function nameDifficulty(difficulty: string | undefined, [easy, medium, hard]: DifficultyNames): string {
  if (difficulty === 'hard') return hard
  return difficulty === 'medium' ? medium : easy
}
const formatSeconds = (seconds: number | undefined) => (seconds === undefined ? '' : formatPlayTime(seconds * 1000))

const describeXiangqi = (match: XiangqiMatchRecord): RecordText => ({
  id: match.id,
  date: formatRecordDate(match.createdAt || match.date),
  ...(isXiangqiWin(match) ? WON : LOST),
  lines: [
    `难度：${nameDifficulty(match.difficulty, ['入门', '进阶', '大师'])} · 步数：${match.stats?.moves ?? match.moves ?? ''}`,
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
    `难度：${nameDifficulty(game.difficulty, ['初级', '中级', '高级'])} · 等级：${game.playerLevel ?? ''}`,
    `时长：${formatSeconds(game.durationSec)} · 步数：${game.moveCount ?? ''}`,
  ],
})

const describeSudoku = (puzzle: SudokuRecord): RecordText => ({
  id: puzzle.id,
  date: formatRecordDate(puzzle.createdAt),
  result: '完成',
  tint: 'jade',
  lines: [
    `难度：${nameDifficulty(puzzle.difficulty, ['简单', '一般', '困难'])} · 段位：${puzzle.rank ?? ''}`,
    `用时：${formatSeconds(puzzle.timeSeconds)} · 得分：${puzzle.score ?? ''}`,
  ],
})

export const describeRecords: { [Game in RecordedGameId]: (records: GameRecords) => RecordText[] } = {
  xiangqi: ({ xiangqi }) => xiangqi.map(describeXiangqi),
  gomoku: ({ gomoku }) => gomoku.map(describeGomoku),
  sudoku: ({ sudoku }) => sudoku.map(describeSudoku),
}
