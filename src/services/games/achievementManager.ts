import {
  array,
  boolean,
  fallback,
  type InferOutput,
  isoTimestamp,
  nullish,
  number,
  object,
  optional,
  pipe,
  safeParse,
  string,
  toDate,
  transform,
  unknown,
} from 'valibot'
import { onStoreChange, readText, writeText, writeTextSoon } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'
import { parseNumber, sum } from '@/utils/numbers'
import {
  ACHIEVEMENTS,
  type AchievementProgress,
  type ConditionMetadata,
  findAchievement,
  SPEED_RUN_SECONDS,
  type UnlockConditionType,
} from './achievements'
import { DEFAULT_USER_ID, GAME_EVENTS, type GameCompletedData, type GameEvent, gameEventBus } from './eventBus'
import { classifyGameResult, normalizeGameId } from './gameLevels'

const DateTime = pipe(string(), isoTimestamp(), toDate())
/** Replaces an invalid date, which would otherwise invalidate the whole record. */
const AnyDateTime = fallback(DateTime, () => new Date())
/** Invalid fields get default values, so that the user doesn't lose the achievement. */
const ProgressSchema = pipe(
  object({
    achievementId: string(),
    currentProgress: fallback(number(), 0),
    targetProgress: fallback(nullish(number()), undefined),
    isUnlocked: fallback(boolean(), false),
    unlockedAt: fallback(optional(DateTime), undefined),
    lastProgressAt: AnyDateTime,
  }),
  transform(
    ({ targetProgress, ...progress }): AchievementProgress => ({
      ...progress,
      targetProgress: targetProgress ?? findAchievement(progress.achievementId)?.unlockCondition.target ?? 0,
    }),
  ),
)

/** Achievements that are newer than the user's record are neither tracked nor shown. */
const UserAchievementDataSchema = pipe(
  object({
    userId: fallback(string(), DEFAULT_USER_ID),
    achievements: pipe(
      array(unknown()),
      transform((entries) => entries.map((entry) => safeParse(ProgressSchema, entry))),
      transform((results) => results.flatMap((result) => (result.success ? [result.output] : []))),
    ),
    /** When the record was created. It is never synchronised. */
    lastSyncAt: AnyDateTime,
    version: fallback(number(), 1),
  }),
  transform((data) => ({ ...data, ...countUnlocked(data.achievements) })),
)
export type UserAchievementData = InferOutput<typeof UserAchievementDataSchema>

export type UserAchievementStats = {
  totalPoints: number
  unlockedCount: number
  totalAchievements: number
  /** Percent, not rounded. */
  completionRate: number
}

const KEY_PREFIX = 'achievements_'
export const getAchievementsKey = (userId: string) => KEY_PREFIX + userId
const winStreakKeyOf = (userId: string) => `win_streak_${userId}`

const COLLECTED_ITEMS = ['gems', 'themes', 'coins']

/** Losing or quitting a game ends a winning streak. Snake doesn't count: every game of it ends in a crash. */
const endsWinStreak = (game: GameCompletedData) =>
  ['loss', 'terminated'].includes(classifyGameResult(game)) && normalizeGameId(game) !== 'snake'

/** Updates achievements from game events, and emits an event for each one that unlocks. */
export class AchievementManager {
  private userData = new Map<string, UserAchievementData>()
  /** Functions that unsubscribe the handlers below, by event. */
  private listeners = new Map<string, () => void>()

  constructor() {
    this.setupEventListeners()
    gameEventBus.registerSystemInitializer(this.reinstallListeners)
    onStoreChange((key, isFromOtherTab) => {
      if (isFromOtherTab && key.startsWith(KEY_PREFIX)) this.userData.delete(key.slice(KEY_PREFIX.length))
    })
  }

