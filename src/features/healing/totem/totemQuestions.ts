import type { TOTEM_ANIMALS, TOTEM_PLANTS } from '@/services/catalogue/totems'

export const TOTEM_DIMENSIONS = { traits: '性格特质', emotions: '情绪卡点', expectations: '核心期待' } as const

export type TotemDimension = keyof typeof TOTEM_DIMENSIONS
export type AnimalId = (typeof TOTEM_ANIMALS)[number]['id']
export type PlantId = (typeof TOTEM_PLANTS)[number]['id']

type TotemOption = {
  id: string
  text: string
  animal: Partial<Record<AnimalId, number>>
  plant: Partial<Record<PlantId, number>>
  /** Added to the score of the question's dimension. */
  points: number
}
export type TotemQuestion = {
  id: number
  dimension: TotemDimension
  title: string
  subtitle: string
  options: readonly TotemOption[]
}

type Answer = [text: string, animal: TotemOption['animal'], plant: TotemOption['plant'], points: number]

const question = (
  id: number,
  dimension: TotemDimension,
  aspect: string,
  title: string,
  answers: readonly [Answer, Answer, Answer, Answer],
): TotemQuestion => ({
  id,
  dimension,
  title,
  subtitle: `${TOTEM_DIMENSIONS[dimension]} · ${aspect}`,
  options: answers.map(([text, animal, plant, points], index) => ({ id: 'abcd'[index]!, text, animal, plant, points })),
})

export const TOTEM_QUESTIONS: readonly TotemQuestion[] = [
  question(1, 'traits', '适应方式', '到了一个新环境，我最先做的是？', [
    ['先看全场，弄清谁是关键的人', { eagle: 3, fox: 1 }, { cedar: 1, lotus: 1 }, 3],
    ['先摸清哪里安全、有哪些规矩', { wolf: 2, bear: 1 }, { cedar: 3 }, 2],
    ['先打招呼、开个玩笑，和大家熟起来', { dolphin: 3 }, { rose: 2 }, 2],
    ['先多试几条路，留下最省力的那条', { fox: 3 }, { bamboo: 2 }, 2],
  ]),
  question(2, 'emotions', '压力反应', '压力上来的时候，我容易卡在哪里？', [
    ['脑子停不下来，越想越慌', { eagle: 1 }, { lotus: 2, sage: 2 }, 3],
    ['处处提防，谁的话都不太信', { wolf: 3 }, { cedar: 2 }, 2],
    ['把情绪压下去，硬撑着往前', { bear: 3 }, { bamboo: 2 }, 2],
    ['让自己忙起来或找人热闹，散了场反而更空', { dolphin: 2, fox: 1 }, { rose: 1, bamboo: 1 }, 2],
  ]),
  question(3, 'expectations', '被看见', '我最希望别人看见我的哪种能力？', [
    ['看得远，想得清楚', { eagle: 3 }, { lotus: 1 }, 3],
    ['靠得住，护得住身边的人', { bear: 3, wolf: 1 }, { cedar: 1 }, 2],
    ['会沟通，让人相处起来舒服', { dolphin: 3 }, { rose: 2 }, 2],
    ['够灵活，总能想出办法', { fox: 3 }, { bamboo: 2, sage: 1 }, 2],
  ]),
  question(4, 'traits', '处理冲突', '和人起了冲突，我通常会怎么做？', [
    ['先把规矩和底线说清楚', { wolf: 3 }, { cedar: 2 }, 2],
    ['先安抚情绪，别伤了感情', { dolphin: 2 }, { rose: 3 }, 2],
    ['先退开一步，等自己静下来', { bear: 2 }, { lotus: 2 }, 2],
    ['先找更巧的办法，让大家都少受损', { fox: 3 }, { sage: 1 }, 2],
  ]),
  question(5, 'emotions', '反复的主题', '哪种心情总是隔一阵就回来？', [
    ['怕选错，怕走着走着没了方向', { eagle: 2 }, { lotus: 2 }, 3],
    ['怕被背叛，怕被人利用', { wolf: 3 }, { cedar: 1 }, 2],
    ['什么都往自己身上揽，松不下来', { bear: 2 }, { bamboo: 2 }, 2],
    ['在亲近的人面前很敏感，怕对方不爱我', { dolphin: 2 }, { rose: 3 }, 2],
  ]),
  question(6, 'expectations', '近期的改变', '接下来三个月，我最想有什么变化？', [
    ['方向更清楚，做事更果断', { eagle: 2 }, { bamboo: 1 }, 3],
    ['节奏更稳，把自己照顾得更好', { bear: 2 }, { cedar: 2 }, 2],
    ['相处更轻松，心里话说得出口', { dolphin: 2 }, { rose: 2 }, 2],
    ['整个人轻一些，敢再开一次头', { fox: 1 }, { sage: 3 }, 2],
  ]),
  question(7, 'traits', '决策方式', '要做决定时，我主要靠什么？', [
    ['靠信息和逻辑，先看整体', { eagle: 3 }, { lotus: 1 }, 3],
    ['靠直觉和分寸，先护住自己', { wolf: 2 }, { cedar: 2 }, 2],
    ['靠身体的感觉，先安定下来', { bear: 2 }, { bamboo: 1 }, 2],
    ['靠小步试探，边走边改', { fox: 2 }, { bamboo: 2, sage: 1 }, 2],
  ]),
  question(8, 'emotions', '需要的支持', '情绪低落时，我最需要怎样的支持？', [
    ['有人带我把眼光放远，看到一点希望', { eagle: 2 }, { lotus: 2 }, 2],
    ['有人安安稳稳地陪着，不来干涉', { bear: 2, wolf: 1 }, { cedar: 1 }, 2],
    ['有人听我说完，温和地回应我', { dolphin: 2 }, { rose: 2 }, 3],
    ['让四周的杂音都停下，我好从头来', { fox: 1 }, { sage: 3 }, 2],
  ]),
  question(9, 'expectations', '被忽略的需要', '我常常忽略自己的哪种需要？', [
    ['歇一歇，把力气养回来', { bear: 2 }, { cedar: 1 }, 2],
    ['开口拒绝，把界限说明白', { wolf: 2 }, { rose: 2 }, 2],
    ['说出感受，让人看见我的脆弱', { dolphin: 2 }, { rose: 1 }, 2],
    ['放下旧的，干干净净地重来', { fox: 1 }, { sage: 2, lotus: 1 }, 2],
  ]),
  question(10, 'traits', '理想状态', '日子慢慢变好以后，我最想留住哪种状态？', [
    ['清醒、平稳，一直往上走', { eagle: 2 }, { bamboo: 2 }, 2],
    ['和人亲近又有分寸，彼此滋养', { dolphin: 1 }, { rose: 3 }, 2],
    ['安稳有序，力气不白白漏掉', { bear: 1, wolf: 1 }, { cedar: 3 }, 2],
    ['轻盈多变，随时都能再出发', { fox: 2 }, { sage: 2, lotus: 1 }, 2],
  ]),
]
