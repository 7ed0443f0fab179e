import { getTrigrams, HEXAGRAMS, type Hexagram } from '@/services/catalogue/hexagrams'
import type { CardRarity, CollectibleCard } from './collectibleCard'

/**
 * In the order of the Book of Changes, with the opening clauses of its judgements. The English names follow the ids,
 * which must not change: so 噬嗑 is "Shi Ke" instead of "Shi He", and 离 "Xi Li" instead of "Li".
 */
const HEXAGRAM_ROWS: readonly (readonly [id: string, englishName: string, rarity: CardRarity, judgement: string])[] = [
  ['qian', 'Qian', 'SSR', '元亨利贞'],
  ['kun', 'Kun', 'SSR', '元亨，利牝马之贞'],
  ['tun', 'Tun', 'R', '元亨利贞。勿用有攸往，利建侯'],
  ['meng', 'Meng', 'R', '亨。匪我求童蒙，童蒙求我'],
  ['xu', 'Xu', 'R', '有孚，光亨，贞吉'],
  ['song', 'Song', 'R', '有孚，窒惕，中吉，终凶'],
  ['shi', 'Shi', 'SR', '贞，丈人吉，无咎'],
  ['bi', 'Bi', 'R', '吉。原筮，元永贞，无咎'],
  ['xiaochu', 'Xiao Chu', 'R', '亨。密云不雨，自我西郊'],
  ['lv', 'Lv', 'SR', '履虎尾，不咥人，亨'],
  ['tai', 'Tai', 'SSR', '小往大来，吉亨'],
  ['pi', 'Pi', 'SR', '否之匪人，不利君子贞，大往小来'],
  ['tongren', 'Tong Ren', 'SR', '同人于野，亨。利涉大川，利君子贞'],
  ['dayou', 'Da You', 'SSR', '元亨'],
  ['qian_shan', 'Qian', 'SR', '亨，君子有终'],
  ['yu', 'Yu', 'R', '利建侯行师'],
  ['sui', 'Sui', 'R', '元亨利贞，无咎'],
  ['gu', 'Gu', 'SR', '元亨，利涉大川'],
  ['lin', 'Lin', 'R', '元亨利贞。至于八月有凶'],
  ['guan', 'Guan', 'R', '盥而不荐'],
  ['shike', 'Shi Ke', 'SR', '亨，利用狱'],
  ['bi_shan', 'Bi', 'R', '亨，小利有攸往'],
  ['bo', 'Bo', 'SR', '不利有攸往'],
  ['fu', 'Fu', 'SR', '亨。出入无疾，朋来无咎'],
  ['wuwang', 'Wu Wang', 'SR', '元亨利贞。其匪正有眚，不利有攸往'],
  ['daxu', 'Da Xu', 'SR', '利贞。不家食吉，利涉大川'],
  ['yi_shan', 'Yi', 'SSR', '贞吉。观颐，自求口实'],
  ['daguo', 'Da Guo', 'SSR', '栋桡，利有攸往，亨'],
  ['xikan', 'Xi Kan', 'SR', '有孚，维心亨，行有尚'],
  ['xili', 'Xi Li', 'SSR', '利贞，亨。畜牝牛，吉'],
  ['xian', 'Xian', 'SR', '亨，利贞，取女吉'],
  ['heng', 'Heng', 'R', '亨，无咎，利贞，利有攸往'],
  ['dun', 'Dun', 'SR', '亨，小利贞'],
  ['dazhuang', 'Da Zhuang', 'SR', '利贞'],
  ['jin', 'Jin', 'SR', '康侯用锡马蕃庶，昼日三接'],
  ['mingyi', 'Ming Yi', 'SR', '利艰贞'],
  ['jiaren', 'Jia Ren', 'R', '利女贞'],
  ['kui', 'Kui', 'R', '小事吉'],
  ['jian_shui', 'Jian', 'SR', '利西南，不利东北。利见大人，贞吉'],
  ['xie', 'Xie', 'SR', '利西南。无所往，其来复吉'],
  ['sun', 'Sun', 'R', '有孚，元吉，无咎，可贞'],
  ['yi_feng', 'Yi', 'SR', '利有攸往，利涉大川'],
  ['guai', 'Guai', 'SSR', '扬于王庭，孚号有厉'],
  ['gou', 'Gou', 'SR', '女壮，勿用取女'],
  ['cui', 'Cui', 'R', '亨。王假有庙，利见大人'],
  ['sheng', 'Sheng', 'R', '元亨，用见大人，勿恤'],
  ['kun_ze', 'Kun', 'SR', '亨，贞，大人吉，无咎'],
  ['jing', 'Jing', 'SR', '改邑不改井，无丧无得，往来井井'],
  ['ge', 'Ge', 'SSR', '己日乃孚，元亨利贞，悔亡'],
  ['ding', 'Ding', 'SSR', '元吉，亨'],
  ['zhen', 'Zhen', 'SSR', '亨。震来虩虩，笑言哑哑'],
  ['gen', 'Gen', 'SSR', '艮其背，不获其身'],
  ['jian_feng', 'Jian', 'R', '女归吉，利贞'],
  ['guimei', 'Gui Mei', 'SR', '征凶，无攸利'],
  ['feng', 'Feng', 'SR', '亨，王假之，勿忧，宜日中'],
  ['lv_huo', 'Lv', 'R', '小亨，旅贞吉'],
  ['xun', 'Xun', 'SR', '小亨，利有攸往，利见大人'],
  ['dui', 'Dui', 'SR', '亨，利贞'],
  ['huan', 'Huan', 'SR', '亨。王假有庙，利涉大川'],
  ['jie', 'Jie', 'SR', '亨。苦节不可贞'],
  ['zhongfu', 'Zhong Fu', 'SR', '豚鱼吉，利涉大川，利贞'],
  ['xiaoguo', 'Xiao Guo', 'SR', '亨，利贞。可小事，不可大事'],
  ['jiji', 'Ji Ji', 'SSR', '亨小，利贞。初吉终乱'],
  ['weiji', 'Wei Ji', 'SSR', '亨。小狐汔济，濡其尾，无攸利'],
]

