/** The animals and plants of the totem test, and the crystals and symbols that go with them. */

import { clamp } from '@/utils/numbers'
import type { TotemGuardianResult } from '../profile/userProfile'

export type Totem = {
  id: string
  name: string
  icon: string
  color: string
  /** They decide which crystals match. The first one is shown alone where there is little room. */
  energyTags: readonly string[]
  traits: readonly string[]
  shadow: readonly string[]
  meaning: string
  /** Its role in myths and cultures. */
  background: string
}

/** The order decides ties in the test; so does that of the plants. */
export const TOTEM_ANIMALS = [
  {
    id: 'eagle',
    name: '鹰',
    icon: '🦅',
    color: '#38bdf8',
    energyTags: ['视野', '洞察', '决断', '清晰', '灵感'],
    traits: ['高处视角', '快速决断', '目标聚焦', '直觉敏锐'],
    shadow: ['过度理性', '疏离感', '容易急于定论'],
    meaning: '鹰代表更高的视野和清楚的判断，提醒你把注意力从细节里收回来，放到真正要去的方向上。',
    background: '在许多文化里，鹰是天空的守护者和信使，象征远见、庇护与精神上的指引。',
  },
  {
    id: 'wolf',
    name: '狼',
    icon: '🐺',
    color: '#a78bfa',
    energyTags: ['直觉', '边界', '忠诚', '团队', '节律'],
    traits: ['警觉可靠', '边界分明', '重情守信', '懂得配合'],
    shadow: ['防御心重', '不轻易求助', '旧账难翻篇'],
    meaning: '狼代表直觉、边界和忠诚，提醒你先听见心里的第一声警觉，再决定让谁靠近。',
    background: '草原民族的传说里，狼常是祖先或引路者：它独自走得了远路，也认得回群的方向。',
  },
  {
    id: 'bear',
    name: '熊',
    icon: '🐻',
    color: '#f59e0b',
    energyTags: ['稳定', '滋养', '力量', '疗愈', '根基'],
    traits: ['沉得住气', '耐力深厚', '会照顾人', '恢复力强'],
    shadow: ['固执', '习惯独自扛', '迟迟不动身'],
    meaning: '熊代表稳定、滋养和自我修复，提醒你累了就先歇好，力气会在安静里长回来。',
    background: '北方的许多民族敬熊为山林的长者；它入冬蛰伏、开春醒来，因此成了休养与重生的象征。',
  },
  {
    id: 'fox',
    name: '狐',
    icon: '🦊',
    color: '#fb7185',
    energyTags: ['灵巧', '应变', '洞察', '创造', '策略'],
    traits: ['转弯很快', '点子不断', '观察细微', '懂得借力'],
    shadow: ['过度算计', '真心话难出口', '容易半途换路'],
    meaning: '狐代表灵巧和策略，提醒你正面走不通时，先停下来看看旁边有没有别的路。',
    background: '东亚的故事里，狐能修行化形；欧洲的寓言里，它靠机智从更强大的对手面前脱身。',
  },
  {
    id: 'dolphin',
    name: '海豚',
    icon: '🐬',
    color: '#22c55e',
    energyTags: ['情绪流动', '沟通', '喜悦', '连接', '共情'],
    traits: ['善解人意', '表达自然', '乐于分享', '心情有弹性'],
    shadow: ['情绪过载', '太在意气氛', '忘了自己的需要'],
    meaning: '海豚代表情绪的流动和人与人的连接，提醒你把感受说出来，也留一口气给自己。',
    background: '古希腊人把海豚当作水手的朋友，留下了不少它救起落水者的传说。',
  },
] as const satisfies readonly Totem[]

