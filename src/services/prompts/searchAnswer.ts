import type { KnownPerson } from '../profile/samplePerson'
import { buildSearchDataDigest } from '../search/dataDigest'
import { ask } from './answers'
import { EMERGENCY_INSTRUCTIONS } from './wording'

/** The prompt for any question in the search field. `references` are lines from the user's knowledge base. */
export const buildSearchAnswerPrompt = (question: string, person: KnownPerson, references = '') =>
  [
    '你是 Solvane 应用内的智能搜索与问答助手。',
    '请结合下面的用户资料和应用内数据作个性化分析；不要透露任何密钥，也不要复述精确住址、坐标、完整生日等隐私。数据里没有的，直说没有记录，不要猜测。',
    '输出格式要求：',
    '1) 先用一句话给出【概要】；',
    '2) 再用 3-6 条要点给出【建议】；',
    EMERGENCY_INSTRUCTIONS,
    '',
    `用户问题：${question}`,
    '',
    '用户资料与应用内数据（摘要）：',
    JSON.stringify(buildSearchDataDigest(person)),
    '',
    references && `本地知识库参考资料（请优先基于此回答相关问题）：\n${references}`,
  ].join('\n')

/** Rejects if the request fails; the answer may be empty. */
export const generateSearchAnswer = (question: string, person: KnownPerson, references: Promise<string>) =>
  ask({
    prompt: references.then((lines) => buildSearchAnswerPrompt(question, person, lines)),
    label: 'AI Search Error:',
  })
