const LEADERBOARD_GOALS = [
  '增肌',
  '减脂',
  '美白',
  '补血',
  '提高免疫力',
  '改善睡眠',
  '缓解压力',
  '护眼',
  '排毒',
  '延缓衰老',
]
const LEADERBOARD_NUTRIENTS = [
  '热量',
  '蛋白质',
  '脂肪',
  '碳水',
  '膳食纤维',
  '维生素A',
  '维生素C',
  '维生素D',
  '维生素E',
  '维生素K',
  '胡萝卜素',
  '维生素B1',
  '维生素B2',
  '维生素B6',
  '维生素B12',
  '烟酸',
  '叶酸',
  '胆固醇',
  '镁',
  '钙',
  '铁',
  '锌',
  '铜',
  '锰',
  '钾',
  '磷',
  '钠',
  '硒',
  '碘',
  '升糖指数',
  '嘌呤',
  '草酸',
]
const LEADERBOARD_DISEASES = ['高血压', '高血脂', '2型糖尿病', '脂肪肝', '痛风', '胃炎', '便秘', '贫血', '失眠', '过敏']

/** The topics of rankings. `category` is the name of a mode in the prompt. */
export const RANKING_MODES = [
  { id: 'goal', label: '改善目标', category: '改善目标', choices: LEADERBOARD_GOALS },
  { id: 'nutrition', label: '营养分析', category: '营养成分', choices: LEADERBOARD_NUTRIENTS },
  { id: 'disease', label: '常见疾病', category: '常见疾病', choices: LEADERBOARD_DISEASES },
] as const

export type RankingMode = (typeof RANKING_MODES)[number]

/** Number of nutrients shown until the list is expanded. */
export const COLLAPSED_NUTRIENT_COUNT = 8
