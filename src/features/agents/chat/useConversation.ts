import { useEffect, useEffectEvent, useRef, useState, useSyncExternalStore } from 'react'
import { agentChatMemory } from '@/services/agents/agentChatMemory'
import { agentChatStore, agentChats } from '@/services/agents/agentChatStore'
import type { ChatSession } from '@/services/agents/chatRecords'
import { type AgentMatch, rankAgentsForText } from '@/services/agents/rankAgents'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { buildUserContextFields, getUserContextSnapshot, listExactFacts } from '@/services/prompts/userContext'
import { useAsyncAction } from '@/ui/hooks/useAsyncAction'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { alertIfNotSaved } from '@/ui/saving'
import { type ChatAttachment, getTopic, joinAttachment } from './attachment'
import { isPermissionCard, mentionsPersonalContext, waitsForPermission, writePermissionCard } from './permission'
import { appendSessionMessage, replies, requestAgentReply, retrySavingReply } from './replies'

export type ChatOpening = { agentId?: string; seedText?: string }

/** State and actions of the chat that the screen shows. */
export function useConversation(profile: UserProfile, opening: ChatOpening) {
  const { agents, sessions } = useStored(agentChats)
  const [sessionId, setSessionId] = useState<string>()
  const [recommendations, setRecommendations] = useState<AgentMatch[]>([])
  const reply = useSyncExternalStore(replies.subscribe, () => replies.get(sessionId))
  const { once, isRunning: isBusy } = useAsyncAction()
  const hasOpened = useRef(false)

  const session = sessions.find(({ id }) => id === sessionId)
  const agent = agents.find(({ id }) => id === session?.agentId)
  const isReplying = reply?.stop !== undefined
  const needsPermission = session !== undefined && waitsForPermission(session)
  const last = agent && session?.messages.at(-1)
  // After a permission card, the reply follows once the user has allowed access.
  const needsReply = last !== undefined && (last.role === 'user' || isPermissionCard(last))
  // If the app closes before any text of a reply has arrived, the question stays unanswered.
  const isUnanswered = needsReply && !reply && !needsPermission && !isBusy

  const show = (id: string | undefined) => {
    setSessionId(id)
    setRecommendations([])
  }
  const start = async (input: Parameters<typeof agentChatStore.createSession>[0]) => {
    const created = await alertIfNotSaved(agentChatStore.createSession(input))
    if (created) show(created.id)
    return created
  }

  /** Resolves to `true` once the message is in the chat. `details` are for the alert if it could not be saved. */
  const send = async (typed: string, file?: ChatAttachment, details?: string): Promise<boolean> => {
    const text = typed.trim()
    const isEmpty = !text && !file
    if (isEmpty || isReplying || needsPermission) return false
    return once(async () => {
      const topic = text || file?.name || 'file'
      const target = await saveMessage(joinAttachment(text, file), topic, details)
      if (!target) return false
      setSessionId(target.id)
      const found = rankAgentsForText(topic, agents)
      setRecommendations(found)
      if (agent) void answer(target, text, found)
      // A chat without an agent offers some below its messages. The user could miss that these are others now.
      else if (session && found.length > 0) toast('已为你推荐最适合的智能体', { tone: 'info' })
      return true
    })
  }
  /** Adds a message to the chat, or to a new one. Resolves to that chat, or to `undefined` if saving failed. */
  const saveMessage = async (content: string, topic: string, details?: string): Promise<ChatSession | undefined> => {
    const check = <T>(saving: Promise<T>) => alertIfNotSaved(saving, details)
    const target = session ?? (await check(agentChatStore.createSession({ seedUserMessage: topic })))
    if (!target) return undefined
    const isLastReplySaved = await check(retrySavingReply(target.id, profile))
    if (!isLastReplySaved) return undefined
    // Also removes the error message of the last reply.
    replies.end(target.id)
    const message = await check(appendSessionMessage(target.id, { role: 'user', content }, profile))
    if (message) return target
    if (!session) agentChatStore.deleteSession(target.id)
    return undefined
  }
  const answer = async (target: ChatSession, text: string, found: AgentMatch[]) => {
    if (await askPermission(target, text, profile)) await requestReply(target.id, profile)
    // The user may have opened another chat meanwhile, which has its own recommendations.
    setRecommendations((current) => (current === found ? [] : current))
  }

  const answerPermission = async (isAllowed: boolean) => {
    if (!session || !needsPermission || isReplying) return
    agentChatStore.setUserConfigConfirmation(session.id, isAllowed)
    if (isAllowed) await requestReply(session.id, profile)
    else await appendSessionMessage(session.id, { role: 'assistant', content: DECLINED }, profile)
  }

  /** Starts a new chat with an agent, beginning with the last question of the current chat. */
  const handOff = async (agentId: string) => {
    // A second chat with the same agent would only repeat the question.
    const isAnswering = isReplying && agentId === agent?.id
    if (isAnswering || !agents.some(({ id }) => id === agentId)) return
    await once(async () => {
      const lastQuestion = session?.messages.findLast(({ role, content }) => role === 'user' && content.trim())
      const content = lastQuestion?.content.trim()
      const seedUserMessage = content && getTopic(content)
      const created = await start({ agentId, seedUserMessage, sourceSessionId: session?.id })
      if (!created) return
      if (content) {
        const saving = appendSessionMessage(created.id, { role: 'user', content }, profile)
        if (!(await alertIfNotSaved(saving))) return
      }
      // Without a question, the agent begins: the user has just chosen it to talk to.
      void requestReply(created.id, profile)
    })
  }

  const remove = (id: string) => {
    replies.end(id)
    agentChatStore.deleteSession(id)
    agentChatMemory
      .deleteSessionMessages(id)
      .catch((error) => console.warn('Failed to delete session messages from memory:', error))
    if (id === sessionId) show(undefined)
  }

  const retry = () =>
    once(async () => {
      if (!session) return
      if (!reply?.message) void requestReply(session.id, profile)
      else await alertIfNotSaved(retrySavingReply(session.id, profile))
    })

  const openFirstChat = useEffectEvent(() =>
    once(async () => {
      const { agentId, seedText } = opening
      if (!agents.some(({ id }) => id === agentId)) return
      const content = seedText?.trim()
      const created = await start({ agentId, seedUserMessage: content && getTopic(content) })
      // An agent opened from another screen waits for the first question.
      if (!created || !content) return
      // Not added to the memory, as a text from the search is a generated summary.
      const saving = agentChatStore.appendMessage(created.id, { role: 'user', content })
      if (await alertIfNotSaved(saving)) void requestReply(created.id, profile)
    }),
  )
  useEffect(() => {
    // React runs this effect again when a screen that covered the chat closes.
    if (hasOpened.current) return
    hasOpened.current = true
    void openFirstChat()
  }, [])

  return {
    agents,
    sessions,
    session,
    agent,
    reply,
    isReplying,
    needsPermission,
    isUnanswered,
    recommendations,
    send,
    answerPermission,
    handOff,
    remove,
    retry,
    startNewSession: () => start({}),
    show,
  }
}
export type Conversation = ReturnType<typeof useConversation>

