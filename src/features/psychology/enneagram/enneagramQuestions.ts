import { ENNEAGRAM_NUMBERS, type EnneagramNumber } from '@/services/profile/testResults'

export type EnneagramScores = Record<EnneagramNumber, number>
export type EnneagramQuestion = { id: number; options: readonly { text: string; value: EnneagramNumber }[] }

type Leaning = readonly [type: EnneagramNumber, text: string]

/** Two reactions to the same situation, typical of two different types. */
const PAIRS: readonly (readonly [situation: string, first: Leaning, second: Leaning])[] = [
  ['选衣服时', ['4', '我要穿出自己的味道'], ['6', '我先看天气和场合']],
  ['家里有点乱', ['9', '我也住得自在'], ['1', '我会顺手理整齐']],
  ['做一件事', ['3', '我想早点看到成绩'], ['1', '我想把每一步做对']],
  ['周末空着', ['5', '我会一个人钻研点东西'], ['7', '我会约人出去尝个鲜']],
  ['同事出了错', ['2', '我先安慰他几句'], ['1', '我先告诉他怎样改']],
  ['朋友聚会时', ['2', '我留意谁的杯子空了'], ['4', '我留意自己此刻的心情']],
  ['事情不公平', ['5', '我先弄清来龙去脉'], ['8', '我当场站出来说话']],
  ['出门旅行', ['7', '我盼着路上的惊喜'], ['6', '我先备齐药和雨伞']],
  ['有人插队时', ['9', '我让他一步也无妨'], ['1', '我会请他排到后面']],
  ['接到难办的事', ['8', '我一口应下来'], ['6', '我先想哪里会出岔子']],
  ['下雨天', ['4', '我会生出许多感触'], ['9', '我最爱窝着发呆']],
  ['买了新手机', ['5', '我先弄懂它的门道'], ['7', '我先试最好玩的功能']],
  ['运动的时候', ['3', '我盯着今天的目标'], ['7', '我喜欢换着花样来']],
  ['给同事写评语', ['2', '我多写暖心的话'], ['1', '我写得公正准确']],
  ['大家意见不一时', ['8', '我来拍板'], ['5', '我先听完再分析']],
  ['看完一部电影', ['4', '我久久沉在情绪里'], ['5', '我会去查背后的资料']],
  ['收到夸奖', ['2', '我最爱听“你真贴心”'], ['3', '我最爱听“你真能干”']],
  ['约好的人没到', ['6', '我会担心他路上有事'], ['9', '我就随处坐坐慢慢等']],
  ['手里有笔闲钱', ['8', '我愿意拿去闯一闯'], ['6', '我先留足应急的一份']],
  ['列好了计划', ['7', '遇到更好玩的我就改'], ['1', '我会一项项照着做']],
  ['饭桌上冷了场', ['2', '我忙着给大家夹菜'], ['9', '我安静吃饭也自在']],
  ['带一群人做事', ['8', '我冲在最前面'], ['1', '我先把规矩讲清楚']],
  ['学新东西', ['7', '我先动手玩起来'], ['5', '我先读懂其中的道理']],
  ['签合同时', ['6', '我最留意有没有风险'], ['1', '我最留意条款公不公道']],
  ['发朋友圈', ['4', '我写此刻的心情'], ['3', '我写最近的成果']],
  ['一天结束时', ['9', '过得舒心我就满足'], ['3', '办成几件事我才满足']],
  ['别人质疑我时', ['8', '我会正面回应'], ['5', '我会回去查证']],
  ['到了新单位', ['2', '我先记住大家的喜好'], ['3', '我先想怎样做出成绩']],
  ['布置房间', ['4', '我想让它像我自己'], ['3', '我想让客人眼前一亮']],
  ['听说公司要变动', ['6', '我先想好退路'], ['7', '我盼着新机会']],
  ['和朋友玩牌', ['9', '大家尽兴我就高兴'], ['3', '我想把这局赢下来']],
  ['聊天时', ['5', '我爱把一件事聊透'], ['7', '我爱聊到哪儿算哪儿']],
  ['拿不准的时候', ['6', '我去问信得过的人'], ['8', '我凭自己的判断定']],
  ['朋友受了委屈', ['2', '我陪着他说说话'], ['8', '我去替他讨个说法']],
  ['独处的时候', ['4', '我听听心里的声音'], ['5', '我翻翻想弄懂的书']],
  ['拍合照时', ['9', '我站在哪里都行'], ['4', '我想摆个自己的姿势']],
]

export const ENNEAGRAM_QUESTIONS: readonly EnneagramQuestion[] = PAIRS.map(([situation, ...leanings], index) => ({
  id: index + 1,
  options: leanings.map(([value, text]) => ({ value, text: `${situation}，${text}` })),
}))

/** How often each type was chosen. */
export function getEnneagramScores(answers: Readonly<Record<number, EnneagramNumber>>): EnneagramScores {
  const chosen = Object.values(answers)
  const counts = ENNEAGRAM_NUMBERS.map((type) => [type, chosen.filter((each) => each === type).length])
  return Object.fromEntries(counts) as EnneagramScores
}
