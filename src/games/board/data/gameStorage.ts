import { readText } from '@/platform/keyValueStore'
import { achievementManager, getAchievementsKey } from '@/services/games/achievementManager'
import { ACHIEVEMENTS } from '@/services/games/achievements'
import { DEFAULT_USER_ID } from '@/services/games/eventBus'
import { gameProgression } from '@/services/games/gameProgression'
import {
  DEFAULT_GAME_TIME_TOTALS,
  favoriteGames,
  GameRecordsStore,
  gameTime,
  gomokuRecords,
  sudokuRecords,
  xiangqiMatches,
} from '@/services/games/gameRecords'
import { formatPlayTime } from '@/services/games/playTime'
import { inLargestUnit } from '@/utils/fileSize'
import { roundTo, sum } from '@/utils/numbers'
import { gomokuStats } from '../gomoku/stats'
import { sudokuProfile } from '../sudoku/stats'

export type GameStorageEntry = {
  key: string
  label: string
  /** In UTF-16 code units, but shown as bytes. */
  size: number
  summary: string
  updatedAt?: number | string
}

const describeCount = ({ length }: readonly unknown[]) => `记录 ${length} 场`

/** The rows of the backup tab. */
export function listGameStorageEntries() {
  const { unlockedCount } = achievementManager.getUserStats(DEFAULT_USER_ID)
  const achievementsKey = getAchievementsKey(DEFAULT_USER_ID)
  const lastProgress = achievementManager.getAllProgress(DEFAULT_USER_ID).map(({ lastProgressAt }) => +lastProgressAt)
  const { rank, totalScore } = sudokuProfile.read()
  const { totalsMs } = GameRecordsStore.loadGameTimeTotals()
  const playedMs = sum(Object.keys(DEFAULT_GAME_TIME_TOTALS).map((id) => totalsMs[id] ?? 0))
  const level = gameProgression.getSnapshot()
  const [lastMatch] = xiangqiMatches.read()
  const stores: Omit<GameStorageEntry, 'size'>[] = [
    {
      key: achievementsKey,
      label: '成就系统',
      summary: `已解锁 ${unlockedCount} / ${ACHIEVEMENTS.length}`,
      updatedAt: readText(achievementsKey) ? Math.max(...lastProgress) : undefined,
    },
    { key: gomokuStats.key, label: '五子棋统计', summary: `总局数 ${gomokuStats.read().totalGames} 场` },
    {
      key: gomokuRecords.key,
      label: '五子棋对战记录',
      summary: describeCount(gomokuRecords.read()),
      updatedAt: gomokuRecords.read()[0]?.createdAt,
    },
    { key: sudokuProfile.key, label: '数独段位', summary: `段位 ${rank} · 积分 ${totalScore}` },
    {
      key: sudokuRecords.key,
      label: '数独挑战记录',
      summary: describeCount(sudokuRecords.read()),
      updatedAt: sudokuRecords.read()[0]?.createdAt,
    },
    {
      key: xiangqiMatches.key,
      label: '象棋对战记录',
      summary: describeCount(xiangqiMatches.read()),
      updatedAt: lastMatch?.createdAt || lastMatch?.date,
    },
    {
      key: gameTime.key,
      label: '游戏时长统计',
      summary: `累计时长 ${formatPlayTime(playedMs)}`,
    },
    {
      key: gameProgression.keyOf(DEFAULT_USER_ID),
      label: '积分等级统计',
      summary: `总积分 ${level.totalPoints} · Lv.${level.totalLevel} ${level.totalLevelName}`,
      updatedAt: level.updatedAt,
    },
    {
      key: favoriteGames.key,
      label: '游戏收藏夹',
      summary: `收藏 ${favoriteGames.read().length} 款`,
      updatedAt: favoriteGames.read()[0]?.addedAt,
    },
  ]
  const entries: GameStorageEntry[] = stores.map((entry) => ({ ...entry, size: readText(entry.key)?.length ?? 0 }))
  return { entries, totalSize: sum(entries.map(({ size }) => size)) }
}

/** 500 B, 2.0 KB, 10 KB, where `formatFileSize` would return 2 KB and 10.4 KB. */
export function formatStorageSize(size: number): string {
  const { value, unit } = inLargestUnit(size)
  const text = value >= 10 || unit === 'B' ? Math.round(value) : roundTo(value, 1).toFixed(1)
  return `${text} ${unit}`
}