/** Does nothing if the chat has no agent. */
async function requestReply(sessionId: string, profile: UserProfile) {
  const session = agentChatStore.getSession(sessionId)
  const agent = agentChatStore.getAgents().find(({ id }) => id === session?.agentId)
  if (agent) await requestAgentReply(sessionId, agent, profile)
}

/** Asks for permission if the text needs the profile; resolves to `false` if the reply must wait for the user. */
async function askPermission({ id, userConfigConfirmation }: ChatSession, text: string, profile: UserProfile) {
  if (userConfigConfirmation?.confirmed || !mentionsPersonalContext(text)) return true
  const snapshot = getUserContextSnapshot(withoutSamplePerson(profile))
  const fields = buildUserContextFields(snapshot)
  const content = fields.length > 0 ? writePermissionCard(fields, listExactFacts(snapshot)) : NO_PROFILE
  await appendSessionMessage(id, { role: 'assistant', content }, profile)
  return fields.length === 0
}

const NO_PROFILE =
  '当前无法获取到可用的用户全局配置（可能尚未设置）。你可以先点右上角的头像，在“系统配置”里完善资料，或直接在对话里告诉我你希望使用的偏好信息。'
const DECLINED =
  '好的，我不会基于这些配置继续推断。你可以点右上角的头像，在“系统配置”里更新资料，或直接告诉我你希望采用的设置。'
