/** The achievements of the games. Their rewards are only displayed: users don't receive coins or gems. */

export type AchievementCategory = 'daily' | 'challenge' | 'collection' | 'social' | 'special' | 'hidden'
export type AchievementType = 'progressive' | 'milestone' | 'streak' | 'collection' | 'performance'
export type UnlockConditionType =
  | 'game_play_count'
  | 'game_win_count'
  | 'game_streak'
  | 'game_duration'
  | 'score_reach'
  | 'item_collect'
  | 'login_days'
  | 'task_complete'
  | 'friend_invite'
  | 'perfect_game'
  | 'speed_run'
export type RewardType = 'coins' | 'gems' | 'xp' | 'avatar' | 'theme' | 'title' | 'booster'
export type AchievementRarity = 'common' | 'rare' | 'epic' | 'legendary'

export type ConditionMetadata = Record<string, string | number>
export type UnlockCondition = { type: UnlockConditionType; target: number; metadata?: ConditionMetadata }
export type AchievementReward = { type: RewardType; value: number | string; description: string }

export type Achievement = {
  id: string
  name: string
  description: string
  /** A name in `achievementIcons.ts`. */
  icon: string
  category: AchievementCategory
  type: AchievementType
  unlockCondition: UnlockCondition
  rewards: AchievementReward[]
  rarity: AchievementRarity
  points: number
  /** Shown as "???" until it is unlocked. */
  isHidden: boolean
  /** The order among achievements of the same rarity. In a tie, the order of `ACHIEVEMENTS` decides. */
  sortOrder: number
}

export type AchievementProgress = {
  achievementId: string
  currentProgress: number
  /** The target when the record was created. Later changes to `ACHIEVEMENTS` don't affect it. */
  targetProgress: number
  isUnlocked: boolean
  unlockedAt?: Date
  lastProgressAt: Date
}

/** The data of `achievement:unlocked`. */
export type AchievementUnlockedData = {
  achievementId: string
  achievementName: string
  icon: string
  points: number
  rewards: AchievementReward[]
}
/** The data of `achievement:progress`. */
export type AchievementProgressData = {
  achievementId: string
  oldProgress: number
  newProgress: number
  targetProgress: number
}

/** In the order in which screens show them. */
export const ACHIEVEMENT_CATEGORY_INFO: Readonly<
  Record<AchievementCategory, { name: string; icon: string; description: string }>
> = {
  daily: { name: '日常成就', icon: 'star', description: '每日可完成的成就' },
  challenge: { name: '挑战成就', icon: 'rocket_launch', description: '需要技巧和努力的成就' },
  collection: { name: '收集成就', icon: 'collections', description: '收集类成就' },
  social: { name: '社交成就', icon: 'people', description: '与好友互动相关的成就' },
  special: { name: '特殊成就', icon: 'auto_awesome', description: '特殊条件下的成就' },
  hidden: { name: '隐藏成就', icon: 'lock', description: '需要探索的隐藏成就' },
}
export const ACHIEVEMENT_CATEGORIES = Object.keys(ACHIEVEMENT_CATEGORY_INFO) as AchievementCategory[]

/** Five games of at most `maxTime` seconds. */
const SPEED_RUN = { type: 'speed_run', target: 5, metadata: { maxTime: 30 } } as const
export const SPEED_RUN_SECONDS = SPEED_RUN.metadata.maxTime

/**
 * Nothing emits the events for logins, daily tasks, gems, themes and invited friends, so these can't be unlocked.
 * Users who already have a record of their achievements don't get those that are added here later.
 */
