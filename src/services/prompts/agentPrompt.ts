import { ask } from './answers'

export type AgentPromptRequest = { name: string; keywords: string[]; description: string }
export type AgentPromptResult = { systemPrompt: string }

const MAX_KEYWORDS = 12
const MAX_DESCRIPTION_LENGTH = 1200

/** The prompt that asks a model to write the system prompt of a chat agent. */
export function buildAgentPromptRequest({ name, keywords, description }: AgentPromptRequest): string {
  const subjects = keywords
    .map((keyword) => keyword.trim())
    .filter(Boolean)
    .slice(0, MAX_KEYWORDS)
  return `你是一位"系统提示词生成器"，任务是为应用内的对话智能体写一份高质量的系统提示词。
要求：
1. 只输出系统提示词本身，不要解释、标题或代码块标记。
2. 系统提示词必须写明：角色、能力边界、输出格式、拒答策略、澄清提问的策略。
3. 不得向用户索要隐私或敏感信息（精确住址、坐标、身份证、银行卡、密钥等）。
4. 文风适合手机屏幕阅读，结构清楚，可执行的步骤写在前面。

智能体名称：${name}
领域/关键字：${subjects.join('、')}
智能体作用描述：
${description.trim().slice(0, MAX_DESCRIPTION_LENGTH)}`
}

/** Has the AI write the system prompt of a custom agent, which the user can then edit. */
export async function generateAgentSystemPrompt(request: AgentPromptRequest): Promise<AgentPromptResult> {
  const systemPrompt = await ask({ prompt: buildAgentPromptRequest(request), label: 'AI Agent Prompt Error:' })
  if (!systemPrompt) throw new Error('AI 未返回可用的系统提示词')
  return { systemPrompt }
}
