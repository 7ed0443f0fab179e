import type { ChatAgent, ChatSession } from '@/services/agents/chatRecords'
import { isPermissionCard } from './permission'

// Made once: a talk shows many times, and each making of a format takes longer than the rest of its message.
const TIME = new Intl.DateTimeFormat(undefined, {
  month: 'numeric',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
})

/** The day and the minute, as the phone writes them. */
export function formatChatTime(time: string): string {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? time : TIME.format(date)
}

/** A talk as a text to hand on. What an agent asked to read of the profile is no part of it. */
export function writeTranscript({ title, messages }: ChatSession, agents: readonly ChatAgent[]): string {
  const blocks = messages
    .filter((message) => !isPermissionCard(message))
    .map(({ role, agentId, createdAt, content }) => {
      const speaker = role === 'user' ? '用户' : (agents.find(({ id }) => id === agentId)?.name ?? '智能体')
      return `[${formatChatTime(createdAt)}] ${speaker}：\n${content}`
    })
  return `${title}\n导出时间：${new Date().toLocaleString()}\n\n${blocks.join('\n\n---\n\n')}`
}
