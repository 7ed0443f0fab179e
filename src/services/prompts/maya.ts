import { askForText, standIn } from './answers'
import { describeNickname, EMERGENCY_INSTRUCTIONS } from './wording'

const STAND_INS = {
  empty: standIn('抱歉，无法生成解读，请感受今日的自然能量。'),
  failed: standIn('玛雅能量感应受阻，请稍后再试或通过页面信息自行体悟。'),
}

/** Turns the information of the Maya page into advice; never rejects. */
export const generateMayaEnergyReading = (name: string, information: string) =>
  askForText({ prompt: buildMayaPrompt(name, information), label: 'AI Maya Interpretation Error:' }, STAND_INS)

const buildMayaPrompt = (name: string, information: string) =>
  `你是一位玛雅历法能量解读者，善于将古老的玛雅智慧转化为当代个人的成长指引。

【解读对象】
${describeNickname(name)}

【玛雅能量信息】
${information}

【解读框架】
1. 核心频率：用一句有诗意的话说出今天的能量，例如“今日是红蛇的日子，适合启动身体的能量...”。
2. 图腾影响：今日的玛雅图腾如何影响个人能量，2 到 3 句。
3. 行动指引：3 个具体可行的行动。
4. 觉察提醒：1 个值得留意的内在模式或外在情境。
5. 玛雅箴言：10 到 15 字。

【风格要求】
- 温暖而神秘，却不晦涩，像一位古老的导师在说话
- 把玛雅符号化为内在成长的语言
- 全文 240 到 320 字，中文纯文本
- 重在自我探索，不作预言
${EMERGENCY_INSTRUCTIONS}`
