/*
 * Holds the situations of the mental age test and turns a set of answers into an age with scores.
 * Reactions are written as compact tuples; at import, `toOption` gives their numbers names, and
 * the three categories are joined into one numbered list. `getMentalAge` walks that list, finds
 * each chosen reaction by its index and averages what it finds. Answers thus depend on the order
 * of situations and reactions: after a move, the same answers give another result.
 */
import type { MentalAgeResult } from '@/services/profile/userProfile'
import { MENTAL_AGE_DIMENSIONS } from '@/services/prompts/psychology'
import { mean } from '@/utils/numbers'

/**
 * Taken from the result type, so that the scores of a reaction and those of the result always have
 * the same names.
 */
type Scores = MentalAgeResult['scores']

export type MentalAgeQuestion = {
  id: number
  text: string
  category: 'mindset' | 'cognition' | 'behavior'
  /** Sorted by `ageValue`, youngest first. */
  options: readonly { text: string; ageValue: number; dimensionScores: Scores }[]
}

/**
 * The position alone tells the numbers apart: two swapped columns would still compile and only
 * distort the scores. `18, 90, 40, 50, 60, 40` means age 18, vitality 90, responsibility 40,
 * stability 50, cognition 60 and maturity 40.
 */
type Reaction = readonly [
  text: string,
  age: number,
  vitality: number,
  responsibility: number,
  stability: number,
  cognition: number,
  maturity: number,
]
/**
 * The type allows any number of reactions. Only the first situation has four, so an index of 3 is
 * valid there and nowhere else.
 */
type Situation = readonly [question: string, ...reactions: Reaction[]]

/**
 * Within a situation, the reactions must go from the youngest age to the oldest, as the options
 * keep this order.
 */
const SITUATIONS: Readonly<Record<MentalAgeQuestion['category'], readonly Situation[]>> = {
  mindset: [
    [
      '有人请你做一件从没做过的事，你会？',
      ['太好了，现在就开始', 18, 90, 40, 50, 60, 40],
      ['先试一试，边做边学', 25, 70, 60, 70, 70, 60],
      ['问清目标，再定步骤', 35, 50, 80, 80, 80, 80],
      ['先想值不值得，再答应', 45, 30, 90, 90, 70, 95],
    ],
    [
      '盼了很久的出游因下雨取消，你会？',
      ['闷上一会儿，再找乐子', 15, 85, 30, 20, 50, 30],
      ['换个室内的玩法', 28, 75, 70, 85, 75, 75],
      ['泡杯茶，听听雨声', 40, 50, 85, 95, 85, 90],
    ],
    [
      '满街都在放一首新歌，你会？',
      ['单曲循环，跟着学唱', 18, 95, 40, 60, 70, 40],
      ['听听看，喜欢就收藏', 30, 65, 70, 75, 80, 75],
      ['还是放自己的老歌', 50, 20, 90, 85, 60, 95],
    ],
    [
      '夜里忽然有些伤感，你会？',
      ['放首歌，陪自己难过一会儿', 20, 60, 50, 30, 55, 45],
      ['写几句话，理理心事', 32, 70, 80, 85, 90, 85],
      ['由它来去，安心睡下', 55, 40, 60, 95, 85, 95],
    ],
    [
      '想到十年以后，你先想起什么？',
      ['还没去过的远方', 18, 90, 40, 50, 50, 40],
      ['手上想做成的事', 35, 60, 85, 90, 90, 85],
      ['一家人平平安安', 45, 40, 95, 85, 70, 90],
    ],
    [
      '收到一份意外的礼物，你会？',
      ['当场拆开，高兴得叫出来', 16, 95, 30, 20, 60, 30],
      ['笑着道谢，请对方一起看', 28, 75, 70, 80, 80, 75],
      ['收好心意，想着怎么回礼', 48, 30, 90, 98, 85, 95],
    ],
  ],
  cognition: [
    [
      '网上有人和你看法相反，你会？',
      ['当场留言，说说我的想法', 19, 90, 40, 40, 40, 40],
      ['去查资料，看谁说得通', 34, 60, 90, 85, 95, 85],
      ['各有道理，看过就好', 52, 40, 80, 90, 90, 95],
    ],
    [
      '看到“今日特价”的牌子，你会？',
      ['碰上就是缘分，先买了', 18, 90, 30, 40, 30, 30],
      ['比一比价，要用才买', 30, 70, 80, 80, 90, 80],
      ['家里够用，笑笑走过', 55, 30, 70, 95, 85, 95],
    ],
    [
      '身边的人都在用一种新软件，你会？',
      ['当天就装上玩一玩', 24, 95, 70, 70, 95, 70],
      ['等大家用熟了再学', 35, 50, 85, 80, 70, 80],
      ['用惯的顺手，不着急换', 58, 20, 90, 90, 50, 95],
    ],
    [
      '哪一种日子最让你羡慕？',
      ['想做什么，马上就能做', 17, 95, 30, 60, 30, 30],
      ['做擅长的事，有人认可', 33, 60, 85, 85, 95, 85],
      ['粗茶淡饭，心里安静', 60, 20, 70, 98, 90, 98],
    ],
    [
      '和好朋友争了几句，过后你会想？',
      ['他怎么没听懂我的心呢', 20, 90, 60, 50, 50, 50],
      ['我们各自在意的是什么', 35, 60, 90, 90, 95, 90],
      ['能争上几句，也是缘分', 55, 30, 70, 98, 85, 98],
    ],
    [
      '一件事没做成，你会怎么看？',
      ['这次没赶巧，下次再来', 22, 85, 40, 40, 40, 40],
      ['找一找哪一步可以改', 36, 55, 95, 90, 95, 90],
      ['走过弯路，更认得路', 50, 30, 85, 95, 80, 98],
    ],
  ],
  behavior: [
    [
      '周六早上醒来，你多半会？',
      ['看谁有空，约着出门', 21, 95, 50, 60, 60, 50],
      ['做完家务，再好好玩', 35, 60, 95, 85, 80, 90],
      ['照常早起，散步买菜', 48, 40, 70, 95, 75, 95],
    ],
    [
      '发工资那天，你通常会？',
      ['先买一样想了很久的', 18, 85, 20, 40, 50, 30],
      ['算一算，存一份花一份', 32, 70, 95, 90, 85, 90],
      ['先添家里要用的', 45, 50, 90, 95, 90, 98],
    ],
    [
      '朋友临时约你今晚看演出，你会？',
      ['换身衣服，马上出发', 22, 95, 40, 50, 60, 40],
      ['看看明天的安排再定', 38, 60, 95, 90, 95, 90],
      ['谢谢他，今晚想早睡', 55, 30, 85, 98, 85, 98],
    ],
    [
      '平常的晚上，你什么时候睡？',
      ['玩到尽兴，困了再睡', 20, 85, 30, 50, 50, 40],
      ['到点就睡，明天有事', 40, 50, 98, 95, 80, 95],
      ['天黑不久，早早躺下', 45, 40, 85, 90, 70, 90],
    ],
    [
      '半夜工作群里来了消息，你会？',
      ['马上点开，看个究竟', 25, 80, 60, 30, 60, 50],
      ['看看急不急，再决定', 38, 60, 95, 85, 90, 90],
      ['手机关着，明早再看', 55, 30, 50, 95, 80, 98],
    ],
    [
      '路过一家没见过的小吃摊，你会？',
      ['闻着真香，马上来一份', 18, 98, 30, 50, 40, 30],
      ['问问用料，再挑一份', 35, 65, 95, 85, 85, 90],
      ['带一份回去和家人分', 50, 40, 98, 95, 90, 98],
    ],
  ],
}

