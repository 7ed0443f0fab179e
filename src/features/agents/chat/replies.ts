import { agentChatMemory } from '@/services/agents/agentChatMemory'
import { agentChatStore } from '@/services/agents/agentChatStore'
import { type ChatAgent, type ChatMessage, type ChatSession, createUuid, nowIso } from '@/services/agents/chatRecords'
import { knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { hasSampleBirth, withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { buildAgentReplyPrompt, type ProfileAccess } from '@/services/prompts/agentReply'
import { ask, askListening } from '@/services/prompts/answers'
import { buildAgentContextJson, getUserContextSnapshot } from '@/services/prompts/userContext'
import { getTopic } from './attachment'
import { isPermissionCard } from './permission'

/**
 * The replies that are on their way. Each belongs to its session and goes on when the screen closes. Its words are
 * followed in memory; the store, which is one large text, takes them along now and then.
 */

export type Reply = {
  /** What has arrived. It stays after the end only when the store has refused it. */
  message?: ChatMessage
  failure?: unknown
  /** Ends the request; missing once it has ended. */
  stop?: () => void
}

const STORE_MS = 500
const REFUSED = '存储空间可能已满，这条回复没有保存下来。'

const replies = new Map<string, Reply>()
const listeners = new Set<() => void>()

export const getReply = (sessionId: string | undefined) => replies.get(sessionId ?? '')

export function subscribeReplies(listener: () => void) {
  listeners.add(listener)
  return () => void listeners.delete(listener)
}

function setReply(sessionId: string, reply: Reply | undefined) {
  if (reply) replies.set(sessionId, reply)
  else replies.delete(sessionId)
  for (const listener of [...listeners]) listener()
}

/** Forgets how the last reply went; one that still runs is ended. */
export function endReply(sessionId: string) {
  getReply(sessionId)?.stop?.()
  setReply(sessionId, undefined)
}

/** Stores a reply that was refused before; answers whether there is none left outside. */
export async function keepRefusedReply(sessionId: string, profile: UserProfile): Promise<boolean> {
  const message = getReply(sessionId)?.message
  if (!message) return true
  if (!(await agentChatStore.appendMessage(sessionId, message))) return false
  setReply(sessionId, undefined)
  remember(sessionId, message, profile)
  return true
}

/** Puts a message into a session and into the memory; null when the store refuses it. */
export async function appendSessionMessage(
  sessionId: string,
  given: Pick<ChatMessage, 'role' | 'content'>,
  profile: UserProfile,
): Promise<ChatMessage | null> {
  const message = await agentChatStore.appendMessage(sessionId, given)
  if (message && !isPermissionCard(message)) remember(sessionId, message, profile)
  return message
}

function remember(sessionId: string, message: ChatMessage, profile: UserProfile) {
  const agentId = agentChatStore.getSession(sessionId)?.agentId
  agentChatMemory
    .saveMessage(sessionId, { ...message, content: getTopic(message.content) }, agentId, profile)
    .catch((error) => console.warn('Failed to save message to memory:', error))
}

/** Has an agent answer a session. While it does, further requests for the same session do nothing. */
export async function requestAgentReply(sessionId: string, agent: ChatAgent, profile: UserProfile) {
  const session = agentChatStore.getSession(sessionId)
  if (!session || getReply(sessionId)?.stop) return
  const ending = new AbortController()
  const { signal } = ending
  const stop = () => ending.abort()
  const keeper = keepArriving(sessionId)
  let message: ChatMessage = { id: createUuid(), role: 'assistant', content: '', createdAt: '', agentId: agent.id }
  let failure: unknown
  const onPiece = (piece: string) => {
    if (signal.aborted) return
    message = { ...message, content: message.content + piece, createdAt: message.createdAt || nowIso() }
    if (!message.content.trim()) return
    setReply(sessionId, { message, stop })
    keeper.take(message)
  }
  setReply(sessionId, { stop })
  try {
    const prompt = await writePrompt(session, agent, profile)
    signal.throwIfAborted()
    await askListening({ onPiece, signal }, () => ask({ prompt, label: 'AI Agent Reply Error:' }))
  } catch (error) {
    // Whoever ended it knows why it ended.
    if (!signal.aborted) failure = error
  }

  const isAnswered = message.content.trim() !== ''
  const isKept = await keeper.finish()
  if (!agentChatStore.getSession(sessionId)) return
  if (isAnswered && isKept) remember(sessionId, message, profile)
  if (!isAnswered && !failure && !signal.aborted) {
    await appendSessionMessage(sessionId, { role: 'assistant', content: '我暂时没有生成到有效回复。' }, profile)
  }
  if (isAnswered && !isKept) setReply(sessionId, { message, failure: new Error(REFUSED) })
  else setReply(sessionId, failure === undefined ? undefined : { failure })
}

/** Stores a message with its first words, then twice a second at most, and before the page is hidden. */
function keepArriving(sessionId: string) {
  let newest: ChatMessage | undefined
  let appended: Promise<ChatMessage | null> | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  const store = () => {
    clearTimeout(timer)
    timer = undefined
    if (newest) agentChatStore.updateMessageContent(sessionId, newest.id, newest.content)
  }
  // The key-value store writes its last changes when it hears of the same event, after those who capture it.
  const beforeHiding = () => document.hidden && store()
  document.addEventListener('visibilitychange', beforeHiding, { capture: true })
  addEventListener('pagehide', store, { capture: true })
  return {
    take(message: ChatMessage) {
      newest = message
      if (appended) timer ??= setTimeout(store, STORE_MS)
      else appended = agentChatStore.appendMessage(sessionId, message)
    },
    /** Answers whether the message is in the store, or there was none. */
    async finish(): Promise<boolean> {
      store()
      document.removeEventListener('visibilitychange', beforeHiding, { capture: true })
      removeEventListener('pagehide', store, { capture: true })
      if (!newest || (await appended)) return true
      return (await agentChatStore.appendMessage(sessionId, newest)) !== null
    },
  }
}

async function writePrompt(session: ChatSession, agent: ChatAgent, profile: UserProfile): Promise<string> {
  const messages = session.messages.filter((message) => !isPermissionCard(message))
  const question = getTopic(messages.findLast(({ role }) => role === 'user')?.content ?? '')
  const [hits, memories] = await Promise.all([
    knowledgeBase.search(question, 3).catch((error) => {
      console.warn('Failed to retrieve knowledge base:', error)
      return []
    }),
    findMemories(session, agent, question),
  ])
  return buildAgentReplyPrompt({
    agent,
    access: getAccess(session, agent, profile),
    references: hits.map(({ entry, collectionName }) => ({ ...entry, collectionName })),
    memories,
    messages,
  })
}

async function findMemories({ id, messages }: ChatSession, agent: ChatAgent, question: string) {
  if (!question) return []
  try {
    return await agentChatMemory.searchRelatedMessages(question, {
      agentId: agent.id,
      excludeSessionIds: [id],
      excludeMessageIds: messages.map((message) => message.id),
      limit: 3,
      minSimilarity: 0.4,
    })
  } catch (error) {
    console.warn('Failed to retrieve memory:', error)
    return []
  }
}

function getAccess({ userConfigConfirmation }: ChatSession, agent: ChatAgent, profile: UserProfile): ProfileAccess {
  const writeContext = () => buildAgentContextJson(getUserContextSnapshot(withoutSamplePerson(profile)), agent.id)
  if (userConfigConfirmation?.confirmed) return { kind: 'confirmed', context: writeContext() }
  const readsChart = agent.id === 'agent_yixue_mentor' && Boolean(profile.birthday) && !hasSampleBirth(profile)
  return readsChart && !userConfigConfirmation ? { kind: 'chart', context: writeContext() } : { kind: 'none' }
}
