/** Lakes, fish, other finds and equipment of the fishing game. Saved games refer to them by id. */

export type FishRarity = 'common' | 'rare' | 'ultra_rare' | 'epic' | 'legendary'
export type CatchRarity = FishRarity | 'strange'

export type FishingLake = {
  id: string
  name: string
  description: string
  /** Coins that the user pays each time they go to the lake. */
  cost: number
  /** All with the same probability. */
  fish: readonly FishId[]
  color: string
  /** The level from which the lake is open. */
  levelReq: number
}
export type FishSpecies = { name: string; rarity: FishRarity; basePrice: number; exp: number; icon: string }
export type FishingTrashItem = { id: string; name: string; description: string; emoji: string }
export type FishingStrangeItem = FishingTrashItem & { basePrice: number }
export type FishingRod = { id: string; name: string; power: number; price: number; color: string; icon: string }
/** The price is for a pack of ten. */
export type FishingBait = { id: string; name: string; power: number; price: number; color: string }
export type FishingGear = {
  id: string
  name: string
  type: 'basket' | 'hat'
  /** How many more catches a basket stores, or how much a hat adds to the chance of a fish. */
  effect: number
  price: number
  description: string
  /** Its drawing, as for fish and rods. */
  icon: string
}

const species = (name: string, rarity: FishRarity, basePrice: number, exp: number) => ({ name, rarity, basePrice, exp })

const SPECIES = {
  crucian: species('鲫鱼', 'common', 15, 5),
  carp: species('鲤鱼', 'common', 20, 8),
  silver_carp: species('白鲢', 'common', 25, 10),
  bream: species('鳊鱼', 'common', 18, 7),
  grass_carp: species('草鱼', 'common', 28, 12),
  perch: species('鲈鱼', 'rare', 50, 20),
  bass: species('大口黑鲈', 'rare', 65, 25),
  bighead_carp: species('花鲢', 'rare', 55, 22),
  eel: species('鳗鱼', 'rare', 70, 28),
  victoria_perch: species('维多利亚鲈鱼', 'ultra_rare', 100, 40),
  tanzania_perch: species('坦噶尼喀鲈鱼', 'ultra_rare', 120, 50),
  small_mouth_bass: species('小口鲈鱼', 'ultra_rare', 80, 35),
  catfish: species('巨鲶鱼', 'ultra_rare', 90, 38),
  walleye: species('大眼鱼', 'ultra_rare', 85, 36),
  rainbow_trout: species('虹鳟', 'ultra_rare', 110, 55),
  piranha: species('食人鱼', 'ultra_rare', 130, 60),
  pike: species('白斑狗鱼', 'epic', 120, 50),
  taimen: species('哲罗鲑', 'epic', 180, 80),
  salmon: species('大西洋鲑', 'epic', 220, 100),
  naked_carp: species('青海湖湟鱼', 'epic', 350, 180),
  peacock_bass: species('孔雀鲈', 'epic', 260, 130),
  arapaima: species('巨骨舌鱼', 'epic', 420, 210),
  lake_trout: species('湖鳟', 'epic', 300, 150),
  sturgeon: species('施氏鲟', 'legendary', 400, 200),
  nile_perch: species('尼罗河鲈鱼', 'legendary', 550, 300),
  nessie_eel: species('尼斯湖巨型鳗', 'legendary', 900, 500),
  kaluga: species('达氏鳇', 'legendary', 1500, 800),
  chinese_sturgeon: species('中华鲟', 'legendary', 2000, 1200),
  muskellunge: species('狗鱼王', 'legendary', 900, 550),
  coelacanth: species('腔棘鱼', 'legendary', 2600, 1500),
  giant_squid: species('巨型乌贼', 'legendary', 3200, 1800),
  phantom_ray: species('幽影鳐', 'legendary', 4000, 2000),
}
type FishId = keyof typeof SPECIES

/** The icon of a fish has the same name as its id. */
export const FISHING_FISH = Object.fromEntries(
  Object.entries(SPECIES).map(([id, fish]) => [id, { ...fish, icon: id }]),
) as Readonly<Record<FishId, FishSpecies>>