  /** Subscribes to the events of games: when created, and again after `destroy`. */
  setupEventListeners() {
    this.removeListeners()
    this.listeners = new Map([
      ['gameCompleted', gameEventBus.on(GAME_EVENTS.GAME_COMPLETED, this.handleGameCompleted)],
      ['gameWon', gameEventBus.on(GAME_EVENTS.GAME_WON, this.handleGameWon)],
      ['scoreUpdated', gameEventBus.on(GAME_EVENTS.SCORE_UPDATED, this.handleScoreUpdated)],
      ['dailyLogin', gameEventBus.on(GAME_EVENTS.DAILY_LOGIN, this.handleDailyLogin)],
      ['taskCompleted', gameEventBus.on(GAME_EVENTS.TASK_COMPLETED, this.handleTaskCompleted)],
      ['itemCollected', gameEventBus.on(GAME_EVENTS.ITEM_COLLECTED, this.handleItemCollected)],
      ['coinsEarned', gameEventBus.on(GAME_EVENTS.COINS_EARNED, this.handleCoinsEarned)],
      ['friendInvited', gameEventBus.on(GAME_EVENTS.FRIEND_INVITED, this.handleFriendInvited)],
      ['perfectGame', gameEventBus.on(GAME_EVENTS.PERFECT_GAME, this.handlePerfectGame)],
      ['speedRunCompleted', gameEventBus.on(GAME_EVENTS.SPEED_RUN_COMPLETED, this.handleSpeedRun)],
    ])
  }

  private reinstallListeners = () => this.setupEventListeners()

  handleGameCompleted = ({ userId, data }: GameEvent<'GAME_COMPLETED'>) => {
    this.incrementProgress(userId, 'game_play_count')
    if (data.duration) this.incrementProgress(userId, 'game_duration', data.duration)
    if (endsWinStreak(data)) this.setWinStreak(userId, 0)
  }

  handleGameWon = ({ userId }: GameEvent<'GAME_WON'>) => {
    this.incrementProgress(userId, 'game_win_count')
    this.setWinStreak(userId, this.getCurrentWinStreak(userId) + 1)
  }

  /** The progress is the score of the latest game, not the best one. */
  handleScoreUpdated = ({ userId, data }: GameEvent<'SCORE_UPDATED'>) => {
    if (data.score) this.updateProgress(userId, 'score_reach', data.score)
  }

  handleDailyLogin = ({ userId }: GameEvent<'DAILY_LOGIN'>) => this.incrementProgress(userId, 'login_days')

  handleTaskCompleted = ({ userId }: GameEvent<'TASK_COMPLETED'>) => this.incrementProgress(userId, 'task_complete')

  handleItemCollected = ({ userId, data: { itemType, count } }: GameEvent<'ITEM_COLLECTED'>) => {
    if (COLLECTED_ITEMS.includes(itemType)) this.collectItems(userId, itemType, count)
  }

  handleCoinsEarned = ({ userId, data }: GameEvent<'COINS_EARNED'>) => this.collectItems(userId, 'coins', data.amount)

  handleFriendInvited = ({ userId }: GameEvent<'FRIEND_INVITED'>) => this.incrementProgress(userId, 'friend_invite')

  handlePerfectGame = ({ userId }: GameEvent<'PERFECT_GAME'>) => this.incrementProgress(userId, 'perfect_game')

  handleSpeedRun = ({ userId, data: { time } }: GameEvent<'SPEED_RUN_COMPLETED'>) => {
    if (time && time <= SPEED_RUN_SECONDS) this.incrementProgress(userId, 'speed_run')
  }

  /** Wins in a row, over all games. */
  getCurrentWinStreak(userId: string): number {
    return parseNumber(readText(winStreakKeyOf(userId)) ?? '') ?? 0
  }

  getUserData(userId: string): UserAchievementData {
    const cached = this.userData.get(userId)
    if (cached) return cached
    const data = storedValue(getAchievementsKey(userId), UserAchievementDataSchema, () =>
      this.createDefaultUserData(userId),
    ).read()
    this.userData.set(userId, data)
    return data
  }

  private createDefaultUserData(userId: string): UserAchievementData {
    const now = new Date()
    return {
      userId,
      achievements: ACHIEVEMENTS.map(({ id, unlockCondition }) => ({
        achievementId: id,
        currentProgress: 0,
        targetProgress: unlockCondition.target,
        isUnlocked: false,
        lastProgressAt: now,
      })),
      totalPoints: 0,
      unlockedCount: 0,
      lastSyncAt: now,
      version: 1,
    }
  }

  /** Saves at most once per frame, as some games change the score many times a second. */
  private saveUserData(userId: string) {
    const data = this.getUserData(userId)
    writeTextSoon(getAchievementsKey(userId), () => JSON.stringify(data))
  }

  incrementProgress(userId: string, type: UnlockConditionType, amount = 1, metadata?: ConditionMetadata) {
    this.changeLockedProgress(userId, type, (current) => current + amount, metadata)
  }

  /** Sets the progress, which may also lower it. */
  updateProgress(userId: string, type: UnlockConditionType, value: number, metadata?: ConditionMetadata) {
    this.changeLockedProgress(userId, type, () => value, metadata)
  }

