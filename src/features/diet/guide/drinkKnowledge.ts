import { dayNumber, toCalendarDay } from '@/utils/days'
import { pickByHash } from '@/utils/random'

export const DRINK_HEALTH_TIPS: readonly string[] = [
  '控制添加糖：先从半糖减到三分糖，再试着不加，一天的添加糖最好不超过25g。',
  '注意奶制品选择：选鲜奶或无糖植物奶，少选奶精和植脂末，乳糖不耐受的人选无乳糖牛奶。',
  '控制咖啡因：健康成人每天不超过400mg，孕期减半，孩子和青少年尽量不喝。',
  '避免空腹：空腹喝浓茶或咖啡容易胃不舒服、心慌，先吃点东西再喝。',
  '保持水分平衡：每喝一杯茶或咖啡，再补半杯白水。',
  '观察身体反应：喝完心慌、手抖、反酸或睡不着，就减量，或者换成无咖啡因的。',
]

export type DrinkKnowledgeCard = { id: string; title: string; content: string; tip: string }

export const DRINK_KNOWLEDGE_CARDS: readonly DrinkKnowledgeCard[] = [
  {
    id: 'card-caffeine-window',
    title: '咖啡因时间窗',
    content: '咖啡因在身体里大约五个小时才减去一半。含咖啡因的饮品放在下午两点前喝，夜里更容易入睡。',
    tip: '晚上想喝饮品可改无咖啡因草本茶。',
  },
  {
    id: 'card-sugar-control',
    title: '先控糖再谈风味',
    content: '先把甜度降到三分糖或更低，再去调茶底和奶的比例。太甜的时候，好茶和普通茶喝不出差别。',
    tip: '每周减一档甜度，舌头会慢慢习惯。',
  },
  {
    id: 'card-ice-dilution',
    title: '冰块会稀释风味',
    content: '冰块化开后，茶味和奶味都会变淡。做冰饮时把茶底泡浓一些，或者用茶汤冻成冰块。',
    tip: '茶冰块前一晚冻好，第二天直接用。',
  },
  {
    id: 'card-milk-order',
    title: '先奶后茶更顺口',
    content: '先倒牛奶，再慢慢倒茶，两样混得更匀，口感也更柔和。',
    tip: '倒茶时沿着杯壁，泡沫会少一些。',
  },
  {
    id: 'card-temp',
    title: '温度决定口感',
    content: '热饮在60-65°C时，奶的甜味最明显。刚冲好的太烫，容易烫伤嘴，也尝不出味道。',
    tip: '没有温度计时，杯壁烫手就再等几分钟。',
  },
]

/** A different card each day. */
export const getDailyDrinkKnowledge = (date = new Date()): DrinkKnowledgeCard =>
  pickByHash(DRINK_KNOWLEDGE_CARDS, dayNumber(toCalendarDay(date)))
