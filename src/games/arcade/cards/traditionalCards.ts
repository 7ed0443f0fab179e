import type { CardRarity, CollectibleCard, TraditionalType } from './collectibleCard'

/** A card. After the six columns of every table, the rows of some have `Extra` ones. */
type Row<Extra extends unknown[] = []> = readonly [
  id: string,
  name: string,
  englishName: string,
  rarity: CardRarity,
  icon: string,
  description: string,
  ...extra: Extra,
]

const MYTHICAL: readonly Row<[suit?: CollectibleCard['suit']]>[] = [
  ['t1', '青龙', 'Azure Dragon', 'SSR', '🐉', '东方之神，主春，色青，五行属木', 'spade'],
  ['t2', '朱雀', 'Vermilion Bird', 'SSR', '🐦', '南方之神，主夏，色红，五行属火', 'heart'],
  ['t3', '白虎', 'White Tiger', 'SR', '🐅', '西方之神，主秋，色白，五行属金', 'club'],
  ['t4', '玄武', 'Black Tortoise', 'SR', '🐢', '北方之神，主冬，色黑，五行属水', 'diamond'],
  ['t5', '麒麟', 'Qilin', 'R', '🦄', '仁兽，象征祥瑞，太平盛世'],
  ['t6', '凤凰', 'Phoenix', 'R', '🦅', '百鸟之长，象征和美，天下安宁'],
]

const ZODIAC: readonly Row<[element: CollectibleCard['element']]>[] = [
  ['rat', '子鼠', 'Rat', 'R', '🐭', '聪明机智，灵活应变', 'water'],
  ['ox', '丑牛', 'Ox', 'R', '🐮', '踏实勤恳，耐得辛劳', 'earth'],
  ['tiger', '寅虎', 'Tiger', 'SR', '🐯', '勇猛果敢，不怒自威', 'wood'],
  ['rabbit', '卯兔', 'Rabbit', 'R', '🐰', '轻灵机警，心思细腻', 'wood'],
  ['dragon', '辰龙', 'Dragon', 'SSR', '🐉', '气宇轩昂，志在云天', 'earth'],
  ['snake', '巳蛇', 'Snake', 'SR', '🐍', '沉静内敛，洞察入微', 'fire'],
  ['horse', '午马', 'Horse', 'SR', '🐎', '热情奔放，一往无前', 'fire'],
  ['sheep', '未羊', 'Sheep', 'R', '🐑', '温顺谦和，跪乳知恩', 'earth'],
  ['monkey', '申猴', 'Monkey', 'SR', '🐵', '活泼好奇，妙想不断', 'metal'],
  ['rooster', '酉鸡', 'Rooster', 'R', '🐓', '守时有信，昂首报晓', 'metal'],
  ['dog', '戌狗', 'Dog', 'R', '🐕', '忠诚可靠，守家护院', 'earth'],
  ['pig', '亥猪', 'Pig', 'SR', '🐷', '憨厚宽容，知足常乐', 'water'],
]

type SeasonRow = Row<[season: CollectibleCard['season']]>

const SOLAR_TERMS: readonly SeasonRow[] = [
  ['lichun', '立春', 'Beginning of Spring', 'R', '🌱', '春回大地，万物复苏', 'spring'],
  ['yushui', '雨水', 'Rain Water', 'R', '🌧️', '雪止雨来，麦苗返青', 'spring'],
  ['jingzhe', '惊蛰', 'Awakening of Insects', 'SR', '⚡', '春雷惊虫，开犁下地', 'spring'],
  ['chunfen', '春分', 'Spring Equinox', 'R', '🌸', '昼夜平分，麦苗拔节', 'spring'],
  ['qingming', '清明', 'Qingming', 'SR', '🌿', '天清气明，种瓜点豆', 'spring'],
  ['guyu', '谷雨', 'Grain Rain', 'R', '🌾', '雨生百谷，新茶满篓', 'spring'],
  ['lixia', '立夏', 'Beginning of Summer', 'SR', '☀️', '绿荫渐浓，水田插秧', 'summer'],
  ['xiaoman', '小满', 'Grain Full', 'R', '🌾', '江河水涨，麦粒渐满', 'summer'],
  ['mangzhong', '芒种', 'Grain in Ear', 'SR', '🌾', '梅雨将至，收麦种稻', 'summer'],
  ['xiazhi', '夏至', 'Summer Solstice', 'SR', '🌞', '白昼最长，锄草正忙', 'summer'],
  ['xiaoshu', '小暑', 'Minor Heat', 'R', '🔥', '热风扑面，早稻灌浆', 'summer'],
  ['dashu', '大暑', 'Major Heat', 'SR', '☀️', '湿热交蒸，抢收抢种', 'summer'],
]