export const ACHIEVEMENTS: readonly Achievement[] = [
  {
    id: 'daily_login_streak_7',
    name: '阳光普照',
    description: '连续7天登录游戏',
    icon: 'wb_sunny',
    category: 'daily',
    type: 'streak',
    unlockCondition: { type: 'login_days', target: 7 },
    rewards: [
      { type: 'coins', value: 100, description: '100金币' },
      { type: 'xp', value: 50, description: '50经验值' },
    ],
    rarity: 'common',
    points: 10,
    isHidden: false,
    sortOrder: 1,
  },
  {
    id: 'daily_task_30',
    name: '每日打卡',
    description: '累计完成30个每日任务',
    icon: 'favorite',
    category: 'daily',
    type: 'progressive',
    unlockCondition: { type: 'task_complete', target: 30 },
    rewards: [
      { type: 'gems', value: 20, description: '20宝石' },
      { type: 'coins', value: 200, description: '200金币' },
    ],
    rarity: 'rare',
    points: 25,
    isHidden: false,
    sortOrder: 2,
  },
  {
    id: 'win_streak_10',
    name: '连胜王者',
    description: '连续获得10场游戏胜利',
    icon: 'local_fire_department',
    category: 'challenge',
    type: 'streak',
    unlockCondition: { type: 'game_streak', target: 10 },
    rewards: [
      { type: 'gems', value: 50, description: '50宝石' },
      { type: 'title', value: '连胜王者', description: '专属称号' },
    ],
    rarity: 'epic',
    points: 50,
    isHidden: false,
    sortOrder: 3,
  },
  {
    id: 'high_score_10000',
    name: '高分达人',
    description: '单局得分达到10000分',
    icon: 'military_tech',
    category: 'challenge',
    type: 'milestone',
    unlockCondition: { type: 'score_reach', target: 10000 },
    rewards: [
      { type: 'gems', value: 30, description: '30宝石' },
      { type: 'xp', value: 100, description: '100经验值' },
    ],
    rarity: 'rare',
    points: 40,
    isHidden: false,
    sortOrder: 4,
  },
  {
    id: 'speed_run_30s',
    name: '速度之星',
    description: '单局游戏在30秒内完成5次',
    icon: 'speed',
    category: 'challenge',
    type: 'performance',
    unlockCondition: SPEED_RUN,
    rewards: [
      { type: 'coins', value: 300, description: '300金币' },
      { type: 'booster', value: 'speed_boost', description: '速度加成道具' },
    ],
    rarity: 'rare',
    points: 30,
    isHidden: false,
    sortOrder: 4,
  },
  {
    id: 'perfect_game_1',
    name: '完美主义者',
    description: '单局获得100%完美评分',
    icon: 'star',
    category: 'challenge',
    type: 'milestone',
    unlockCondition: { type: 'perfect_game', target: 1 },
    rewards: [
      { type: 'gems', value: 100, description: '100宝石' },
      { type: 'avatar', value: 'perfect_avatar', description: '完美头像框' },
    ],
    rarity: 'legendary',
    points: 100,
    isHidden: false,
    sortOrder: 5,
  },
  {
    id: 'collect_gems_500',
    name: '宝石收集家',
    description: '累计收集500颗宝石',
    icon: 'diamond',
    category: 'collection',
    type: 'progressive',
    unlockCondition: { type: 'item_collect', target: 500, metadata: { itemType: 'gems' } },
    rewards: [
      { type: 'gems', value: 100, description: '100宝石奖励' },
      { type: 'theme', value: 'gem_theme', description: '宝石主题' },
    ],
    rarity: 'rare',
    points: 40,
    isHidden: false,
    sortOrder: 6,
  },
  {
    id: 'unlock_all_themes',
    name: '色彩大师',
    description: '解锁所有主题皮肤',
    icon: 'palette',
    category: 'collection',
    type: 'collection',
    unlockCondition: { type: 'item_collect', target: 10, metadata: { itemType: 'themes' } },
    rewards: [
      { type: 'gems', value: 200, description: '200宝石' },
      { type: 'title', value: '色彩大师', description: '色彩大师称号' },
    ],
    rarity: 'epic',
    points: 75,
    isHidden: false,
    sortOrder: 7,
  },
  {
    id: 'earn_coins_10000',
    name: '第一桶金',
    description: '累计赚取10,000金币',
    icon: 'celebration',
    category: 'special',
    type: 'progressive',
    unlockCondition: { type: 'item_collect', target: 10000, metadata: { itemType: 'coins' } },
    rewards: [
      { type: 'coins', value: 1000, description: '1000金币奖励' },
      { type: 'xp', value: 100, description: '100经验值' },
    ],
    rarity: 'rare',
    points: 35,
    isHidden: false,
    sortOrder: 8,
  },
  {
    id: 'invite_friends_10',
    name: '社交达人',
    description: '邀请10位好友加入游戏',
    icon: 'people',
    category: 'social',
    type: 'progressive',
    unlockCondition: { type: 'friend_invite', target: 10 },
    rewards: [
      { type: 'gems', value: 150, description: '150宝石' },
      { type: 'title', value: '社交达人', description: '社交达人称号' },
    ],
    rarity: 'epic',
    points: 60,
    isHidden: false,
    sortOrder: 9,
  },
  {
    id: 'first_game_play',
    name: '初次体验',
    description: '完成第一场游戏',
    icon: 'play_circle',
    category: 'hidden',
    type: 'milestone',
    unlockCondition: { type: 'game_play_count', target: 1 },
    rewards: [
      { type: 'coins', value: 50, description: '50金币' },
      { type: 'xp', value: 10, description: '10经验值' },
    ],
    rarity: 'common',
    points: 5,
    isHidden: true,
    sortOrder: 10,
  },
]

const ACHIEVEMENTS_BY_ID = new Map(ACHIEVEMENTS.map((achievement) => [achievement.id, achievement]))
export const findAchievement = (id: string): Achievement | undefined => ACHIEVEMENTS_BY_ID.get(id)
