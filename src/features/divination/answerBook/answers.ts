import type { FiveElement } from '@/utils/calendar/elements'
import { getDateKey } from '@/utils/days'
import { hash31, pickByHash } from '@/utils/random'
import { getDayElements } from './dayElements'

/** Ten answers for each element. Keep their order: a question picks its answer by index. */
export const ANSWER_BOOK_ANSWERS: Readonly<Record<FiveElement, readonly string[]>> = {
  木: [
    '先种下去，别急着问收成',
    '可以开始了，从最小的一步',
    '换个方向长，也是在长',
    '今天只管发芽，明天再开花',
    '把计划写下来，它就有了根',
    '去学那件一直想学的事',
    '给它一个春天的时间',
    '别和旁边的树比高矮',
    '弯一下腰，风就过去了',
    '重新来一次，土还是热的',
  ],
  火: [
    '说出来，别让对方猜',
    '趁着心里还热，今天就做',
    '你早就知道了，只差开口',
    '敲那扇门，手别缩回来',
    '把喜欢说得再明白一点',
    '先做十分钟，劲头会跟上来',
    '生气可以讲，别用来伤人',
    '站到亮处，让人看见你',
    '打个电话，胜过想一晚上',
    '笑着去试，输了也不亏',
  ],
  土: [
    '慢一点，脚下先踩实',
    '翻翻旧账，上次是怎么过来的',
    '先把桌子收拾干净',
    '不用换路，把这条走完',
    '算清楚了，心就不慌',
    '好好吃顿饭，再谈这件事',
    '今天不添新的，只做旧的',
    '守住每天都做的那件小事',
    '答应过的事，先兑现一件',
    '等三天，还想要就去要',
  ],
  金: [
    '选一个，然后别再比较',
    '该说不的时候，就说不',
    '放下它，手才空得出来',
    '先定规矩，再讲交情',
    '删掉一半，剩下的才是重点',
    '这一页，可以翻过去了',
    '给它定个期限，过期不候',
    '不合身的衣服，送走吧',
    '话说一遍就够，不必解释',
    '刀要磨快，事要挑一件',
  ],
  水: [
    '先睡一觉，明早再看它',
    '安静下来，听听自己怎么说',
    '绕过去，石头留在原地',
    '不必马上回答，先听完',
    '想哭就哭，过后会清亮些',
    '顺着今天走，别逆着划',
    '第一个念头，值得再听一遍',
    '什么都不做，也算一种做法',
    '去河边走走，让脚替你想',
    '水浑的时候，别急着看底',
  ],
}

export type DrawnAnswer = ReturnType<typeof drawAnswer>

/**
 * Draws the answer to a question. The seed has the UTC date, which changes at 8:00 in China. So that no answer changes
 * while the page is open, the time when it was opened counts until midnight.
 */
export function drawAnswer(question: string, openedAt: Date, now = new Date()) {
  const moment = getDateKey(openedAt) === getDateKey(now) ? openedAt : now
  const day = getDayElements(moment)
  const seed = [moment.toISOString().slice(0, 10), day.dominantElement, question.trim() || '无题'].join('|')
  return { ...day, question, answer: pickByHash(ANSWER_BOOK_ANSWERS[day.dominantElement], hash31(seed)) }
}
