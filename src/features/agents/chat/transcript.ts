import { formatChatTime } from '@/blocks/chat/MessageList'
import type { ChatAgent, ChatSession } from '@/services/agents/chatRecords'
import { isPermissionCard } from './permission'

/** A chat as text for sharing, without the permission cards, which list personal data. */
export function writeTranscript({ title, messages }: ChatSession, agents: readonly ChatAgent[]): string {
  const blocks = messages
    .filter((message) => !isPermissionCard(message))
    .map(({ role, agentId, createdAt, content }) => {
      const speaker = role === 'user' ? '用户' : (agents.find(({ id }) => id === agentId)?.name ?? '智能体')
      return `[${formatChatTime(createdAt)}] ${speaker}：\n${content}`
    })
  return `${title}\n导出时间：${new Date().toLocaleString(undefined, { hourCycle: 'h23' })}\n\n${blocks.join('\n\n---\n\n')}`
}
