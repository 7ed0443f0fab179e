/*
 * Holds the statements of the temperament test and adds up the answers to them. Each statement
 * belongs to one temperament, and its id, given at import, links it to its answer.
 */
import { TEMPERAMENTS, type Temperament } from '@/services/profile/testResults'
import { sum } from '@/utils/numbers'

export type TemperamentQuestion = { id: number; question: string; type: Temperament }
export type TemperamentScores = Record<Temperament, number>

/**
 * The values are symmetrical around 0, so five answers give a score from -10 to 10.
 */
export const TEMPERAMENT_ANSWERS = [
  { text: '非常符合', value: 2 },
  { text: '比较符合', value: 1 },
  { text: '拿不准', value: 0 },
  { text: '比较不符合', value: -1 },
  { text: '完全不符合', value: -2 },
] as const

const HABITS: Readonly<Record<Temperament, readonly string[]>> = {
  胆汁质: [
    '想起一件要办的事，我放下碗筷就去',
    '视频加载慢几秒，我就坐不住了',
    '朋友的新发型不好看，我会直接告诉他',
    '聊到激动处，我的声音会越来越大',
    '忙了一整天，晚上我照样有劲头',
  ],
  多血质: [
    '等车的工夫，我能和陌生人聊起来',
    '去外地住几天，我很快就像本地人一样',
    '楼下开了新店，我总想头几天就去看看',
    '中午还在生气，晚上我就有说有笑了',
    '走惯的路，我隔几天就想换一条',
  ],
  粘液质: [
    '旁边再热闹，我也能安心做自己的事',
    '别人催我，我还是按自己的步子来',
    '同样的早餐，我可以吃上很久',
    '听到惊人的消息，我脸上还是老样子',
    '开口之前，我会先把话想好',
  ],
  抑郁质: [
    '别人随口一句话，我会想上好几天',
    '屋里的气氛变了，我很快能察觉',
    '点一份外卖，我也要比较好一会儿',
    '电影散场以后，我很久走不出剧情',
    '心里的事，我只肯讲给一两个人听',
  ],
}

/**
 * Numbered after joining, so ids run from 1 to 20 in the order of `TEMPERAMENTS`.
 */
export const TEMPERAMENT_QUESTIONS: readonly TemperamentQuestion[] = TEMPERAMENTS.flatMap((type) =>
  HABITS[type].map((question) => ({ question, type })),
).map((entry, index) => ({ id: index + 1, ...entry }))

export function getTemperamentScores(answers: Readonly<Record<number, number>>): TemperamentScores {
  // A missing answer counts like 拿不准, as 0.
  const score = (type: Temperament) =>
    sum(TEMPERAMENT_QUESTIONS.filter((each) => each.type === type).map(({ id }) => answers[id] ?? 0))
  return { 胆汁质: score('胆汁质'), 多血质: score('多血质'), 粘液质: score('粘液质'), 抑郁质: score('抑郁质') }
}