/** Each level opens one lake, and its number is part of the id. Saved games contain the id, so it must not change. */
const lake = (
  levelReq: number,
  name: string,
  cost: number,
  color: string,
  fish: readonly FishId[],
  description: string,
): FishingLake => ({ id: `lake${levelReq}`, name, description, cost, fish, color, levelReq })

export const FISHING_LAKES: readonly FishingLake[] = [
  lake(1, '太湖', 0, '#60a5fa', ['crucian', 'carp', 'silver_carp'], '太湖的银鱼、白鱼和白虾，合称太湖三白。'),
  lake(2, '西湖', 50, '#34d399', ['crucian', 'carp', 'perch', 'bass'], '苏堤春晓、断桥残雪，都是湖上的老风景。'),
  lake(3, '贝加尔湖', 150, '#3b82f6', ['carp', 'taimen', 'bass', 'pike'], '世界上最深的湖，冬天结出透亮的蓝冰。'),
  lake(4, '苏必利尔湖', 300, '#6366f1', ['perch', 'salmon', 'pike', 'sturgeon'], '面积最大的淡水湖，风起时浪大如海。'),
  lake(
    5,
    '维多利亚湖',
    600,
    '#f59e0b',
    ['bass', 'pike', 'sturgeon', 'nile_perch'],
    '非洲最大的湖，白尼罗河从这里流出。',
  ),
  lake(6, '青海湖', 1200, '#22d3ee', ['naked_carp', 'pike', 'sturgeon'], '中国最大的咸水湖，湟鱼逆流而上产卵。'),
  lake(7, '尼斯湖', 2500, '#4b5563', ['salmon', 'sturgeon', 'nessie_eel'], '苏格兰的狭长深湖，水怪传说流传至今。'),
  lake(
    8,
    '马拉维湖',
    3500,
    '#e879f9',
    ['small_mouth_bass', 'catfish', 'walleye'],
    '湖里的慈鲷有数百种，多数别处见不到。',
  ),
  lake(
    9,
    '伊利亚特里海',
    4500,
    '#f472b6',
    ['nile_perch', 'victoria_perch', 'tanzania_perch'],
    '地图上找不到的海，只有老渔夫认得路。',
  ),
  lake(
    10,
    '里海',
    6000,
    '#1e3a8a',
    ['kaluga', 'chinese_sturgeon', 'sturgeon'],
    '世界上最大的内陆水体，出产名贵的鲟鱼。',
  ),
  lake(
    11,
    '洞庭湖',
    9000,
    '#06b6d4',
    ['bream', 'grass_carp', 'bighead_carp', 'eel'],
    '八百里洞庭，岳阳楼就在它的东岸。',
  ),
  lake(
    12,
    '千岛湖',
    12000,
    '#10b981',
    ['rainbow_trout', 'eel', 'catfish', 'walleye'],
    '新安江筑坝成湖，一千多座岛都是山头。',
  ),
  lake(
    13,
    '亚马孙河湾',
    16000,
    '#f97316',
    ['piranha', 'peacock_bass', 'arapaima'],
    '雨季河水漫进森林，巨骨舌鱼游在树间。',
  ),
  lake(
    14,
    '密歇根湖',
    22000,
    '#64748b',
    ['lake_trout', 'salmon', 'sturgeon', 'muskellunge'],
    '五大湖里唯一整个在美国境内的一座。',
  ),
  lake(
    15,
    '百慕大三角水域',
    32000,
    '#a855f7',
    ['coelacanth', 'giant_squid', 'phantom_ray'],
    '船员爱讲失踪的故事，海水其实温暖湛蓝。',
  ),
]

export const FISHING_TRASH: readonly FishingTrashItem[] = [
  { id: 'trash1', name: '破旧的鞋子', description: '鞋底开了口的旧鞋', emoji: '👞' },
  { id: 'trash2', name: '空罐头', description: '锈出洞的空罐头', emoji: '🥫' },
  { id: 'trash3', name: '塑料瓶', description: '漂了很久的塑料瓶', emoji: '🍾' },
  { id: 'trash4', name: '破渔网', description: '缠成一团的渔网', emoji: '🕸️' },
  { id: 'trash5', name: '枯树枝', description: '泡得发黑的树枝', emoji: '🪵' },
]