  /** Also unlocks the achievement if the new progress reaches its target. */
  private updateProgressInternal(userId: string, progress: AchievementProgress, newProgress: number) {
    const { achievementId, currentProgress: oldProgress, targetProgress } = progress
    this.replaceProgressFields(userId, achievementId, { currentProgress: newProgress, lastProgressAt: new Date() })
    if (newProgress >= targetProgress) this.unlockAchievement(userId, achievementId)
    gameEventBus.emit('achievement:progress', { achievementId, oldProgress, newProgress, targetProgress }, userId)
  }

  private unlockAchievement(userId: string, achievementId: string) {
    const achievement = findAchievement(achievementId)
    const progress = this.getProgress(userId, achievementId)
    if (!achievement || !progress || progress.isUnlocked) return
    const { name, icon, points, rewards } = achievement
    this.replaceProgressFields(userId, achievementId, { isUnlocked: true, unlockedAt: new Date() })
    gameEventBus.emit('achievement:unlocked', { achievementId, achievementName: name, icon, points, rewards }, userId)
  }

  getProgress(userId: string, achievementId: string): AchievementProgress | undefined {
    return this.getUserData(userId).achievements.find((progress) => progress.achievementId === achievementId)
  }

  getAllProgress(userId: string): AchievementProgress[] {
    return [...this.getUserData(userId).achievements]
  }

  getUserStats(userId: string): UserAchievementStats {
    return summarizeAchievements(this.getUserData(userId))
  }

  /** Locks all achievements of the user again, and ends the winning streak. */
  resetProgress(userId: string) {
    void writeText(winStreakKeyOf(userId), '0')
    this.userData.set(userId, this.createDefaultUserData(userId))
    this.saveUserData(userId)
  }

  /** Calls the listener when the achievements of any user change. */
  subscribe = (listener: () => void) => onStoreChange((key) => key.startsWith(KEY_PREFIX) && listener())

  destroy() {
    this.removeListeners()
    this.userData.clear()
  }

  private removeListeners() {
    for (const unsubscribe of this.listeners.values()) unsubscribe()
    this.listeners.clear()
  }

  private setWinStreak(userId: string, wins: number) {
    void writeText(winStreakKeyOf(userId), String(wins))
    this.updateProgress(userId, 'game_streak', wins)
  }

  private collectItems(userId: string, itemType: string, count: number) {
    if (count) this.incrementProgress(userId, 'item_collect', count, { itemType })
  }

  private changeLockedProgress(
    userId: string,
    type: UnlockConditionType,
    compute: (current: number) => number,
    metadata?: ConditionMetadata,
  ) {
    const matching = this.getUserData(userId).achievements.filter(
      ({ achievementId, isUnlocked }) => !isUnlocked && matchesCondition(achievementId, type, metadata),
    )
    for (const progress of matching) {
      const newProgress = Math.min(compute(progress.currentProgress), progress.targetProgress)
      this.updateProgressInternal(userId, progress, newProgress)
    }
    if (matching.length > 0) this.saveUserData(userId)
  }

  private replaceProgressFields(userId: string, achievementId: string, change: Partial<AchievementProgress>) {
    const data = this.getUserData(userId)
    const achievements = data.achievements.map((progress) =>
      progress.achievementId === achievementId ? { ...progress, ...change } : progress,
    )
    this.userData.set(userId, { ...data, achievements, ...countUnlocked(achievements) })
  }
}

export function summarizeAchievements({ totalPoints, unlockedCount }: UserAchievementData): UserAchievementStats {
  const totalAchievements = ACHIEVEMENTS.length
  return { totalPoints, unlockedCount, totalAchievements, completionRate: (unlockedCount / totalAchievements) * 100 }
}

function countUnlocked(achievements: readonly AchievementProgress[]) {
  const unlocked = achievements.filter(({ isUnlocked }) => isUnlocked)
  const points = unlocked.map(({ achievementId }) => findAchievement(achievementId)?.points ?? 0)
  return { totalPoints: sum(points), unlockedCount: unlocked.length }
}

/** Compares metadata only if both the event and the condition have some. */
function matchesCondition(achievementId: string, type: UnlockConditionType, metadata: ConditionMetadata = {}) {
  const condition = findAchievement(achievementId)?.unlockCondition
  if (condition?.type !== type) return false
  const { metadata: expected } = condition
  return !expected || Object.entries(metadata).every(([key, value]) => expected[key] === value)
}

export const achievementManager = new AchievementManager()