export const TOTEM_PLANTS = [
  {
    id: 'lotus',
    name: '莲',
    icon: '🪷',
    color: '#60a5fa',
    energyTags: ['净化', '觉察', '自洽', '重生', '清明'],
    traits: ['从泥中生长', '自我净化', '觉察提升', '回到本心'],
    shadow: ['压抑情绪', '对自己太苛刻', '不敢承认欲望'],
    meaning: '莲代表身处泥泞仍然清醒、与自己相合，提醒你不必等一切都干净了才开花。',
    background: '在东方，莲象征洁净、觉悟与重生：根在淤泥里，花开在水面上。',
  },
  {
    id: 'bamboo',
    name: '竹',
    icon: '🎋',
    color: '#34d399',
    energyTags: ['韧性', '成长', '节律', '简洁', '上升'],
    traits: ['弯而不折', '节节向上', '步调分明', '轻装简行'],
    shadow: ['过度忍耐', '不肯示弱', '总在赶进度'],
    meaning: '竹代表韧性和有节奏的成长，提醒你一节一节地来，风大时弯一弯也不算输。',
    background: '竹与梅、兰、菊并称四君子；它中空有节，古人借它说虚心与气节。',
  },
  {
    id: 'cedar',
    name: '雪松',
    icon: '🌲',
    color: '#10b981',
    energyTags: ['根基', '保护', '稳定', '清理', '秩序'],
    traits: ['扎得下根', '护得住人', '条理清楚', '经得起冬天'],
    shadow: ['控制欲', '难以放手', '不习惯变化'],
    meaning: '雪松代表根基、保护和秩序，提醒你先把脚下和身边收拾稳当，再去挡外面的风。',
    background: '古代近东的人用雪松造神庙和船；它带着清香，久放不朽，因此象征庇护与长久。',
  },
  {
    id: 'rose',
    name: '玫瑰',
    icon: '🌹',
    color: '#f43f5e',
    energyTags: ['爱', '边界', '温柔', '自尊', '关系'],
    traits: ['真诚去爱', '柔中带刺', '懂得珍惜', '看重自己'],
    shadow: ['怕冲突', '付出太多', '容易患得患失'],
    meaning: '玫瑰代表有边界的爱，提醒你花可以为人开，刺也不必收起来。',
    background: '希腊神话里，玫瑰属于爱神阿佛洛狄忒；后来的诗人写它的花，也写它的刺。',
  },
  {
    id: 'sage',
    name: '鼠尾草',
    icon: '🌿',
    color: '#a3e635',
    energyTags: ['清理', '觉察', '真相', '放下', '新开始'],
    traits: ['看得透彻', '放得下', '敢说真话', '随时能重来'],
    shadow: ['过度否定自己', '断得太快', '对旧事苛刻'],
    meaning: '鼠尾草代表清理和新的开始，提醒你看清什么已经用旧了，谢过它，再把地方空出来。',
    background: '从地中海沿岸到北美，都有人用这一类香草清洁居所；它的拉丁名与“治愈”同源。',
  },
] as const satisfies readonly Totem[]

type TotemCrystal = {
  id: string
  name: string
  color: string
  energyTags: readonly string[]
  energy: string
  usage: readonly string[]
  wear: readonly string[]
}

/**
 * Test results contain these ids, which differ from those of the same stones in `CRYSTALS`. The order decides ties
 * between crystals that match equally well.
 */
export const TOTEM_CRYSTALS: readonly TotemCrystal[] = [
  {
    id: 'lapis',
    name: '青金石',
    color: '#1d4ed8',
    energyTags: ['清晰', '表达', '视野', '洞察'],
    energy: '陪你把思路理顺，让看见的和说出口的对得上。',
    usage: ['动笔之前放在手边 5 分钟', '静坐时握在掌心 3 分钟'],
    wear: ['适合做成靠近喉咙的项链', '开会或谈事的日子佩戴'],
  },
  {
    id: 'amethyst',
    name: '紫水晶',
    color: '#7c3aed',
    energyTags: ['安定', '净化', '直觉', '睡眠'],
    energy: '让纷乱的念头慢下来，适合给一天收尾。',
    usage: ['睡前放在床头 1 米以内', '合上书本后看着它呼吸 2 分钟'],
    wear: ['适合做成宽松的手串', '想独处的时候佩戴'],
  },
  {
    id: 'tigerEye',
    name: '虎眼石',
    color: '#b45309',
    energyTags: ['决断', '行动', '勇气', '专注'],
    energy: '把犹豫收拢成一个决定，给第一步添一点胆气。',
    usage: ['做决定前握住 1 分钟', '工作时放在桌面右前方 30cm 处'],
    wear: ['适合做成戒指', '面试或谈判时佩戴'],
  },
  {
    id: 'blackTourmaline',
    name: '黑碧玺',
    color: '#0f172a',
    energyTags: ['边界', '保护', '落地', '排浊'],
    energy: '提醒你守住边界，把别人的情绪留在门外。',
    usage: ['放在玄关，离门 1 米以内', '出门前握住 30 秒'],
    wear: ['适合做成挂在包上的小坠', '去人多嘈杂的地方时佩戴'],
  },
  {
    id: 'roseQuartz',
    name: '粉晶',
    color: '#fb7185',
    energyTags: ['爱', '关系', '自尊', '温柔'],
    energy: '让你对身边的人柔软一些，也对自己柔软一些。',
    usage: ['躺下后放在胸口，慢慢呼吸 3 分钟', '放在两个人常坐的沙发旁，50cm 以内'],
    wear: ['适合做成贴近心口的吊坠', '约会或想和好的日子佩戴'],
  },
  {
    id: 'clearQuartz',
    name: '白水晶',
    color: '#e5e7eb',
    energyTags: ['放大', '净化', '清明', '聚焦'],
    energy: '放大你的意图，帮你把心思聚到一处。',
    usage: ['写下意图并放在水晶下方 1 小时', '早晨握住 30 秒设定今日主题'],
    wear: ['适合日常通用', '搭配其他水晶可增强协同'],
  },
  {
    id: 'citrine',
    name: '黄水晶',
    color: '#facc15',
    energyTags: ['自信', '喜悦', '丰盛', '行动'],
    energy: '像一小块暖光，提醒你看见自己已经做成的事。',
    usage: ['起床后握住 1 分钟，想一件做成过的事', '放在书桌一角，离窗 1 米以上，免得晒褪色'],
    wear: ['适合做成小巧的耳饰', '上台汇报的日子佩戴'],
  },
]

