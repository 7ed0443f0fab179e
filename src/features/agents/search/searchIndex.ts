import {
  Activity,
  BookOpen,
  BookOpenText,
  Calculator,
  CalendarCheck,
  CalendarDays,
  ChessKnight,
  ClipboardList,
  Coffee,
  Compass,
  Database,
  Droplets,
  Fingerprint,
  Flower2,
  Footprints,
  Gamepad2,
  Gauge,
  Gem,
  Globe2,
  Grid3x3,
  HandHeart,
  Headphones,
  Heart,
  HeartPulse,
  Hourglass,
  House,
  Leaf,
  Library,
  Lightbulb,
  Lock,
  type LucideIcon,
  MessageCircleHeart,
  MessagesSquare,
  MoonStar,
  Orbit,
  Palette,
  PenLine,
  Rainbow,
  Salad,
  ScrollText,
  Settings,
  Shield,
  Sparkles,
  Sprout,
  SquareTerminal,
  Star,
  SunMoon,
  Target,
  TrendingUp,
  Trophy,
  UserRound,
  Utensils,
  Wallet,
  WandSparkles,
  Waves,
} from 'lucide-react'
import { getFeatureSearchEntries } from '@/services/catalogue/homeFeatures'
import { getFeatureIcon } from '@/ui/featureIcons'

/** Opens a feature by its id; `params` are passed to its screen. */
export type NavigateAction = { type: 'navigate'; id: string; params?: Record<string, unknown> }

export type SearchIndexEntry = {
  /** Identifies the feature or point. Entries that list the same feature under two names share it. */
  key: string
  label: string
  keywords: readonly string[]
  icon: LucideIcon
  action: NavigateAction
  /** A point is a part of a feature, such as one of its tabs. */
  kind: 'feature' | 'point'
  /** The key of the feature to which a point belongs. */
  parentKey?: string
}

type Place = Pick<SearchIndexEntry, 'key' | 'label' | 'icon'> & {
  id: string
  params?: Record<string, string>
  keywords: string
}