/**
 * Sets the order of the categories, and so the ids: 1 to 6 are mindset, 7 to 12 cognition, 13 to
 * 18 behavior.
 */
const CATEGORIES = ['mindset', 'cognition', 'behavior'] as const

const toOption = ([text, ageValue, vitality, responsibility, stability, cognition, maturity]: Reaction) => ({
  text,
  ageValue,
  dimensionScores: { vitality, responsibility, stability, cognition, maturity },
})

/**
 * Ids are given after the categories are joined. Inside `flatMap`, the index would start again for
 * each category, and three questions would share each id.
 */
export const MENTAL_AGE_QUESTIONS: readonly MentalAgeQuestion[] = CATEGORIES.flatMap((category) =>
  SITUATIONS[category].map(([text, ...reactions]) => ({ text, category, options: reactions.map(toOption) })),
).map((entry, index) => ({ id: index + 1, ...entry }))

/**
 * The average age and scores of the chosen reactions. `answers`: the index of the reaction, by question id; none may be
 * missing.
 */
export function getMentalAge(answers: Readonly<Record<number, number>>): Omit<MentalAgeResult, 'lastUpdated'> {
  // The `!` only quiets the compiler: with a missing answer or an index out of range, the option
  // is `undefined`, and reading its age throws.
  const chosen = MENTAL_AGE_QUESTIONS.map(({ id, options }) => options[answers[id]!]!)
  // Rounds once, after averaging. The first reactions have ages with a sum of 349, and 349 / 18 =
  // 19.4 gives 19.
  const average = (read: (option: (typeof chosen)[number]) => number) => Math.round(mean(chosen.map(read)))
  // Each dimension is averaged on its own, over the same chosen reactions as the age.
  const scores = MENTAL_AGE_DIMENSIONS.map(([name]) => [name, average((option) => option.dimensionScores[name])])
  return { age: average((option) => option.ageValue), scores: Object.fromEntries(scores) as Scores }
}
