/**
 * The features that can be shortcuts on the home tab, and the user's selection and order of them. `featureIcons.ts` has
 * their icons.
 */

export const HOME_FEATURES = [
  { id: 'zodiac_fortune', label: '生肖运势', icon: 'Anchor' },
  { id: 'life_atlas', label: '生命图谱', icon: 'Map' },
  { id: 'almanac', label: '黄历择吉', icon: 'Moon' },
  { id: 'fortune', label: '今日运势', icon: 'Star' },
  { id: 'biorhythm', label: '今日节律', icon: 'Waves' },
  { id: 'dietary_health', label: '时令膳食', icon: 'Apple' },
  { id: 'tea_drink', label: '茶饮健康', icon: 'Coffee' },
  { id: 'psychology_center', label: '心理测试', icon: 'Brain' },
  { id: 'dress', label: '穿衣指南', icon: 'Shirt' },
  { id: 'tasks', label: '待办事项', icon: 'ClipboardList' },
  { id: 'habit', label: '习惯打卡', icon: 'Calendar' },
  { id: 'focus_clock', label: '专注时钟', icon: 'Clock' },
  { id: 'meditation_healing', label: '冥想疗愈', icon: 'Sparkles' },
  { id: 'crystal_healing', label: '水晶疗愈', icon: 'Gem' },
  { id: 'daily_card', label: '每日集卡', icon: 'Sparkles' },
  { id: 'chinese_zodiac', label: '中式星座', icon: 'Star' },
  { id: 'lucky_direction', label: '幸运方位', icon: 'Navigation' },
  { id: 'home_cooking', label: '美味家常', icon: 'Coffee' },
  { id: 'exercise_tracking', label: '运动记录', icon: 'Activity' },
] as const

/** Three rows at the usual text size. `ShortcutEditor` also tells the user the number of rows. */
export const MAX_HOME_SHORTCUTS = 15

export type HomeLayout = { order: string[]; visibleIds: string[] }

const KNOWN_IDS: string[] = HOME_FEATURES.map(({ id }) => id)

export const DEFAULT_HOME_LAYOUT: HomeLayout = {
  order: KNOWN_IDS,
  visibleIds: [
    'zodiac_fortune',
    'life_atlas',
    'almanac',
    'fortune',
    'biorhythm',
    'dietary_health',
    'tea_drink',
    'psychology_center',
    'dress',
    'lucky_direction',
  ],
}

/**
 * Makes a stored layout valid: every known feature once, and from one to `MAX_HOME_SHORTCUTS` of them visible. If none
 * is, the default ones are.
 */
export function normalizeHomeLayout(stored: unknown): HomeLayout {
  const layout = (stored ?? {}) as Partial<Record<keyof HomeLayout, unknown>>
  const order = filterKnownIds(layout.order) ?? DEFAULT_HOME_LAYOUT.order
  const visibleIds = filterKnownIds(layout.visibleIds) ?? DEFAULT_HOME_LAYOUT.visibleIds
  return { order: [...new Set([...order, ...KNOWN_IDS])], visibleIds: visibleIds.slice(0, MAX_HOME_SHORTCUTS) }
}

function filterKnownIds(list: unknown): string[] | undefined {
  const ids = Array.isArray(list) ? [...new Set(list)].filter((id) => KNOWN_IDS.includes(id)) : []
  return ids.length > 0 ? ids : undefined
}

/** The features shown on the home tab, in the user's order. */
export const getHomeShortcuts = ({ order, visibleIds }: HomeLayout) =>
  order.filter((id) => visibleIds.includes(id)).flatMap((id) => HOME_FEATURES.filter((feature) => feature.id === id))

const FEATURE_SEARCH_KEYWORDS: Readonly<Record<string, readonly string[]>> = {
  fortune: ['今日运势', '星座运势', '运势', '今日运程', '星座'],
  zodiac_fortune: ['生肖运势', '属相运势', '生肖', '属相'],
  biorhythm: ['今日节律', '生物节律', '节律', '生理节律'],
  almanac: ['黄历', '择吉', '宜忌'],
  life_atlas: ['生命图谱', '人生图谱', '图谱'],
  tasks: ['待办', '任务', 'todo', '清单'],
  habit: ['习惯', '打卡', '习惯打卡'],
  focus_clock: ['专注', '番茄钟', '专注时钟', '计时'],
  dietary_health: ['时令膳食', '膳食', '饮食建议', '养生'],
  tea_drink: ['茶饮', '茶饮健康', '喝茶', '茶'],
  psychology_center: ['心理', '心理测试', '人格测试', '测评'],
  dress: ['穿衣', '穿搭', '穿衣指南', '搭配'],
  daily_card: ['每日集卡', '集卡', '卡片'],
  meditation_healing: ['冥想', '疗愈', '水晶', '静坐', '正念', '能量'],
  chinese_zodiac: ['中式星座', '星次', '十二星次', '传统星座', '农历星座'],
  home_cooking: ['美味家常', '家常菜', '食谱', '做菜', '烹饪', '每日推荐', '菜谱大全', '大厨', '怎么做'],
}

/** Returns an entry for the global search for each of `HOME_FEATURES`. */
export const getFeatureSearchEntries = () =>
  HOME_FEATURES.map(({ id, label, icon }) => ({
    key: `feature:${id}`,
    label,
    keywords: [label, id, ...(FEATURE_SEARCH_KEYWORDS[id] ?? [])],
    icon,
    action: { type: 'navigate', id } as const,
    kind: 'feature' as const,
  }))