type TotemSymbol = {
  id: string
  name: string
  design: string
  principle: string
  scenes: readonly string[]
  practice: readonly string[]
}

export const TOTEM_SYMBOLS: readonly TotemSymbol[] = [
  {
    id: 'hexagram',
    name: '六芒星',
    design: '向上的三角指着远处的目标，向下的三角落在脚边的行动，两者在中间相合。',
    principle: '目光在两个三角之间来回，心思就从“该选哪个”转到“下一步做什么”。',
    scenes: ['要做重要决定之前', '目标太多、不知先做哪件时', '想法很满、手上没动时'],
    practice: ['注视图形中心 30 秒', '在心里说出你要去的方向', '写下 1 个能落地的步骤', '马上给它 10 分钟'],
  },
  {
    id: 'spiral',
    name: '螺旋',
    design: '一条线从中心向外舒展，像情绪找到了出口，慢慢散开。',
    principle: '视线跟着线条往外走，注意力便不再绕着同一件事打转。',
    scenes: ['话堵在心里、说不出来时', '灵感停住、想让它重新流动时'],
    practice: ['用手指沿螺旋描 1 分钟', '每绕一圈，呼一口长气', '说出此刻的 1 种感受', '写下 1 个小步骤，给它 5 分钟'],
  },
  {
    id: 'triskelion',
    name: '三旋臂',
    design: '三条旋臂从同一个中心伸出，分别是意愿、感受和行动。',
    principle: '依次看过三条旋臂，能察觉哪一条跑得太快，哪一条落在了后面。',
    scenes: ['想养成一个新习惯时', '作息乱了、要找回节奏时'],
    practice: ['依次注视三条旋臂，各 10 秒', '做 6 次缓慢的呼吸', '写下今天要重复的 1 个动作', '现在就做 15 分钟'],
  },
  {
    id: 'seedOfLife',
    name: '生命之种',
    design: '相同的圆围着稳定的中心彼此相叠，一圈一圈长出秩序。',
    principle: '看着圆与圆相交又各自完整，会更容易分清什么可以靠近，什么该留在外面。',
    scenes: ['想建立安全边界与秩序时', '适合做空间整理/清理仪式前后'],
    practice: [
      '观察圆的交点 1 分钟',
      '回忆你最稳的 1 个场景',
      '写下 1 条边界与 1 条允许',
      '把空间整理出一个 30cm 的清爽区域',
    ],
  },
  {
    id: 'ankh',
    name: '生命之匙',
    design: '上方的圆环是觉察，下方的竖线是现实，一道横杠让生命力在两者之间流通。',
    principle: '视线从圆环落到竖线，再回到圆环，像是先看见自己，再走向别人。',
    scenes: ['觉得自己不够好时', '想在一段关系里找回平衡时'],
    practice: [
      '注视圆环 30 秒',
      '把手放在胸口，呼吸 6 次',
      '默念：我值得被好好对待',
      '写下 1 件为自己做的事，给它 10 分钟',
    ],
  },
]

const findById = <Item extends { id: string }>(items: readonly Item[], id: string | undefined) =>
  items.find((item) => item.id === id)

/** Finds the totems of a result; `undefined` for ids that are unknown, as an imported record may contain them. */
export const findTotems = (result: TotemGuardianResult | undefined) => ({
  animal: findById<Totem>(TOTEM_ANIMALS, result?.animalId),
  plant: findById<Totem>(TOTEM_PLANTS, result?.plantId),
  symbol: findById(TOTEM_SYMBOLS, result?.symbolId),
  crystals: (result?.recommendedCrystals ?? []).flatMap((id) => findById(TOTEM_CRYSTALS, id) ?? []),
})

/** Rounds a score to a whole number from 0 to 100, for screens and prompts. */
export const clampTotemScore = (score: number) => clamp(Math.round(score), 0, 100)

/** The crystal's energy tags that the animal or the plant also has. */
export const findSharedTags = (crystal: TotemCrystal, animal: Totem, plant: Totem) =>
  crystal.energyTags.filter((tag) => animal.energyTags.includes(tag) || plant.energyTags.includes(tag))
