import type { KnownPerson } from '../profile/samplePerson'
import { askForText, standIn } from './answers'
import { withTimeContext } from './timeContext'
import { describeNickname } from './wording'

export const ZIWEI_PALACE_THEMES: Readonly<Record<string, string>> = {
  命宫: '先天性格与人生基调',
  兄弟宫: '手足关系与团队协力',
  夫妻宫: '感情模式与亲密关系',
  子女宫: '子女缘分与创造力',
  财帛宫: '理财方式与财富观',
  疾厄宫: '健康状况与体质倾向',
  迁移宫: '外出运势与环境适应',
  部属宫: '朋友关系与人脉资源',
  官禄宫: '事业发展与职业方向',
  田宅宫: '不动产与家庭根基',
  福德宫: '精神世界与福分享受',
  父母宫: '亲子关系与长辈缘',
}

const KEY_PALACES = ['财帛宫', '官禄宫', '夫妻宫', '福德宫', '疾厄宫']

type PalaceStrength = { name: string; score: number; strength: string }

export type ZiweiPalaceReadingInput = KnownPerson & {
  mingGongGanzhi: string
  overallStrength: string
  strongestPalace: PalaceStrength
  weakestPalace: PalaceStrength
  palaces: (PalaceStrength & { ganzhi: string; element: string; description: string })[]
}

const STAND_INS = {
  empty: standIn(`总评：格局可用，先强后补。
【借势】把精力投向最强宫位对应的优势领域，形成正反馈。
【补短】针对最弱宫位先修基础盘：作息、预算、沟通三选一先落地。`),
  failed: '',
} as const

/** Advice based on the strength of the twelve palaces. Never rejects; empty if the request fails. */
export const generateZiweiPalaceReading = (input: ZiweiPalaceReadingInput) =>
  askForText({ prompt: withTimeContext(buildPalacePrompt(input)), label: 'AI ZiWei Advice Error:' }, STAND_INS)

const describeStrength = ({ name, strength, score }: PalaceStrength) =>
  `${name}（${strength} ${score}） - ${ZIWEI_PALACE_THEMES[name] ?? ''}`

const describeKeyPalaces = (palaces: ZiweiPalaceReadingInput['palaces']) =>
  KEY_PALACES.flatMap((name) => palaces.find((palace) => palace.name === name) ?? [])
    .map(({ name, strength, score, ganzhi, element }) => `${name}：${strength} ${score}（${ganzhi}，${element}）`)
    .join('\n')

const buildPalacePrompt = (input: ZiweiPalaceReadingInput) =>
  `你是一位融合紫微斗数传统智慧与现代人生策略的命理顾问，善于将星盘信息转化为可执行的人生建议。

【用户画像】
昵称：${describeNickname(input.nickname, '你')}
星座：${input.zodiac || '未知'}
MBTI：${input.mbti || '未知'}

【命盘能量分布】
命宫干支：${input.mingGongGanzhi}
格局综述：${input.overallStrength}

【能量强弱分析】
最强宫位：${describeStrength(input.strongestPalace)}
最弱宫位：${describeStrength(input.weakestPalace)}

【重点宫位】
${describeKeyPalaces(input.palaces) || '各宫位能量分布详见命盘'}

【解读任务】
1. 总评：用 12 到 20 字概括命盘格局与应对策略。
2. 借势：怎样用好最强宫位的能量，形成正反馈。
3. 补短：针对最弱宫位，给出 3 个具体行动。
4. 平衡：点明需要留心的人生平衡法则，例如事业与家庭、进取与守成。
5. 本月重点：结合当前季节，指出一个最值得专注的领域。

【输出要求】
- 全文 180 到 260 字
- 有智慧而不玄虚，内容具体
- 纯文本，各部分用【】标出小标题，不用表情符号
- 不要提到“AI”或算法`
