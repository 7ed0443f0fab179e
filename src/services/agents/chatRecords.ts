import {
  boolean,
  fallback,
  type InferOutput,
  literal,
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
import { getBuiltinAgents } from './builtinAgents'

/** The agents and the talks with them, as one record of the key-value store. All times are ISO 8601 texts. */

export const AGENT_CHAT_STORE_KEY = 'solvane_agent_chat_store_v1'
export const DEFAULT_AGENT_ICON = '🤖'

export const nowIso = () => new Date().toISOString()
export const createUuid = () => `id_${Date.now().toString(36)}_${randomCharacters(8)}`

const Filled = pipe(string(), nonEmpty())
const Id = fallback(optional(Filled), undefined)
const Time = fallback(Filled, nowIso)

const ChatAgentSchema = pipe(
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

const ChatSessionSchema = pipe(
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

export const AgentChatStateSchema = pipe(
  object({
    version: literal(1),
    agents: listOfRecords(AGENT_CHAT_STORE_KEY, ChatAgentSchema),
    sessions: listOfRecords(AGENT_CHAT_STORE_KEY, ChatSessionSchema),
  }),
  transform((state) => ({
    ...state,
    agents: joinAgents(state.agents),
    sessions: state.sessions.toSorted((one, other) => compareTexts(other.updatedAt, one.updatedAt)),
  })),
)
export type AgentChatState = InferOutput<typeof AgentChatStateSchema>

export const createDefaultAgentStore = (): AgentChatState => ({
  version: 1,
  agents: getBuiltinAgents(nowIso()),
  sessions: [],
})

const compareTexts = (one: string, other: string) => (one < other ? -1 : Number(one > other))

/** The agents of this version first, each known since its first day, then the person's own. */
function joinAgents(stored: readonly ChatAgent[]): ChatAgent[] {
  const agents = new Map(getBuiltinAgents(nowIso()).map((agent) => [agent.id, agent]))
  for (const agent of stored) {
    const builtin = agents.get(agent.id)
    if (agent.kind === 'custom') agents.set(agent.id, agent)
    else if (builtin) agents.set(agent.id, { ...builtin, createdAt: agent.createdAt })
  }
  return [...agents.values()]
}
