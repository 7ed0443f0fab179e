/** Records of agents and chats. All times are ISO 8601 strings. */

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

export const AGENT_CHAT_STORE_KEY = 'solvane_agent_chat_store_v1'
export const DEFAULT_AGENT_ICON = '🤖'

export const nowIso = () => new Date().toISOString()
/** Without HTTPS, browsers can't create a UUID: then returns an id such as `id_mjk3x0ab_7f2k9q1d`. */
export const createUuid = (): string => crypto.randomUUID?.() ?? `id_${Date.now().toString(36)}_${randomCharacters(8)}`

/** Not trimmed, unlike `NonEmptyText`: messages and prompts stay as they were written. */
const Filled = pipe(string(), nonEmpty())
const OptionalText = fallback(optional(Filled), undefined)
const Time = fallback(Filled, nowIso)

export const ChatAgentSchema = pipe(
  object({
    id: Filled,
    /** `system` agents are built in; users create `custom` ones. */
    kind: picklist(['system', 'custom']),
    name: Filled,
    icon: fallback(string(), DEFAULT_AGENT_ICON),
    keywords: texts(),
    description: fallback(string(), ''),
    systemPrompt: Filled,
    createdAt: Time,
    updatedAt: OptionalText,
  }),
  transform((agent) => ({ ...agent, updatedAt: agent.updatedAt ?? agent.createdAt })),
)
export type ChatAgent = InferOutput<typeof ChatAgentSchema>

const ChatMessageSchema = object({
  id: Filled,
  role: picklist(['user', 'assistant']),
  content: fallback(string(), ''),
  createdAt: Filled,
  /** The author of a reply; missing in notices of the application. */
  agentId: OptionalText,
})
export type ChatMessage = InferOutput<typeof ChatMessageSchema>

export const ChatSessionSchema = pipe(
  object({
    id: Filled,
    title: Filled,
    createdAt: Filled,
    updatedAt: OptionalText,
    /** Oldest first. */
    messages: listOfRecords(AGENT_CHAT_STORE_KEY, ChatMessageSchema),
    /** Missing in a chat that began without an agent; choosing one starts a new chat. */
    agentId: OptionalText,
    /** The chat that was open when the user started this one by choosing an agent. */
    sourceSessionId: OptionalText,
    /** Whether the user last allowed or denied an agent the use of their profile. */
    userConfigConfirmation: fallback(optional(object({ confirmed: boolean(), confirmedAt: string() })), undefined),
  }),
  transform((session) => ({ ...session, updatedAt: session.updatedAt ?? session.createdAt })),
)
export type ChatSession = InferOutput<typeof ChatSessionSchema>
