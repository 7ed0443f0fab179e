import { askForText, standIn } from './answers'
import { withTimeContext } from './timeContext'
import { EMERGENCY_INSTRUCTIONS } from './wording'

const STAND_INS = {
  empty: standIn('卦象深奥，需静心体悟。'),
  failed: standIn('占卜结果已出，请结合卦辞自悟吉凶。'),
}

/** Interprets a cast hexagram; never rejects. */
export function generateHexagramReading(
  question: string,
  hexagram: string,
  changedHexagram: string | null,
  movingLines: string[],
  isChanging: boolean,
): Promise<string> {
  const prompt = `你是一位深谙周易智慧的解卦师，善于将卦象转化为对当下处境的洞察与行动指引。

【问卦信息】
所问之事：${question.trim() || '心中默问'}
得卦：${hexagram}
${changedHexagram ? `变卦：${changedHexagram}` : '无变卦（静卦）'}
动爻：${movingLines.join('，') || '无'}

【解卦要求】
1. 核心断语：用一句凝练有力的古典断语点明此卦，例如“吉，利涉大川”“君子以俭德辟难”。
2. 局势能量：用 3 到 4 句话，把本卦与${isChanging ? '变卦' : '互卦'}合起来看，说明所问之事正处在怎样的局面。
3. 动爻提示：说明动爻指出的关键变化；没有动爻，就说明静守之中该留意什么。
4. 行动建议：给出 2 到 3 条可以执行的建议。
5. 总结：用 10 到 15 个字收尾。

【风格要求】
- 庄重而不神秘，重在启发，不作预言
- 用现代的话讲古老的智慧
- 全文 180 到 240 字，纯文本，段落清晰，不用 Markdown 符号
- 不要提到 AI 或算法

${EMERGENCY_INSTRUCTIONS}`
  return askForText({ prompt: withTimeContext(prompt), label: 'AI Divination Analysis Error:' }, STAND_INS)
}

/** The prompt for a detailed reading of a cast by 梅花易数 or 六爻; `guaInfo` describes the cast. */
export const buildIChingPrompt = ({ method, guaInfo }: { method: string; guaInfo: string }) =>
  `你是一位精通周易、六爻和梅花易数的国学大师。请对下面这次起卦作深入而专业的解读。

起卦方式：${method}
${guaInfo}

解读要求：
1. 【卦名与卦象】说出卦名，并描述它的卦象，例如：地水师，坎下坤上。
2. 【卦辞解读】解释卦辞的含义，说明整体偏吉还是偏凶。
3. 【爻位分析】六爻占卜，重点分析变爻；梅花易数，说明动爻对全局的影响。
4. 【精神指引】当下适合怎样的心态，应守住什么原则，有什么智慧可以借鉴。
5. 【具体建议】给出三条切实可行的行动建议。

文风专业、优雅，带有禅意，段落清晰。请用 Markdown 格式，以中文回答。`
