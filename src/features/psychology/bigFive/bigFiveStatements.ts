import type { BigFiveResult } from '@/services/profile/userProfile'
import { clamp, mean } from '@/utils/numbers'
import { BIG_FIVE_TRAIT_ORDER, type BigFiveTrait } from './bigFiveDimensions'

export type BigFiveStatement = {
  id: number
  statement: string
  trait: BigFiveTrait
  /** Agreeing lowers the score of the trait. */
  reverse?: true
}

export const LIKERT_SCALE = [
  { label: '非常不同意', value: 1 },
  { label: '不同意', value: 2 },
  { label: '一般', value: 3 },
  { label: '同意', value: 4 },
  { label: '非常同意', value: 5 },
] as const

const STATEMENTS: Readonly<Record<BigFiveTrait, readonly string[]>> = {
  O: [
    '听到陌生的曲风，我会停下来听完',
    '一件平常的东西，我能想出别的用处',
    '去餐馆吃饭，我多半点以前吃过的菜',
    '走在路上，我会琢磨些没有答案的事',
    '新办法再多，我还是爱用顺手的那个',
  ],
  C: [
    '出门前一晚，我会把要带的东西理好',
    '和人约了日子，我会马上记进日历',
    '看到喜欢的东西，我常常当场就买下',
    '手上的活做完，我会从头再看一遍',
    '要交的东西，我常常留到最后一晚',
  ],
  E: [
    '在电梯里遇到邻居，我会先开口聊',
    '聚会到了后半场，我的兴致反而更高',
    '和一桌人聊完天，我想一个人歇歇',
    '有了好主意，我喜欢马上说给大家听',
    '难得放几天假，我最想一个人安静地过',
  ],
  A: [
    '别人说起难处，我会放下手机认真听',
    '看到有人提着重物，我会上前搭把手',
    '朋友的想法有漏洞，我会当面指出来',
    '别人说话冲了些，我会想他大概累了',
    '和朋友打球下棋，我一心想着要赢',
  ],
  N: [
    '第二天有要紧的事，我会睡得很浅',
    '消息发出去没有回音，我会胡思乱想',
    '计划突然变了，我很快就能静下心来',
    '一句不太好听的话，会在我心里留很久',
    '对着满屋子的人讲话，我心里很有底',
  ],
}

/** The indexes of the reversed statements of each trait. */
const REVERSED_INDEXES = [2, 4]

export const BIG_FIVE_STATEMENTS: readonly BigFiveStatement[] = BIG_FIVE_TRAIT_ORDER.flatMap((trait) =>
  STATEMENTS[trait].map((statement, index) => ({
    statement,
    trait,
    ...(REVERSED_INDEXES.includes(index) && { reverse: true as const }),
  })),
).map((entry, index) => ({ id: index + 1, ...entry }))

/** Values of the answers. */
const MIN = 1
const MIDDLE = 3
const MAX = 5

/** Scores from 0 to 100. A missing answer counts as the middle one. */
export function getBigFiveScores(answers: Readonly<Record<number, number>>): BigFiveResult['scores'] {
  const score = (trait: BigFiveTrait) => {
    const values = BIG_FIVE_STATEMENTS.filter((each) => each.trait === trait).map(({ id, reverse }) => {
      const value = answers[id] ?? MIDDLE
      return reverse ? MIN + MAX - value : value
    })
    const share = (mean(values) - MIN) / (MAX - MIN)
    return clamp(Math.round(share * 100), 0, 100)
  }
  return { O: score('O'), C: score('C'), E: score('E'), A: score('A'), N: score('N') }
}