export const FISHING_STRANGE_ITEMS: readonly FishingStrangeItem[] = [
  { id: 'strange1', name: '生锈的硬币', description: '锈得看不清年份的硬币', emoji: '🪙', basePrice: 5 },
  { id: 'strange2', name: '玻璃珠', description: '映着湖光的彩色玻璃珠', emoji: '🔮', basePrice: 8 },
  { id: 'strange3', name: '奇怪的贝壳', description: '花纹像地图的大贝壳', emoji: '🐚', basePrice: 12 },
  { id: 'strange4', name: '旧地图碎片', description: '标着红叉的半张旧图', emoji: '📜', basePrice: 15 },
  { id: 'strange5', name: '神秘的水晶', description: '夜里会微微发光的水晶', emoji: '💎', basePrice: 20 },
]

/** Every user owns the first one from the start, so it isn't for sale. */
export const FISHING_RODS: readonly FishingRod[] = [
  { id: 'rod1', name: '竹竿', power: 10, price: 0, color: '#9ca3af', icon: 'rod_bamboo' },
  { id: 'rod2', name: '碳素竿', power: 25, price: 200, color: '#6b7280', icon: 'rod_carbon' },
  { id: 'rod3', name: '钛合金竿', power: 50, price: 500, color: '#4b5563', icon: 'rod_titanium' },
  { id: 'rod4', name: '传奇神竿', power: 80, price: 1200, color: '#f59e0b', icon: 'rod_legend' },
  { id: 'rod5', name: '虚空之握', power: 95, price: 3000, color: '#6366f1', icon: 'rod_void' },
  { id: 'rod6', name: '神之比索', power: 95, price: 3000, color: '#6366f1', icon: 'rod_divine' },
  { id: 'rod7', name: '因果律之丝', power: 100, price: 10000, color: '#ec4899', icon: 'rod_causality' },
  { id: 'rod8', name: '混沌之息', power: 70, price: 800, color: '#22d3ee', icon: 'rod_chaos' },
  { id: 'rod9', name: '时空之渊', power: 85, price: 1800, color: '#10b981', icon: 'rod_spacetime' },
  { id: 'rod10', name: '星河之辉', power: 110, price: 5000, color: '#8b5cf6', icon: 'rod_galaxy' },
]

/** The first one, worms, is free for users who can afford no bait. */
export const FISHING_BAITS: readonly FishingBait[] = [
  { id: 'bait1', name: '蚯蚓', power: 10, price: 5, color: '#78716c' },
  { id: 'bait2', name: '面团', power: 20, price: 10, color: '#fef3c7' },
  { id: 'bait3', name: '玉米', power: 35, price: 20, color: '#fcd34d' },
  { id: 'bait4', name: '虾米', power: 50, price: 50, color: '#fb923c' },
  { id: 'bait5', name: '金珠', power: 80, price: 100, color: '#fbbf24' },
  { id: 'bait6', name: '荧光虫', power: 65, price: 30, color: '#4ade80' },
  { id: 'bait7', name: '鸣蝉', power: 85, price: 70, color: '#fb7185' },
  { id: 'bait8', name: '时光碎片', power: 98, price: 250, color: '#22d3ee' },
]

export const FISHING_GEAR: readonly FishingGear[] = [
  {
    id: 'basket1',
    name: '简易鱼篓',
    type: 'basket',
    effect: 50,
    price: 300,
    description: '增加50条鱼的储存上限',
    icon: 'basket',
  },
  {
    id: 'hat1',
    name: '防晒渔夫帽',
    type: 'hat',
    effect: 0.05,
    price: 500,
    description: '增加5%的钓鱼成功率',
    icon: 'hat',
  },
]

/** Finds the row of a saved id; `undefined` if the id is unknown. */
export const findRow = <Row extends { id: string }>(table: readonly Row[], id: unknown): Row | undefined =>
  table.find((row) => row.id === id)
