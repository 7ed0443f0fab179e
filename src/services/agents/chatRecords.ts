import {
  boolean,
  fallback,
  type InferOutput,
  nonEmpty,
  object,
  optional,
  picklist,
  pipe,
  string,
  transform,
} from 'valibot'
import { listOfRecords } from '@/platform/storedValue'
import { randomCharacters } from '@/utils/ids'
import { texts } from '../prompts/answerFields'

/** An agent, and a talk with one. All times are ISO 8601 texts. */

export const AGENT_CHAT_STORE_KEY = 'solvane_agent_chat_store_v1'
export const DEFAULT_AGENT_ICON = '🤖'

export const nowIso = () => new Date().toISOString()
export const createUuid = () => `id_${Date.now().toString(36)}_${randomCharacters(8)}`

const Filled = pipe(string(), nonEmpty())
const Id = fallback(optional(Filled), undefined)
const Time = fallback(Filled, nowIso)

export const ChatAgentSchema = pipe(
  object({
    id: Filled,
    /** A `system` agent comes with the application, a `custom` one is the person's own. */
    kind: picklist(['system', 'custom']),
    name: Filled,
    icon: fallback(string(), DEFAULT_AGENT_ICON),
    keywords: texts(),
    description: fallback(string(), ''),
    systemPrompt: Filled,
    createdAt: Time,
    updatedAt: Id,
  }),
  transform((agent) => ({ ...agent, updatedAt: agent.updatedAt ?? agent.createdAt })),
)
export type ChatAgent = InferOutput<typeof ChatAgentSchema>

const ChatMessageSchema = object({
  id: Filled,
  role: picklist(['user', 'assistant']),
  content: fallback(string(), ''),
  createdAt: Filled,
  /** Who wrote a reply. The notices of the chat itself have nobody. */
  agentId: Id,
})
export type ChatMessage = InferOutput<typeof ChatMessageSchema>

export const ChatSessionSchema = pipe(
  object({
    id: Filled,
    title: Filled,
    createdAt: Filled,
    updatedAt: Id,
    /** The oldest first. */
    messages: listOfRecords(AGENT_CHAT_STORE_KEY, ChatMessageSchema),
    /** Missing until the talk has been handed to an agent. */
    agentId: Id,
    /** The session from which this one was handed on. */
    sourceSessionId: Id,
    /** The person's last answer to an agent that asked for their profile. */
    userConfigConfirmation: fallback(optional(object({ confirmed: boolean(), confirmedAt: string() })), undefined),
  }),
  transform((session) => ({ ...session, updatedAt: session.updatedAt ?? session.createdAt })),
)
export type ChatSession = InferOutput<typeof ChatSessionSchema>
