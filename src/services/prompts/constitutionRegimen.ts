import type { KnownPerson } from '../profile/samplePerson'
import { askForText } from './answers'

export type ConstitutionRegimenInput = KnownPerson & {
  age: number
  /** The Chinese name of the constitution. */
  bodyType: string
  /** The rule of thumb for the constitution, such as 食不过饱睡要早，天天走走精神好. */
  regimen: string
}

const AGE_STAGES = [
  { below: 20, note: '青春期发育阶段，生长发育快' },
  { below: 30, note: '青年期精力充沛，但易过度消耗' },
  { below: 45, note: '成年期责任重，身心压力大' },
  { below: 60, note: '中年期机能逐渐下降，需注重保养' },
]
const OLD_AGE = '老年期气血渐虚，宜缓不宜急'

const CONSTITUTION_TRAITS: Readonly<Record<string, string>> = {
  平和质: '阴阳平衡，只需顺应四时，保持节律即可',
  气虚质: '元气不足，易疲劳气短，需益气健脾',
  阳虚质: '阳气不足，畏寒怕冷，宜温阳散寒',
  阴虚质: '阴液不足，易口干燥热，需滋阴润燥',
  痰湿质: '痰湿内蕴，体胖腹胀，宜化痰祛湿',
  湿热质: '湿热内蕴，面油口苦，需清热利湿',
  血瘀质: '血行不畅，易有瘀斑，宜活血化瘀',
  气郁质: '气机郁滞，情绪不畅，需疏肝解郁',
  特禀质: '先天特殊，易过敏，需谨慎调理',
}

/** One tip for the user's age and constitution. Never rejects; empty if there is no answer. */
export const generateConstitutionRegimen = (input: ConstitutionRegimenInput): Promise<string> =>
  askForText(
    { prompt: buildConstitutionRegimenPrompt(input), label: 'AI Body Constitution Error:' },
    { empty: '', failed: '' },
  )

export function buildConstitutionRegimenPrompt({ age, bodyType, regimen }: ConstitutionRegimenInput): string {
  const stage = AGE_STAGES.find(({ below }) => age < below)?.note ?? OLD_AGE
  return `你是一位资深的中医体质养生专家，遵循因人制宜、因时制宜的原则。

【用户画像】
年龄：${age}岁（${stage}）
体质：${bodyType}
体质特点：${CONSTITUTION_TRAITS[bodyType] ?? '需个性化调理'}
调理原则：${regimen}

【任务要求】
请给出一条精准、实用、温暖的养生建议，分四步写成一段话：
1. 开头把年龄与体质联系起来。
2. 点出这个阶段最该留意的一两个健康问题。
3. 给出两到三个具体的做法，可以是饮食、起居、运动或情绪。
4. 用一句鼓励的话收尾。

【输出要求】
- 全文 80 到 120 字
- 专业而亲切，做法具体
- 纯文本，不用 Markdown`
}