const PLACES: readonly Place[] = [
  {
    key: 'feature:meridian_clock',
    label: '子午流注养生钟',
    icon: SunMoon,
    id: 'meridian_clock',
    keywords: '子午流注、养生时钟、经络、气血、中医养生、当令养生、养生提醒',
  },
  {
    key: 'point:almanac:ai_auspicious',
    label: 'AI 挑选良辰吉日',
    icon: CalendarCheck,
    id: 'almanac',
    keywords: '良辰吉日、挑日子、挑时间、吉时、避坑、规避风险、黄历、择吉、宜忌',
  },
  {
    key: 'feature:mood_diary',
    label: '心情日记',
    icon: Heart,
    id: 'mood_diary',
    keywords: '心情日记、心情、情绪、记录心情、心情记录、写日记、情绪记录',
  },
  {
    key: 'point:mood_diary:today',
    label: '记录今日心情',
    icon: PenLine,
    id: 'mood_diary',
    params: { initialTab: 'today' },
    keywords: '记录心情、发布心情、更新心情、写心情、当日心情、今日心情、心情',
  },
  {
    key: 'point:mood_diary:history',
    label: '心情记录日历',
    icon: CalendarDays,
    id: 'mood_diary',
    params: { initialTab: 'history' },
    keywords: '心情记录、历史、日历、查看心情、月份、统计、心情',
  },
  {
    key: 'point:mood_diary:ai_summary',
    label: '生成 AI 月度心情总结',
    icon: WandSparkles,
    id: 'mood_diary',
    params: { initialTab: 'history', focus: 'ai_summary' },
    keywords: '心情建议、情绪建议、心情总结、月度总结、AI心灵指引、情绪分析、心情',
  },
  {
    key: 'feature:mood_color',
    label: '彩虹心情',
    icon: Rainbow,
    id: 'mood_color',
    keywords: '彩虹心情、心情颜色、心情、情绪、颜色、五行、脉轮、彩虹',
  },
  {
    key: 'point:mood_color:mood',
    label: '心情颜色解读',
    icon: Palette,
    id: 'mood_color',
    params: { initialTab: 'mood' },
    keywords: '心情颜色、颜色解读、选色、随机颜色、心情、彩虹心情',
  },
  {
    key: 'point:mood_color:book',
    label: '答案之书',
    icon: BookOpen,
    id: 'mood_color',
    params: { initialTab: 'book' },
    keywords: '答案之书、翻书、提问、问题、心情、占卜',
  },
  {
    // Opens the first tab, as there is no tab `soul`.
    key: 'point:mood_color:soul',
    label: '心灵沟通',
    icon: MessageCircleHeart,
    id: 'mood_color',
    params: { initialTab: 'soul' },
    keywords: '心灵沟通、聊天、对话、心情、情绪、倾诉',
  },
  {
    key: 'feature:finance',
    label: '财务管理',
    icon: Wallet,
    id: 'finance',
    keywords: '财务管理、记账、账单、支出、收入、预算、财务',
  },
  {
    key: 'feature:period_helper',
    label: '经期助手',
    icon: Droplets,
    id: 'period_helper',
    keywords: '经期助手、经期、姨妈、月经、生理期',
  },
  {
    key: 'feature:body_metrics',
    label: '身体指标',
    icon: Activity,
    id: 'body_metrics',
    keywords: '身体指标、身高、体重、血型、健康指标',
  },
  {
    key: 'feature:password',
    label: '密码保险',
    icon: Lock,
    id: 'password',
    keywords: '密码保险、密码、保管、保险箱、vault',
  },
  {
    key: 'feature:reading',
    label: '文档阅读',
    icon: BookOpenText,
    id: 'reading',
    keywords: '文档阅读、阅读、文档、资料',
  },
  {
    key: 'feature:agent_chat',
    label: '智能体对话',
    icon: MessagesSquare,
    id: 'agent_chat',
    keywords: '智能体对话、智能体、对话、聊天、问答、Agent、Chat',
  },
  {
    key: 'point:agent:fengshui',
    label: '栖居智者 · 堪舆 (风水)',
    icon: House,
    id: 'agent_chat',
    params: { agentId: 'agent_fengshui_master' },
    keywords: '风水、家居布局、堪舆、装修、居住建议、住宅、风水师',
  },
  {
    key: 'point:agent:yixue',
    label: '命理贤者 · 易理 (八字)',
    icon: ScrollText,
    id: 'agent_chat',
    params: { agentId: 'agent_yixue_mentor' },
    keywords: '八字、命理、易学、周易、紫微斗数、流年、运势',
  },
  {
    key: 'point:agent:astrology',
    label: '星命使者 · 占星 (星座)',
    icon: MoonStar,
    id: 'agent_chat',
    params: { agentId: 'agent_astrology_witch' },
    keywords: '星座、占星、星盘、塔罗、运势、月亮星座、上升星座',
  },
  {
    key: 'point:agent:spiritual',
    label: '内在导师 · 疗愈 (能量)',
    icon: HandHeart,
    id: 'agent_chat',
    params: { agentId: 'agent_spiritual_guide' },
    keywords: '疗愈、心理、能量、脉轮、冥想、情绪、压力、焦虑',
  },
  {
    key: 'point:agent:tcm',
    label: '本草守望 · 岐黄 (中医)',
    icon: Leaf,
    id: 'agent_chat',
    params: { agentId: 'agent_tcm_physician' },
    keywords: '中医、中药、体质、养生、食疗、调理、经络、岐黄',
  },
  {
    key: 'feature:tiebanshenshu',
    label: '铁板神数',
    icon: Calculator,
    id: 'tiebanshenshu',
    keywords: '铁板神数、神数、条文、批命、算命、皇极起数、太乙、运势',
  },
  {
    key: 'feature:thirty_six_palaces',
    label: '三十六宫',
    icon: Grid3x3,
    id: 'thirty_six_palaces',
    keywords: '三十六宫、养生、传统养生、宫位',
  },
  {
    // Listed again under its second name.
    key: 'feature:meridian_clock',
    label: '子午流注',
    icon: SunMoon,
    id: 'meridian_clock',
    keywords: '子午流注、养生时钟、经络、气血、中医养生',
  },
  {
    key: 'feature:ziwei_palace',
    label: '紫薇命宫',
    icon: Orbit,
    id: 'ziwei_palace',
    keywords: '紫薇命宫、紫薇、命宫、紫微斗数、星曜',
  },
  {
    key: 'feature:settings',
    label: '设置',
    icon: Settings,
    id: 'settings',
    keywords: '设置、偏好、配置、首页入口、快捷入口',
  },
  {
    key: 'feature:flower_healing',
    label: '花见愈',
    icon: Flower2,
    id: 'flower_healing',
    keywords: '花见愈、花语、心情、情绪、鲜花、治愈、每日花语',
  },
  {
    key: 'feature:lucky_wisdom',
    label: '拿幸智慧',
    icon: Lightbulb,
    id: 'lucky_wisdom',
    keywords: '拿幸智慧、智慧、放过自己、拿起幸运、逻辑智慧、人生建议',
  },
  {
    key: 'feature:totem_guardian',
    label: '图腾守护',
    icon: Sparkles,
    id: 'totem_guardian',
    keywords: '图腾守护、图腾、守护动物、力量动物、植物图腾、灵性',
  },
  {
    key: 'feature:chess_arena',
    label: '象棋对战',
    icon: ChessKnight,
    id: 'chess_arena',
    keywords: '象棋对战、象棋、对战、棋类、国际象棋、中国象棋、下棋、AI对战、棋艺',
  },
  {
    key: 'feature:psychology_knowledge',
    label: '心理格 · 概念库',
    icon: Library,
    id: 'psychology_knowledge',
    keywords: '心理百科、名词解释、效应、马斯洛、认知失调、心理常识、心理知识',
  },
  {
    key: 'feature:food_encyclopedia',
    label: '食物百科',
    icon: Salad,
    id: 'food_encyclopedia',
    keywords: '食物百科、营养、食材、功效、搭配、相克、百科、查食物',
  },
  {
    key: 'feature:zhenyu_mingli',
    label: '政余命理',
    icon: Globe2,
    id: 'zhenyu_mingli',
    keywords: '政余命理、七政四余、果老星宗、星盘、命理、五星、算命、星命',
  },
]

