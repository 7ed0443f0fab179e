import { listWithin, saveChange, storedValue } from '@/platform/storedValue'
import { firstCharacters } from '@/utils/characters'
import {
  AGENT_CHAT_STORE_KEY,
  type ChatAgent,
  type ChatMessage,
  type ChatSession,
  createUuid,
  DEFAULT_AGENT_ICON,
  nowIso,
} from './chatRecords'
import { type AgentChatState, AgentChatStateSchema, createDefaultAgentStore } from './chatState'

export type AgentChatStats = {
  sessionCount: number
  messageCount: number
  /** The agents with the most replies, at most five. */
  topAgents: { agentId: string; count: number }[]
  /** The hours of the day with the most messages, at most five. */
  activeHours: { hour: number; count: number }[]
}

type CustomAgentInput = Pick<ChatAgent, 'name' | 'keywords' | 'description' | 'systemPrompt'> & {
  id?: string
  icon?: string
}
type SessionInput = { agentId?: string; seedUserMessage?: string; sourceSessionId?: string }
type MessageInput = Pick<ChatMessage, 'role' | 'content' | 'agentId'> & { id?: string; createdAt?: string }

const TITLE_LENGTH = 24
const MAX_LISTED = 5

/** All agents and chats, for `useStored`. */
export const agentChats = storedValue(AGENT_CHAT_STORE_KEY, AgentChatStateSchema, createDefaultAgentStore)
const agents = listWithin(agentChats, 'agents')
const sessions = listWithin(agentChats, 'sessions')

/**
 * The agents and the chats with them. If saving fails, methods that add something undo that and resolve to `null`, so
 * that the user can try again. For chats and messages, `saveChange` can't do this: it restores nothing if a reply has
 * changed the chats meanwhile.
 */
export const agentChatStore = {
  load: agentChats.read,
  save: agentChats.write,

  getAgents: agents.read,

  async upsertCustomAgent(input: CustomAgentInput): Promise<ChatAgent | null> {
    const id = input.id?.trim() || createUuid()
    const now = nowIso()
    const agent: ChatAgent = {
      id,
      kind: 'custom',
      name: input.name.trim(),
      icon: input.icon || DEFAULT_AGENT_ICON,
      keywords: [...new Set(input.keywords.map((keyword) => keyword.trim()).filter(Boolean))],
      description: input.description.trim(),
      systemPrompt: input.systemPrompt,
      createdAt: agents.read().find((known) => known.id === id)?.createdAt ?? now,
      updatedAt: now,
    }
    const isSaved = await saveChange(agents, (all) => [...all.filter((known) => known.id !== id), agent])
    return isSaved ? agent : null
  },

  removeCustomAgent(id: string): boolean {
    const isMatch = (agent: ChatAgent) => agent.id === id && agent.kind === 'custom'
    const exists = agents.read().some(isMatch)
    if (exists) void agents.change((all) => all.filter((agent) => !isMatch(agent)))
    return exists
  },

  /** Most recently changed first. */
  listSessions: sessions.read,

  getSession: (id: string): ChatSession | null => sessions.read().find((session) => session.id === id) ?? null,

  async createSession({ agentId, seedUserMessage, sourceSessionId }: SessionInput = {}): Promise<ChatSession | null> {
    const now = nowIso()
    const session: ChatSession = {
      id: createUuid(),
      title: composeTitle(seedUserMessage, agentId),
      createdAt: now,
      updatedAt: now,
      messages: [],
      agentId,
      sourceSessionId,
      userConfigConfirmation: undefined,
    }
    const isSaved = await sessions.change((others) => [session, ...others])
    if (isSaved) return session
    agentChatStore.deleteSession(session.id)
    return null
  },

  renameSession(id: string, title: string): boolean {
    const name = title.trim()
    return name !== '' && changeSession(id, () => ({ title: name })) !== undefined
  },

  deleteSession(id: string): boolean {
    const exists = agentChatStore.getSession(id) !== null
    if (exists) void sessions.change((all) => all.filter((session) => session.id !== id))
    return exists
  },

  async appendMessage(sessionId: string, input: MessageInput): Promise<ChatMessage | null> {
    const { id = createUuid(), role, content, createdAt = nowIso(), agentId } = input
    const message: ChatMessage = { id, role, content, createdAt, agentId }
    const saving = changeMessages(sessionId, (messages) => [...messages, message])
    if (!saving) return null
    const isSaved = await saving
    if (isSaved) return message
    void changeMessages(sessionId, (messages) => messages.filter((other) => other.id !== id))
    return null
  },

  updateMessageContent(sessionId: string, messageId: string, content: string): boolean {
    const exists = agentChatStore.getSession(sessionId)?.messages.some(({ id }) => id === messageId)
    if (!exists) return false
    void changeMessages(sessionId, (messages) =>
      messages.map((message) => (message.id === messageId ? { ...message, content } : message)),
    )
    return true
  },

  setUserConfigConfirmation: (sessionId: string, confirmed: boolean): boolean =>
    changeSession(sessionId, () => ({ userConfigConfirmation: { confirmed, confirmedAt: nowIso() } })) !== undefined,

  getStats: (): AgentChatStats => computeChatStats(agentChatStore.load()),
}

function composeTitle(firstMessage: string | undefined, agentId: string | undefined) {
  const words = firstCharacters(firstMessage?.trim() ?? '', TITLE_LENGTH)
  const agent = agents.read().find(({ id }) => id === agentId)
  return words || (agent ? `与${agent.name}对话` : '新对话')
}

/** Changes a chat, and moves it to the front. `undefined` if it was deleted; resolves to `false` if saving fails. */
function changeSession(
  id: string,
  change: (session: ChatSession) => Partial<ChatSession>,
): Promise<boolean> | undefined {
  if (!agentChatStore.getSession(id)) return undefined
  const updatedAt = nowIso()
  return sessions.change((all) => {
    const session = all.find((each) => each.id === id)
    if (!session) return all
    return [{ ...session, ...change(session), updatedAt }, ...all.filter((other) => other !== session)]
  })
}

const changeMessages = (sessionId: string, change: (messages: ChatMessage[]) => ChatMessage[]) =>
  changeSession(sessionId, ({ messages }) => ({ messages: change(messages) }))

export function computeChatStats({ sessions: all }: AgentChatState): AgentChatStats {
  const messages = all.flatMap((session) => session.messages)
  const byAgent = new Map<string, number>()
  const byHour = new Array<number>(24).fill(0)
  for (const { role, agentId, createdAt } of messages) {
    if (role === 'assistant' && agentId) byAgent.set(agentId, (byAgent.get(agentId) ?? 0) + 1)
    // NaN if the date is invalid.
    const hour = new Date(createdAt).getHours()
    if (hour in byHour) byHour[hour]! += 1
  }
  const top = <T extends { count: number }>(entries: T[]) =>
    entries
      .filter(({ count }) => count > 0)
      .sort((a, b) => b.count - a.count)
      .slice(0, MAX_LISTED)
  return {
    sessionCount: all.length,
    messageCount: messages.length,
    topAgents: top([...byAgent].map(([agentId, count]) => ({ agentId, count }))),
    activeHours: top(byHour.map((count, hour) => ({ hour, count }))),
  }
}