/** Names that don't follow the pattern of `nameHexagram`. */
const SPECIAL_NAMES: Readonly<Record<string, string>> = { xikan: '习坎', xili: '离' }

/** Descriptions that don't follow the pattern of name and judgement. */
const SPECIAL_DESCRIPTIONS: Readonly<Record<string, string>> = {
  qian: '天行健，君子以自强不息',
  kun: '地势坤，君子以厚德载物',
  tun: '屯：元亨利贞',
  meng: '蒙：亨',
}

export const HEXAGRAM_CARDS: readonly CollectibleCard[] = HEXAGRAM_ROWS.map(
  ([id, englishName, rarity, judgement], index) => {
    const hexagram = HEXAGRAMS[index]!
    const [upper, lower] = getTrigrams(hexagram)
    return {
      id,
      name: SPECIAL_NAMES[id] ?? nameHexagram(hexagram),
      englishName,
      type: 'hexagram',
      rarity,
      description: SPECIAL_DESCRIPTIONS[id] ?? `${SPECIAL_NAMES[id] ?? hexagram.name}：${judgement}`,
      // Heaven and earth show their trigram only once, unlike the other doubled ones, such as ☳☳.
      icon: id === 'qian' || id === 'kun' ? upper.symbol : upper.symbol + lower.symbol,
      upperTrigram: upper.name,
      lowerTrigram: lower.name,
      卦辞: judgement,
    }
  },
)

function nameHexagram(hexagram: Hexagram) {
  const [upper, lower] = getTrigrams(hexagram)
  return upper === lower ? `${hexagram.name}为${upper.nature}` : hexagram.nature + hexagram.name
}