const toEntry = ({ key, label, icon, id, params, keywords }: Place): SearchIndexEntry => {
  const entry = { key, label, icon, keywords: keywords.split('、'), action: { type: 'navigate', id, params } } as const
  return key.startsWith('point:')
    ? { ...entry, kind: 'point', parentKey: `feature:${id}` }
    : { ...entry, kind: 'feature' }
}

/**
 * The main features, and parts of them. The order decides between matches of equal score and name length; the first
 * features are offered while the search field is empty.
 */
export const SEARCH_INDEX: readonly SearchIndexEntry[] = [
  ...getFeatureSearchEntries().map((entry) => ({ ...entry, icon: getFeatureIcon(entry.icon) })),
  ...PLACES.map(toEntry),
]

type FurtherPlace = readonly [id: string, label: string, icon: LucideIcon, keywords: string]

/**
 * The other screens, and more words for some of those above. Add a row for each new screen, except for detail and
 * result pages. Ids outside the overlay table, such as `snake`, are listed in `app/navigation/features.ts`.
 */
const FURTHER_PLACES: readonly FurtherPlace[] = [
  ['fengshui', '风水罗盘', Compass, '罗盘、指南针、方向、坐向、朝向'],
  ['biorhythm_prediction', '30日节律预判', Waves, '节律预测、未来一个月、状态预测'],
  ['time_aware', '时间感知', Hourglass, '时间进度、今年还剩、人生进度、余生'],
  ['countdown_events', '倒计时', CalendarDays, '倒数日、纪念日、生日提醒、还有几天'],
  ['bazi_chart', '八字命盘', Fingerprint, '四柱、排盘、十神、喜用神、算命'],
  ['bazi', '八字日运', Fingerprint, '八字运势、今日运势、今日气场、宜忌、流月、流年、日主、八字月运'],
  ['mingge_analysis', '命格分析', Fingerprint, '五行缺什么、喜用神、用神、忌神、十神、大运、适合的行业'],
  ['lucky_direction', '幸运方位', Compass, '今天往哪走、出行方向、吉方、幸运城市、幸运地点'],
  ['caishen_page', '财运亨通', Wallet, '财神、财运、财位、招财、偏财、正财、发财'],
  ['birth_chart', '我的星盘', Orbit, '本命星盘、西洋占星、上升星座、月亮星座、宫位、相位'],
  ['ziwei_chart', '紫微命盘', Orbit, '紫微斗数、排盘、十二宫、算命'],
  ['maya_energy', '玛雅能量', Sparkles, '玛雅历、图腾、十三月亮历、KIN、星系印记'],
  ['human_numerology', '人类灵数', Calculator, '生命灵数、生命数字、数字命理、九宫格、人类图'],
  ['divination', '卦象探索', ScrollText, '梅花易数、六爻、奇门遁甲、易经、周易、六十四卦、起卦、算卦、卜卦、铜钱'],
  ['takashima_divination', '高岛易断', ScrollText, '易经、占卦、算卦、卜卦'],
  ['shuaibei', '摔杯请卦', ScrollText, '求签、抽签、灵签、解签、掷筊、圣杯、问神'],
  ['tarot', '塔罗抽卡', Sparkles, '塔罗牌、抽牌、牌阵、占卜、月相'],
  ['tarot_compendium', '塔罗大全', Library, '塔罗牌意思、牌义、大阿卡纳、小阿卡纳、正位、逆位'],
  ['blood_pressure', '血压记录', HeartPulse, '血压、高血压、低血压、量血压、高压、低压、收缩压、舒张压'],
  ['blood_glucose', '血糖记录', Droplets, '血糖、低血糖、高血糖、测血糖、空腹、餐后'],
  ['weight_trend_detail', '体重曲线', TrendingUp, 'BMI、称重、减重、胖了、瘦了'],
  ['exercise_tracking', '运动记录', Footprints, '运动追踪、步数、计步、走路、散步、跑步、锻炼、健身、消耗'],
  ['body_metrics', '身体指标', Activity, '体温、发烧'],
  ['period_helper', '经期助手', Droplets, '大姨妈、例假、排卵期'],
  ['health_record', '健康档案', ClipboardList, '病史、过敏、体检、病历、用药'],
  [
    'chronic_prevention',
    '慢病防治',
    Shield,
    'Chronic Prevention、慢性病、糖尿病、痛风、中风、冠心病、高血脂、血脂、脂肪肝、尿酸',
  ],
  ['health_action', '养生行动指南', CalendarCheck, '每日必做、行动清单、健康行动、健康计划'],
  ['body_constitution', '中医体质辨识', Leaf, '体质测试、气虚、阳虚、阴虚、痰湿、湿热、血瘀、气郁'],
  ['physiological_age_test', '生理年龄测试', Hourglass, 'Longevity Test、身体年龄、抗衰老、长寿、单脚站立'],
  ['organ_rhythm', '经络与气血', Activity, '十二时辰、十二经脉、穴位、器官节律养生'],
  ['thirty_six_palaces', '三十六宫', Grid3x3, '36宫养生'],
  ['organ_care', '器官养生', HeartPulse, '护肝、养胃、养肾、养心、养肺、内脏、五脏'],
  ['daily_regimen', '日常调理', Leaf, '调理方案、调养、泡脚、按摩'],
  ['trends_old', '人生能量轨迹', TrendingUp, '人生趋势、能量趋势、人生曲线'],
  ['tea_drink', '茶饮健康', Coffee, 'Tea & Coffee、咖啡、奶茶、咖啡因、饮料、喝水、果汁'],
  ['drink_guide', '饮品指南', Coffee, '咖啡、泡茶、绿茶、红茶、冷萃、喝什么'],
  ['diet_log', '饮食记录', Utensils, 'Diet Log、热量、卡路里、减肥、早餐、午餐、晚餐、加餐、吃了什么'],
  ['healthy_diet', '健康饮食', Salad, '防癌、抗癌、少吃什么、忌口'],
  ['dietary_health', '时令膳食', Salad, '春季养生、夏季养生、秋季养生、冬季养生'],
  ['nutrition_query', '营养查询', Salad, 'Food Nutrition、蛋白质、脂肪、碳水、查热量、食物热量'],
  ['nutrition_pk', '营养 PK', Salad, '食物对比、食物比较、哪个更健康'],
  ['nutrition_ranking', '营养排行', Salad, '嘌呤、胆固醇、升糖指数、含量最高、排行榜'],
  ['nutrient_elements', '营养素', Salad, '维生素、钙、铁、锌、矿物质、微量元素、膳食纤维'],
  ['goals', '目标', Target, '计划、愿望、年度目标、新年计划、复盘日记、复盘、反思、总结'],
  ['mood_color', '彩虹心情', Rainbow, '心情实验室'],
  ['mood_health', '情绪健康', Heart, '生气、难过、烦躁、情绪与身体'],
  ['tree_hollow', '心灵树洞', MessagesSquare, '倾诉、倾听、心事、聊天、陪伴、孤独、难过、委屈、焦虑、抑郁'],
  ['asset_manager', '资产管理', Wallet, '资产、存款、负债、房贷、净资产、理财'],
  ['crystal_healing', '水晶疗愈', Gem, '宝石、手串、手链、幸运石、黄水晶、紫水晶、粉水晶、碧玺、水晶日记'],
  [
    'meditation_healing',
    '冥想空间',
    Headphones,
    '音乐、听歌、海浪声、白噪音、失眠、睡不着、助眠、睡前、放松、听书、播客',
  ],
  ['two_factor', '2FA验证器', Lock, '验证码、动态密码、两步验证、双重验证、身份验证器、令牌、authenticator'],
  ['ssh_terminal', 'SSH终端', SquareTerminal, '终端、服务器、命令行、运维、远程登录、Linux、shell'],
  ['reading', '本地阅读', BookOpenText, '阅读器、看书、电子书、小说、TXT、Markdown、打开文件、文本编辑、记事本'],
  ['mbti_test', 'MBTI 性格测试', UserRound, '性格、十六型人格、16型人格、INFP、ENFP、INTJ、ISTJ'],
  ['temperament_test', '气质类型测试', UserRound, '气质、胆汁质、多血质、粘液质、黏液质、抑郁质'],
  ['enneagram_test', '九型人格测试', UserRound, '九型人格、性格、完美型、助人型、领袖型、侧翼'],
  ['bigfive_test', '大五人格测试', UserRound, '大五、OCEAN、性格、开放性、尽责性、外向性、内向、宜人性'],
  ['mental_age_test', '心理年龄测试', Hourglass, '心理年龄、心态年轻、成熟、童心'],
  ['sudoku', '数独挑战', Grid3x3, '数独、数字游戏、益智'],
  ['gomoku', '五子棋', Gamepad2, '连珠、黑白棋'],
  ['fishing', '钓鱼游戏', Gamepad2, '欢乐钓鱼、垂钓、鱼竿'],
  ['snake', '贪吃蛇', Gamepad2, '蛇、小游戏、经典游戏'],
  ['game2048', '2048数字', Gamepad2, '数字合成、滑动方块、小游戏'],
  ['aircraft_battle', '飞机大战', Gamepad2, '打飞机、射击、空战、小游戏'],
  ['cyber_cricket', '赛博蛐蛐', Gamepad2, '蟋蟀、斗蛐蛐、促织、黑市、小游戏'],
  ['games_stats', '游戏统计', Gamepad2, '胜率、对局、战绩、游戏时长'],
  ['games_profile', '我的游戏档案', Gamepad2, '个人中心、游戏等级、游戏积分、玩家'],
  ['games_achievements', '成就', Trophy, '奖杯、成就点'],
  ['SteamPriceTool', 'Steam比价工具', Gamepad2, '比价、史低、打折、愿望单、游戏价格、游戏库'],
  ['GameHistoricalLow', '游戏史低记录', Gamepad2, '史低记录、历史最低价、折扣记录、发行商'],
  ['SteamVendorClassification', '供应商游戏分类', Gamepad2, '游戏厂商、发行商、SteamSpy'],
  ['SteamLibraryInventory', 'Steam游戏库存', Gamepad2, '游戏库、已购游戏、愿望单、游戏分类、区域价格'],
  ['GameDataHub', '游戏数据管理', Gamepad2, '游戏存档、游戏备份、游戏收藏'],
  ['chakra_status', '脉轮能量', Orbit, '脉轮图、七脉轮、海底轮、生殖轮、太阳轮、心轮、喉轮、眉心轮、顶轮'],
  ['chakra_energy', '灵性能量校准', Orbit, '脉轮校准、脉轮评测、能量校准'],
  ['chakra_test', '七脉轮详细测评', Orbit, '脉轮测评、脉轮测试'],
  ['flower_collection', '花语集', Flower2, '玫瑰、百合、向日葵、送什么花、花的含义'],
  [
    'parents_corner',
    '成长园地',
    Sprout,
    '孩子、宝宝、成长记录、成长档案、家庭成员、亲子、身高体重、成绩、考试、课程表、阶段目标、里程碑、监护人、成长中心',
  ],
  ['ai_test', '可靠性测试', Gamepad2, 'AI测试模型、模型测试'],
  ['knowledge_base', '知识库', Library, '导入表格、CSV、我的资料'],
  ['saved_answers', '已收藏', Star, '收藏夹、收藏的回答'],
  ['agent_manager', '智能体宇宙', MessagesSquare, 'AI 助手、新增智能体、自定义智能体'],
  ['data_centre', '数据中心', Database, '备份、导出、导入、恢复、换手机、清空数据'],
  ['user_profile', '用户面板', UserRound, '个人资料、生日、昵称、头像、出生时间、居住地、徽章'],
  ['energy_dashboard', '仪表中心', Gauge, '心率、脉搏、睡眠、能量指数'],
  ['energy_boost', '能量加油站', Sparkles, '加油站、能量任务、补充能量'],
]

/** An entry is left out of the results if `SEARCH_INDEX` has a match for the same feature. */
export const FURTHER_INDEX: readonly SearchIndexEntry[] = FURTHER_PLACES.map(([id, label, icon, keywords]) =>
  toEntry({ key: `feature:${id}`, label, icon, id, keywords }),
)
