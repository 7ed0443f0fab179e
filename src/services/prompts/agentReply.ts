import type { ChatAgent, ChatMessage } from '../agents/chatRecords'
import { withTimeContext } from './timeContext'
import { EMERGENCY_INSTRUCTIONS } from './wording'

/** `confirmed`: the user allowed access to the profile. `chart`: the BaZi agent gets the pillars unless denied. */
export type ProfileAccess = { kind: 'confirmed' | 'chart'; context: string } | { kind: 'none' }

type AgentReplyRequest = {
  agent: ChatAgent
  access: ProfileAccess
  /** Entries of the user's knowledge base. */
  references: readonly { collectionName: string; primaryKey: string; content: string }[]
  /** Messages of earlier chats with the same agent. */
  memories: readonly Pick<ChatMessage, 'role' | 'content'>[]
  /** The current chat, oldest message first. */
  messages: readonly Pick<ChatMessage, 'role' | 'content'>[]
}

const MAX_MESSAGES = 14

/** `readReply` finds these headings, and the chat shows the items below them with buttons. */
const ANSWER_SECTIONS = `请在回答末尾视情况附上以下部分，标题必须与这里完全一致，便于应用识别：
具体建议：
- ...（具体、马上用得上的科普建议或生活小窍门，每条一句，以“。”结尾）
猜你想问：
- ...（用户接下来可能想问的话，用用户自己的口吻，不要由你来反问；例如写“我该如何改善这种情况？”，不要写“你觉得该如何改善？”）
- ...（简短，15 字以内，根据对话推测）
可执行任务：
- ...（每行一个具体的待办或行动）`

export function buildAgentReplyPrompt({ agent, access, references, memories, messages }: AgentReplyRequest): string {
  const getSpeaker = ({ role }: Pick<ChatMessage, 'role'>) => (role === 'user' ? '用户' : `智能体(${agent.name})`)
  return withTimeContext(
    [
      agent.systemPrompt.trim(),
      EMERGENCY_INSTRUCTIONS,
      '',
      describeAccess(access),
      buildSection(
        '本地知识库参考资料（优先参考）：',
        references.map(
          ({ collectionName, primaryKey, content }, index) =>
            `[资料${index + 1}] (${collectionName}) ${primaryKey}: ${content}`,
        ),
      ),
      buildSection(
        '相关历史对话（供参考，保持回答的一致性）：',
        memories.map((memory, index) => `[历史${index + 1}] ${getSpeaker(memory)}：${memory.content}`),
        '历史对话与当前的用户配置不一致时，以当前配置为准。',
      ),
      '',
      '对话：',
      ...messages.slice(-MAX_MESSAGES).map((message) => `${getSpeaker(message)}：${message.content}`),
      '',
      '请继续回复用户最后一条消息。',
      '',
      ANSWER_SECTIONS,
    ].join('\n'),
  )
}

function describeAccess(access: ProfileAccess): string {
  if (access.kind === 'none') {
    return '用户配置尚未确认：不要据此作个性化推断；确实需要时，说明需要哪些字段，并先请用户确认。'
  }
  if (access.kind === 'chart') {
    return `以下是用户的八字信息，为命理分析自动取得。不要透露完整生日或其他敏感信息。
${access.context}
要求：可以直接使用和引用八字，不必再次询问，但任何时候都不要写出完整生日。`
  }
  return `以下用户配置已经用户确认，可用于个性化建议。不要透露敏感信息，不要写出精确住址、坐标或完整生日。
${access.context}
要求：引用配置时写明依据，例如“根据你的配置（MBTI=...）”；没有提供的信息先询问，等用户回答后再用。`
}

/** Begins with two empty lines; an empty text if there are no `lines`. */
const buildSection = (heading: string, lines: readonly string[], closing?: string) =>
  lines.length > 0 ? ['\n', heading, ...lines, ...(closing ? [closing] : [])].join('\n') : ''
