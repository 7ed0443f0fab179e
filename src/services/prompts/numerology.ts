import { askForText, standIn } from './answers'
import { withTimeContext } from './timeContext'
import { describeNickname } from './wording'

export const LIFE_NUMBER_MEANINGS: Readonly<Record<number, string>> = {
  1: '独立开创，领导力强，天生领袖气质',
  2: '合作共赢，敏感细腻，天生的协调者',
  3: '创意表达，乐观开朗，天生的艺术家',
  4: '务实稳定，踏实可靠，天生的建设者',
  5: '自由探索，适应力强，天生的冒险家',
  6: '关爱责任，家庭观念，天生的守护者',
  7: '智慧分析，内省深思，天生的思想家',
  8: '权力成就，商业头脑，天生的企业家',
  9: '博爱奉献，理想主义，天生的人道主义者',
}

/** The lines of the birth-digit grid. A line is complete if the birth date contains its three digits. */
export const NUMEROLOGY_LINES = [
  { digits: [1, 2, 3], name: '美觉艺术线', description: '艺术线：富有创意与表达力' },
  { digits: [4, 5, 6], name: '工作模范线', description: '组织线：擅长规划与执行' },
  { digits: [7, 8, 9], name: '权力高峰线', description: '智慧线：理性思维与分析力' },
  { digits: [1, 4, 7], name: '物质充裕线', description: '行动线：执行力与实践力' },
  { digits: [2, 5, 8], name: '灵巧变通线', description: '情感线：感受力与人际敏感度' },
  { digits: [3, 6, 9], name: '智慧开启线', description: '心智线：思考逻辑与学习能力' },
  { digits: [1, 5, 9], name: '成功开拓线', description: '意志力线：目标感与决断力' },
  { digits: [3, 5, 7], name: '人际连接线', description: '灵性线：直觉与洞察力' },
] as const

export type NumerologyReadingInput = {
  nickname: string
  /** From 1 to 9. */
  lifeNumber: number
  /** The digit sums of the year, month and day of birth. */
  talentNumbers: number[]
  /** The digits in the birth-digit grid, in ascending order. */
  gridNumbers: number[]
  /** The names of the grid's complete lines. */
  lines: string[]
}

const STAND_INS = {
  empty: standIn('数字中蕴藏着无限可能，请继续探索。'),
  failed: standIn('暂时无法获取数字灵感，请基于页面数据自行体悟。'),
}

export const generateNumerologyReading = (input: NumerologyReadingInput) =>
  askForText({ prompt: withTimeContext(buildNumerologyPrompt(input)), label: 'AI Numerology Error:' }, STAND_INS)

function describeLine(name: string) {
  const line = NUMEROLOGY_LINES.find((known) => known.name === name)
  return `${name}(${line?.description ?? '特殊能量通道'})`
}

const buildNumerologyPrompt = ({ nickname, lifeNumber, talentNumbers, gridNumbers, lines }: NumerologyReadingInput) =>
  `你是一位深谙生命灵数智慧的导师，善于通过数字解读帮助人们认识自我潜能。

【解读者】
${describeNickname(nickname)}

【生命灵数档案】
生命数：${lifeNumber}（${LIFE_NUMBER_MEANINGS[lifeNumber] ?? '独特的人生课题'}）
天赋数：${talentNumbers.join('、')}
能量分布：${gridNumbers.join('、')}
能量连线：${lines.map(describeLine).join('、') || '尚未形成明显连线'}

【解读框架】
1. 生命蓝图：生命数${lifeNumber}为${describeNickname(nickname, '你')}描绘了怎样的人生主题，2 到 3 句。
2. 天赋潜能：从天赋数与能量连线看有哪些值得发挥的才能。
3. 能量地图：九宫格里哪一带密集、哪一带空缺，各自意味着什么。
4. 成长建议：给出 3 条。
5. 寄语：用一句温暖有力的话肯定这个人的价值。

【风格要求】
- 有智慧而不晦涩，给人鼓励
- 把灵数当作认识自己的工具，谈潜能，不设限
- 全文 240 到 300 字，中文纯文本
- 各部分用【】标出小标题`
