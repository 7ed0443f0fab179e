import { askForText, standIn } from './answers'
import { describeNickname, EMERGENCY_INSTRUCTIONS } from './wording'

const STAND_INS = {
  empty: standIn('卦象已现，请平心静气。'),
  failed: standIn('暂时无法通过 AI 连接灵感，请翻阅传统卦象说明。'),
}

const VERDICT_MEANINGS: Readonly<Record<string, string>> = {
  圣杯: '神明应允，事情可成，时机成熟',
  笑杯: '时机未到，或有变数，需要再问或等待',
  阴杯: '神明不应，暂不宜行，需要调整',
  立杯: '神明显灵，特殊征兆，需特别留意',
}

/** The faces 0 and 1. Any other value means that the cup stands on its edge. */
const CUP_FACES = ['平（阳）', '凸（阴）']
const STANDING = '立（立杯/罕见）'

/** `result` is the verdict, such as 圣杯; `cups` contains the face of each cup, see `CUP_FACES`. */
export type CupThrow = { nickname: string; question: string; result: string; cups: number[] }

/** Interprets a throw of cups; never rejects. */
export function generateCupDivinationReading({ nickname, question, result, cups }: CupThrow): Promise<string> {
  const prompt = `你是一位融合民俗智慧与现代心理学的引导者，善于通过摔杯这一古老仪式，帮助人们聆听内心的声音。

【请卦信息】
求卦者：${describeNickname(nickname, '你')}
所问之事：${question.trim() || '心中默问'}
摔杯结果：${result}
杯象状态：${cups.map((cup) => CUP_FACES[cup] ?? STANDING).join('、')}

【结果含义参考】
${VERDICT_MEANINGS[result] ?? '请结合杯象解读'}

【解读要求】
1. 核心讯息：用一句温暖而有力的话点明结果，例如“此卦显示时机已至，可以放心前行”。
2. 卦象含义：用 2 到 3 句话说明这次结果对所问之事意味着什么。
3. 内心对话：提出 1 到 2 个问题，引导求卦者看见更深处的需要。
4. 行动建议：给出 2 到 3 条可以执行的建议。
5. 祝福：用一句温暖的祝福收尾。

【风格要求】
- 温和而有智慧，像一位懂你的朋友
- 给人宽慰与正向的指引，不渲染迷信
- 把仪式当作觉察自己的契机
- 全文 220 到 280 字，中文纯文本

${EMERGENCY_INSTRUCTIONS}`
  return askForText({ prompt, label: 'AI Shuaibei Error:' }, STAND_INS)
}
