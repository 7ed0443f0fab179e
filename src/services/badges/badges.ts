/** The badges that users earn by using the application. An earned badge is never taken away. */

export type BadgeCondition =
  | { type: 'festival_login'; festivalName: string }
  | { type: 'agent_chat_count'; agentId: string; count: number }
  | { type: 'agent_todo_added' }
  | { type: 'action_perform'; actionId: string }

export type Badge = {
  id: string
  name: string
  /** How it is earned. */
  description: string
  /** An emoji, shown if the badge has no emblem or the emblems can't be loaded. */
  icon: string
  series: 'festival_traditional' | 'agent_chat' | 'traditional_culture'
  condition: BadgeCondition
}

type BadgeRow<Id> = { id: Id; name: string; icon: string; description: string }

type FestivalRow<Id> = { id: Id; name: string; icon: string; festivalName: string; description?: string }

const festivalBadge = <const Id extends string>({
  festivalName,
  description = `${festivalName}当日登录`,
  ...badge
}: FestivalRow<Id>) => ({
  ...badge,
  description,
  series: 'festival_traditional' as const,
  condition: { type: 'festival_login' as const, festivalName },
})

export const FESTIVAL_BADGES = [
  festivalBadge({ id: 'badge_spring_festival', name: '春节', icon: '🧧', festivalName: '春节' }),
  festivalBadge({ id: 'badge_lantern_festival', name: '元宵', icon: '🏮', festivalName: '元宵节' }),
  festivalBadge({
    id: 'badge_dragon_head',
    name: '龙抬头',
    icon: '🐉',
    festivalName: '龙抬头',
    description: '二月二龙抬头当日登录',
  }),
  festivalBadge({ id: 'badge_dragon_boat', name: '端午', icon: '🛶', festivalName: '端午节' }),
  festivalBadge({ id: 'badge_qixi', name: '七夕', icon: '🎋', festivalName: '七夕节' }),
  festivalBadge({ id: 'badge_ghost', name: '中元', icon: '🕯️', festivalName: '中元节' }),
  festivalBadge({ id: 'badge_mid_autumn', name: '中秋', icon: '🥮', festivalName: '中秋节' }),
  festivalBadge({ id: 'badge_double_ninth', name: '重阳', icon: '🌼', festivalName: '重阳节' }),
  festivalBadge({ id: 'badge_laba', name: '腊八', icon: '🥣', festivalName: '腊八节' }),
  festivalBadge({ id: 'badge_little_new_year', name: '小年', icon: '🧹', festivalName: '小年' }),
  festivalBadge({ id: 'badge_new_year_eve', name: '除夕', icon: '🧨', festivalName: '除夕' }),
] satisfies Badge[]

const agentBadge = ({ agentId, ...badge }: BadgeRow<string> & { agentId: string }): Badge => ({
  ...badge,
  series: 'agent_chat',
  condition: { type: 'agent_chat_count', agentId, count: 5 },
})

export const AGENT_BADGES: Badge[] = [
  agentBadge({
    id: 'badge_agent_fengshui',
    name: '堪舆之光',
    icon: '🏠',
    agentId: 'agent_fengshui_master',
    description: '与栖居智者 · 堪舆对话达5次',
  }),
  agentBadge({
    id: 'badge_agent_yixue',
    name: '易理智者',
    icon: '📜',
    agentId: 'agent_yixue_mentor',
    description: '与命理贤者 · 易理对话达5次',
  }),
  agentBadge({
    id: 'badge_agent_astrology',
    name: '星命使者',
    icon: '🔮',
    agentId: 'agent_astrology_witch',
    description: '与星命使者 · 占星对话达5次',
  }),
  agentBadge({
    id: 'badge_agent_spiritual',
    name: '灵性导师',
    icon: '🧘',
    agentId: 'agent_spiritual_guide',
    description: '与内在导师 · 疗愈对话达5次',
  }),
  agentBadge({
    id: 'badge_agent_tcm',
    name: '本草守望',
    icon: '🌿',
    agentId: 'agent_tcm_physician',
    description: '与本草守望 · 岐黄对话达5次',
  }),
  {
    id: 'badge_agent_inspiration',
    name: '灵感之源',
    description: '特别典藏款：在对话中通过智能体建议添加一次待办',
    icon: '✨',
    series: 'agent_chat',
    condition: { type: 'agent_todo_added' },
  },
]

const cultureBadge = <const Id extends string>({ actionId, ...badge }: BadgeRow<Id> & { actionId: string }) => ({
  ...badge,
  series: 'traditional_culture' as const,
  condition: { type: 'action_perform' as const, actionId },
})

export const CULTURE_BADGES = [
  cultureBadge({
    id: 'badge_chinese_zodiac',
    name: '星纪玄枵',
    icon: '✨',
    actionId: 'visit_chinese_zodiac',
    description: '访问中式星座页面',
  }),
  cultureBadge({
    id: 'badge_meridian_clock',
    name: '子午流注',
    icon: '🕙',
    actionId: 'visit_meridian_clock',
    description: '访问子午流注养生时钟页面',
  }),
  cultureBadge({
    id: 'badge_thirty_six_palaces',
    name: '三十六宫',
    icon: '🏰',
    actionId: 'visit_thirty_six_palaces',
    description: '访问三十六宫养生页面',
  }),
  cultureBadge({
    id: 'badge_ziwei_palace',
    name: '紫薇星',
    icon: '🌟',
    actionId: 'visit_ziwei_palace',
    description: '访问紫薇命宫页面',
  }),
  cultureBadge({
    id: 'badge_blessing_karmic',
    name: '福报',
    icon: '🏮',
    actionId: 'draw_good_luck_sign',
    description: '使用好运签功能抽签一次',
  }),
  cultureBadge({
    id: 'badge_solar_term',
    name: '岁华流照',
    icon: '🌸',
    actionId: 'visit_solar_term_theme',
    description: '在节日/节气当天通过AI锦鲤卡片访问主题页',
  }),
  cultureBadge({
    id: 'badge_almanac_picking',
    name: '择吉',
    icon: '📅',
    actionId: 'almanac_pick',
    description: '使用一次黄历择吉功能',
  }),
  cultureBadge({
    id: 'badge_qimen_divination',
    name: '奇门',
    icon: '☯️',
    actionId: 'qimen_ai_divination',
    description: '完成一次奇门遁甲AI解卦',
  }),
] satisfies Badge[]

export const ALL_BADGES: Badge[] = [...FESTIVAL_BADGES, ...AGENT_BADGES, ...CULTURE_BADGES]

/** The badges that have an emblem; the others show their emoji. */
export type EmblemId = (typeof FESTIVAL_BADGES | typeof CULTURE_BADGES)[number]['id']

/** Retired badge ids and their replacements. Earlier profiles still contain them. */
const LEGACY_BADGE_IDS: ReadonlyMap<string, string> = new Map([['badge_good_luck_sign', 'badge_blessing_karmic']])

export const toCurrentBadgeId = (id: string) => LEGACY_BADGE_IDS.get(id) ?? id

/** Whether the user owns a badge, or a retired one that it replaced. */
export const hasBadge = (ownedIds: string[] | undefined, id: string) =>
  ownedIds?.some((owned) => owned === id || LEGACY_BADGE_IDS.get(owned) === id) ?? false

/** Finds a badge by its id, even a retired one. */
export const findBadge = (id: string | undefined) =>
  id === undefined ? undefined : ALL_BADGES.find((badge) => badge.id === toCurrentBadgeId(id))
