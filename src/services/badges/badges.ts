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

const festivalBadge = <Id extends string>(
  id: Id,
  name: string,
  icon: string,
  festivalName: string,
  description: string,
) => ({
  id,
  name,
  description,
  icon,
  series: 'festival_traditional' as const,
  condition: { type: 'festival_login' as const, festivalName },
})

export const FESTIVAL_BADGES = [
  festivalBadge('badge_spring_festival', '春节', '🧧', '春节', '春节当日登录'),
  festivalBadge('badge_lantern_festival', '元宵', '🏮', '元宵节', '元宵节当日登录'),
  festivalBadge('badge_dragon_head', '龙抬头', '🐉', '龙抬头', '二月二龙抬头当日登录'),
  festivalBadge('badge_dragon_boat', '端午', '🛶', '端午节', '端午节当日登录'),
  festivalBadge('badge_qixi', '七夕', '🎋', '七夕节', '七夕节当日登录'),
  festivalBadge('badge_ghost', '中元', '🕯️', '中元节', '中元节当日登录'),
  festivalBadge('badge_mid_autumn', '中秋', '🥮', '中秋节', '中秋节当日登录'),
  festivalBadge('badge_double_ninth', '重阳', '🌼', '重阳节', '重阳节当日登录'),
  festivalBadge('badge_laba', '腊八', '🥣', '腊八节', '腊八节当日登录'),
  festivalBadge('badge_little_new_year', '小年', '🧹', '小年', '小年当日登录'),
  festivalBadge('badge_new_year_eve', '除夕', '🧨', '除夕', '除夕当日登录'),
] satisfies Badge[]

const agentBadge = (id: string, name: string, icon: string, agentId: string, description: string): Badge => ({
  id,
  name,
  description,
  icon,
  series: 'agent_chat',
  condition: { type: 'agent_chat_count', agentId, count: 5 },
})

export const AGENT_BADGES: Badge[] = [
  agentBadge('badge_agent_fengshui', '堪舆之光', '🏠', 'agent_fengshui_master', '与栖居智者 · 堪舆对话达5次'),
  agentBadge('badge_agent_yixue', '易理智者', '📜', 'agent_yixue_mentor', '与命理贤者 · 易理对话达5次'),
  agentBadge('badge_agent_astrology', '星命使者', '🔮', 'agent_astrology_witch', '与星命使者 · 占星对话达5次'),
  agentBadge('badge_agent_spiritual', '灵性导师', '🧘', 'agent_spiritual_guide', '与内在导师 · 疗愈对话达5次'),
  agentBadge('badge_agent_tcm', '本草守望', '🌿', 'agent_tcm_physician', '与本草守望 · 岐黄对话达5次'),
  {
    id: 'badge_agent_inspiration',
    name: '灵感之源',
    description: '特别典藏款：在对话中通过智能体建议添加一次待办',
    icon: '✨',
    series: 'agent_chat',
    condition: { type: 'agent_todo_added' },
  },
]

const cultureBadge = <Id extends string>(
  id: Id,
  name: string,
  icon: string,
  actionId: string,
  description: string,
) => ({
  id,
  name,
  description,
  icon,
  series: 'traditional_culture' as const,
  condition: { type: 'action_perform' as const, actionId },
})

export const CULTURE_BADGES = [
  cultureBadge('badge_chinese_zodiac', '星纪玄枵', '✨', 'visit_chinese_zodiac', '访问中式星座页面'),
  cultureBadge('badge_meridian_clock', '子午流注', '🕙', 'visit_meridian_clock', '访问子午流注养生时钟页面'),
  cultureBadge('badge_thirty_six_palaces', '三十六宫', '🏰', 'visit_thirty_six_palaces', '访问三十六宫养生页面'),
  cultureBadge('badge_ziwei_palace', '紫薇星', '🌟', 'visit_ziwei_palace', '访问紫薇命宫页面'),
  cultureBadge('badge_blessing_karmic', '福报', '🏮', 'draw_good_luck_sign', '使用好运签功能抽签一次'),
  cultureBadge(
    'badge_solar_term',
    '岁华流照',
    '🌸',
    'visit_solar_term_theme',
    '在节日/节气当天通过AI锦鲤卡片访问主题页',
  ),
  cultureBadge('badge_almanac_picking', '择吉', '📅', 'almanac_pick', '使用一次黄历择吉功能'),
  cultureBadge('badge_qimen_divination', '奇门', '☯️', 'qimen_ai_divination', '完成一次奇门遁甲AI解卦'),
] satisfies Badge[]

export const ALL_BADGES: Badge[] = [...FESTIVAL_BADGES, ...AGENT_BADGES, ...CULTURE_BADGES]

/** The badges that have an emblem; the others show their emoji. */
export type EmblemId = (typeof FESTIVAL_BADGES | typeof CULTURE_BADGES)[number]['id']

/** Retired badge ids and their replacements. Earlier profiles still contain them. */
const LEGACY_BADGE_IDS: ReadonlyMap<string, string> = new Map([['badge_good_luck_sign', 'badge_blessing_karmic']])

export const renewBadgeId = (id: string) => LEGACY_BADGE_IDS.get(id) ?? id

export const hasBadge = (ownedIds: string[] | undefined, id: string) =>
  ownedIds?.some((owned) => owned === id || renewBadgeId(owned) === id) ?? false

/** Finds a badge by its id, even a retired one. */
export const findBadge = (id: string | undefined) =>
  id === undefined ? undefined : ALL_BADGES.find((badge) => badge.id === renewBadgeId(id))
