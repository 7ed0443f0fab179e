/** Four pairs of opposites. A type has one letter of each pair, such as ENTJ. */
export type MbtiLetter = 'E' | 'I' | 'S' | 'N' | 'T' | 'F' | 'J' | 'P'
export type MbtiQuestion = {
  id: number
  question: string
  options: readonly { text: string; value: MbtiLetter }[]
}

type Answer = readonly [value: MbtiLetter, text: string]

const QUESTIONS: readonly (readonly [question: string, first: Answer, second: Answer])[] = [
  ['周末空下来，你更想？', ['E', '约几个朋友见面'], ['I', '在家做自己的事']],
  ['朋友来诉苦，你先做什么？', ['T', '帮他理清问题在哪'], ['F', '陪他把委屈说完']],
  ['学做一道新菜，你习惯？', ['S', '照着步骤一步步来'], ['N', '看懂道理自己发挥']],
  ['出门旅行，你更享受？', ['P', '到了当地随心走'], ['J', '行前把路线排妥当']],
  ['聚会散场后，你通常？', ['E', '还想找人接着聊'], ['I', '想一个人静一静']],
  ['看同事的方案，你先看？', ['T', '道理是否站得住'], ['F', '大家是否都好做']],
  ['别人讲一件事，你想听？', ['S', '当时的经过和细节'], ['N', '这件事说明了什么']],
  ['手头的任务，你习惯？', ['J', '早早做完再放松'], ['P', '临近期限更来劲']],
  ['看一张老照片，你先注意？', ['S', '衣着、街道和招牌'], ['N', '那个年代的气息']],
  ['有了好消息，你会？', ['E', '马上告诉身边的人'], ['I', '自己先高兴一会儿']],
  ['给家里添家具，你先看？', ['T', '尺寸用料合不合适'], ['F', '家里人喜不喜欢']],
  ['早上醒来，你更喜欢？', ['J', '今天的事已有安排'], ['P', '今天怎么过都可以']],
  ['有件事想不通时，你会？', ['E', '找人边说边想'], ['I', '独自想透再开口']],
  ['两个朋友争执，你会？', ['T', '分清各自的道理'], ['F', '让两人都消消气']],
  ['你的手机桌面通常？', ['J', '分好类，各归其位'], ['P', '随手放，一搜就有']],
  ['有人给你提意见，你先想？', ['T', '说得对不对'], ['F', '是怀着什么心意说的']],
  ['空闲时看书，你偏爱？', ['S', '马上用得上的'], ['N', '引人遐想的']],
  ['到了新的班级或单位，你会？', ['E', '主动认识周围的人'], ['I', '等熟一点再多说话']],
  ['给朋友指路，你会说？', ['S', '走三百米，再右转'], ['N', '大致在公园后面']],
  ['夸奖一个人，你常夸他？', ['T', '事情办得漂亮'], ['F', '待人体贴周到']],
  ['要拒绝别人时，你更在意？', ['T', '把理由讲清楚'], ['F', '不让对方难堪']],
  ['饭局临时取消，你会？', ['J', '马上另约一个时间'], ['P', '看看今晚想做什么']],
  ['接手一件工作，你先问？', ['S', '具体要做哪几步'], ['N', '最后想做成什么样']],
  ['坐长途火车，你更愿意？', ['E', '和邻座聊聊天'], ['I', '听着歌看窗外']],
  ['聊起将来，你更常说？', ['S', '明年打算做的事'], ['N', '十年后可能的样子']],
  ['逛超市时，你通常？', ['J', '照清单买完就走'], ['P', '边逛边想吃什么']],
  ['开会讨论时，你习惯？', ['I', '听完一圈再说'], ['E', '想到就先说出来']],
  ['选搭档，你更看重？', ['T', '能力强，判断准'], ['F', '合得来，信得过']],
  ['家里东西坏了，你会？', ['S', '用熟悉的办法修'], ['N', '琢磨一个新办法']],
  ['怎样的一天让你更满足？', ['J', '计划的事都做完了'], ['P', '碰上了意外的乐趣']],
]

export const MBTI_QUESTIONS: readonly MbtiQuestion[] = QUESTIONS.map(([question, ...answers], index) => ({
  id: index + 1,
  question,
  options: answers.map(([value, text]) => ({ value, text })),
}))

const PAIRS = ['EI', 'SN', 'TF', 'JP'] as const

/** The letter of each pair that was chosen more often; in a tie, the second one. */
export function getMbtiCode(answers: Readonly<Record<number, MbtiLetter>>): string {
  const letters = Object.values(answers)
  const count = (letter: string) => letters.filter((each) => each === letter).length
  return PAIRS.map(([first, second]) => (count(first!) > count(second!) ? first : second)).join('')
}
