/** The gradients of the tiles, named after their subjects. `day` is daily life, `heart` is feelings. */
type TileGradient = 'fate' | 'body' | 'mind' | 'day' | 'heart'
type ExploreItem = { id: string; name: string; icon: string; gradient: TileGradient }

/** The tiles below the home cards, in display order. They open only the ids listed in `navigation/features.ts`. */
export const EXPLORE_MORE_ITEMS: readonly ExploreItem[] = [
  { id: 'tasks', name: '待办事项', icon: 'ClipboardList', gradient: 'day' },
  { id: 'finance', name: '财务管理', icon: 'Wallet', gradient: 'day' },
  { id: 'habit', name: '习惯打卡', icon: 'Calendar', gradient: 'day' },
  { id: 'diet_log', name: '饮食记录', icon: 'Utensils', gradient: 'body' },
  { id: 'body_metrics', name: '身体指标', icon: 'Activity', gradient: 'body' },
  { id: 'exercise_tracking', name: '运动记录', icon: 'Activity', gradient: 'body' },
  { id: 'fengshui', name: '风水罗盘', icon: 'Compass', gradient: 'fate' },
  { id: 'life_atlas', name: '生命图谱', icon: 'AtlasIcon', gradient: 'fate' },
  { id: 'purple_palace', name: '紫微命宫', icon: 'Orbit', gradient: 'fate' },
  { id: 'trends_old', name: '人生趋势', icon: 'TrendingUp', gradient: 'fate' },
  { id: 'maya_energy', name: '玛雅能量', icon: 'Zap', gradient: 'mind' },
  { id: 'chakra_energy', name: '脉轮校准', icon: 'Gem', gradient: 'mind' },
  { id: 'period_helper', name: '经期助手', icon: 'Droplets', gradient: 'heart' },
  { id: 'mood_diary', name: '心情日记', icon: 'Heart', gradient: 'heart' },
  { id: 'dietary_health', name: '时令膳食', icon: 'Apple', gradient: 'body' },
  { id: 'dress', name: '穿衣指南', icon: 'Shirt', gradient: 'day' },
  { id: 'mood_color', name: '心情颜色', icon: 'Rainbow', gradient: 'heart' },
  { id: 'totem_guardian', name: '图腾守护', icon: 'Sparkles', gradient: 'mind' },
  { id: 'eight_characters', name: '八字月运', icon: 'Fingerprint', gradient: 'fate' },
  { id: 'almanac', name: '黄历择吉', icon: 'Moon', gradient: 'fate' },
  { id: 'fortune', name: '星座运势', icon: 'Star', gradient: 'fate' },
  { id: 'zodiac_fortune', name: '生肖运势', icon: 'Anchor', gradient: 'fate' },
  { id: 'takashima_divination', name: '高岛易断', icon: 'ScrollText', gradient: 'fate' },
  { id: 'tiebanshenshu', name: '铁板神数', icon: 'Calculator', gradient: 'fate' },
  { id: 'tarot', name: '塔罗抽卡', icon: 'HandHelping', gradient: 'fate' },
  { id: 'shuaibei', name: '摔杯请卦', icon: 'Flame', gradient: 'fate' },
  { id: 'zhenyu_mingli', name: '政余命理', icon: 'Globe2', gradient: 'fate' },
  { id: 'caishen_page', name: '财运亨通', icon: 'Coins', gradient: 'fate' },
  { id: 'human_numerology', name: '人类灵数', icon: 'Calculator', gradient: 'fate' },
  { id: 'psychology_center', name: '心理测试', icon: 'Brain', gradient: 'mind' },
]
