import { createReplies } from '@/blocks/chat/replies'
import { type AgentMemoryRecord, agentChatMemory } from '@/services/agents/agentChatMemory'
import { agentChatStore } from '@/services/agents/agentChatStore'
import { type ChatAgent, type ChatMessage, type ChatSession, createUuid, nowIso } from '@/services/agents/chatRecords'
import { knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { hasSampleBirth, withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { buildAgentReplyPrompt, type ProfileAccess } from '@/services/prompts/agentReply'
import { buildAgentContextJson, buildChartContextJson, getUserContextSnapshot } from '@/services/prompts/userContext'
import { getTopic } from './attachment'
import { isPermissionCard } from './permission'

const MAX_REFERENCES = 3

/** The running and failed replies of the agents, by session id. */
export const replies = createReplies<ChatMessage>({
  add: async (sessionId, message) => (await agentChatStore.appendMessage(sessionId, message)) !== null,
  update: (sessionId, { id, content }) => void agentChatStore.updateMessageContent(sessionId, id, content),
})

/** Saves a reply that could not be saved before, if there is one; resolves to `false` if it fails again. */
export async function retrySavingReply(sessionId: string, profile: UserProfile): Promise<boolean> {
  const message = replies.get(sessionId)?.message
  const isSaved = await replies.retrySaving(sessionId)
  if (isSaved && message) remember(sessionId, message, profile)
  return isSaved
}

/** Adds a message to a chat and to the memory; resolves to `null` if it could not be saved. */
export async function appendSessionMessage(
  sessionId: string,
  input: Pick<ChatMessage, 'role' | 'content'>,
  profile: UserProfile,
): Promise<ChatMessage | null> {
  const message = await agentChatStore.appendMessage(sessionId, input)
  if (message && !isPermissionCard(message)) remember(sessionId, message, profile)
  return message
}

function remember(sessionId: string, message: ChatMessage, profile: UserProfile) {
  const agentId = agentChatStore.getSession(sessionId)?.agentId
  agentChatMemory
    .saveMessage(sessionId, { ...message, content: getTopic(message.content) }, agentId, profile)
    .catch((error) => console.warn('Failed to save message to memory:', error))
}

/** Requests a reply from an agent; does nothing while another reply in the same chat is running. */
export async function requestAgentReply(sessionId: string, agent: ChatAgent, profile: UserProfile) {
  const session = agentChatStore.getSession(sessionId)
  if (!session) return
  await replies.request(sessionId, {
    createMessage: () => ({ id: createUuid(), role: 'assistant', content: '', createdAt: nowIso(), agentId: agent.id }),
    writePrompt: () => writePrompt(session, agent, profile),
    label: 'AI Agent Reply Error:',
    async conclude({ message, failure, isStopped }) {
      if (message) remember(sessionId, message, profile)
      else if (failure === undefined && !isStopped) {
        await appendSessionMessage(sessionId, { role: 'assistant', content: '我暂时没有生成到有效回复。' }, profile)
      }
    },
  })
}

async function writePrompt(session: ChatSession, agent: ChatAgent, profile: UserProfile): Promise<string> {
  const messages = session.messages.filter((message) => !isPermissionCard(message))
  const question = getTopic(messages.findLast(({ role }) => role === 'user')?.content ?? '')
  const [hits, memories] = await Promise.all([
    knowledgeBase.search(question, MAX_REFERENCES).catch((error) => {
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
    const found = await agentChatMemory.searchRelatedMessages(question, {
      agentId: agent.id,
      excludeSessionIds: [id],
      excludeMessageIds: messages.map((message) => message.id),
      limit: 3,
      minSimilarity: 0.4,
    })
    return (await agentChatMemory.addReplies(found)).filter((record) => !isNotice(record))
  } catch (error) {
    console.warn('Failed to retrieve memory:', error)
    return []
  }
}

/** Whether a message came from the chat itself, such as "我暂时没有生成到有效回复。". Agents don't need these. */
function isNotice({ id, role, sessionId }: AgentMemoryRecord) {
  const message = agentChatStore.getSession(sessionId)?.messages.find((known) => known.id === id)
  return role === 'assistant' && message !== undefined && !message.agentId
}

function getAccess({ userConfigConfirmation }: ChatSession, agent: ChatAgent, profile: UserProfile): ProfileAccess {
  const snapshot = getUserContextSnapshot(withoutSamplePerson(profile))
  if (userConfigConfirmation?.confirmed) {
    return { kind: 'confirmed', context: buildAgentContextJson(snapshot, agent.id) }
  }
  // The BaZi agent gets these facts without asking, unless the user has declined.
  const readsChart = agent.id === 'agent_yixue_mentor' && Boolean(profile.birthday) && !hasSampleBirth(profile)
  return readsChart && !userConfigConfirmation
    ? { kind: 'chart', context: buildChartContextJson(snapshot) }
    : { kind: 'none' }
}