const HOURS: readonly Row<[alias: string, time: string]>[] = [
  ['zishi', '子时', 'Zi Hour', 'SR', '🌙', '静谧如水', '夜半', '23:00-01:00'],
  ['choushi', '丑时', 'Chou Hour', 'R', '🐓', '一声破夜', '鸡鸣', '01:00-03:00'],
  ['yinshi', '寅时', 'Yin Hour', 'R', '🌅', '天色微明', '平旦', '03:00-05:00'],
  ['maoshi', '卯时', 'Mao Hour', 'R', '🌅', '霞光满窗', '日出', '05:00-07:00'],
  ['chenshi', '辰时', 'Chen Hour', 'R', '🍽️', '粥饭飘香', '食时', '07:00-09:00'],
  ['sishi', '巳时', 'Si Hour', 'SR', '☀️', '天光正好', '隅中', '09:00-11:00'],
  ['wushi', '午时', 'Wu Hour', 'SR', '☀️', '树影最短', '日中', '11:00-13:00'],
  ['weishi', '未时', 'Wei Hour', 'R', '🌤️', '光影西斜', '日昳', '13:00-15:00'],
  ['shenshi', '申时', 'Shen Hour', 'R', '🌇', '炊烟又起', '哺时', '15:00-17:00'],
  ['youshi', '酉时', 'You Hour', 'R', '🌇', '倦鸟归巢', '日入', '17:00-19:00'],
  ['xushi', '戌时', 'Xu Hour', 'SR', '🌆', '灯火初上', '黄昏', '19:00-21:00'],
  ['haishi', '亥时', 'Hai Hour', 'R', '🌃', '安然入梦', '人定', '21:00-23:00'],
]

const SCENES: readonly SeasonRow[] = [
  ['chunfeng', '春风', 'Spring Wind', 'R', '🌬️', '春风拂面，万物复苏', 'spring'],
  ['chunyu', '春雨', 'Spring Rain', 'R', '🌧️', '细雨如丝，润物无声', 'spring'],
  ['xialei', '夏雷', 'Summer Thunder', 'SR', '⛈️', '乌云压城，雷声滚滚', 'summer'],
  ['xiayu', '夏雨', 'Summer Rain', 'R', '🌧️', '急雨敲荷，暑气顿消', 'summer'],
  ['qiushuang', '秋霜', 'Autumn Frost', 'SR', '❄️', '清霜染叶，层林尽红', 'autumn'],
  ['qiulu', '秋露', 'Autumn Dew', 'R', '💧', '露珠凝草，月色微凉', 'autumn'],
  ['dongxue', '冬雪', 'Winter Snow', 'SR', '❄️', '瑞雪纷飞，天地素白', 'winter'],
  ['dongshuang', '冬霜', 'Winter Frost', 'R', '❄️', '窗结冰花，瓦覆银霜', 'winter'],
  ['chenxi', '晨曦', 'Morning Light', 'SR', '🌅', '天边泛白，薄雾初散', 'all'],
  ['xiyang', '夕阳', 'Sunset', 'SR', '🌇', '余晖铺水，归人缓步', 'all'],
  ['zhaoyang', '朝阳', 'Morning Sun', 'SSR', '🌄', '红日东升，光照山河', 'all'],
  ['yueguang', '月光', 'Moonlight', 'SR', '🌙', '清辉洒地，千里与共', 'all'],
]

/** The suits of whole types. Mythical cards have a suit of their own or none, and no symbol. */
const SPADE = { suit: 'spade', suitSymbol: '♠\uFE0F' } as const
const HEART = { suit: 'heart', suitSymbol: '♥\uFE0F' } as const
const DIAMOND = { suit: 'diamond', suitSymbol: '♦\uFE0F' } as const
const CLUB = { suit: 'club', suitSymbol: '♣\uFE0F' } as const

const toCard = (type: TraditionalType, [id, name, englishName, rarity, icon, description]: Row<unknown[]>) => ({
  id,
  name,
  englishName,
  type,
  rarity,
  description,
  icon,
})

/** `row[6]` is the first extra column. */
export const TRADITIONAL_CARDS: readonly CollectibleCard[] = [
  ...MYTHICAL.map((row) => ({ ...toCard('mythical', row), ...(row[6] && { suit: row[6] }) })),
  ...ZODIAC.map((row) => ({ ...toCard('zodiac', row), ...SPADE, element: row[6] })),
  ...SOLAR_TERMS.map((row) => ({ ...toCard('solar_term', row), ...HEART, season: row[6] })),
  ...HOURS.map((row) => {
    const [, , , , , phrase, alias, time] = row
    return { ...toCard('hour', row), ...DIAMOND, description: `${alias}，${phrase}`, alias, time }
  }),
  ...SCENES.map((row) => ({ ...toCard('season', row), ...CLUB, season: row[6] })),
]
