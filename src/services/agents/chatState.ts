/** All agents and chats, stored as one record. */

import { type InferOutput, literal, object, pipe, transform } from 'valibot'
import { listOfRecords } from '@/platform/storedValue'
import { compareTexts } from '@/utils/lists'
import { getBuiltinAgents } from './builtinAgents'
import { AGENT_CHAT_STORE_KEY, type ChatAgent, ChatAgentSchema, ChatSessionSchema, nowIso } from './chatRecords'

export const AgentChatStateSchema = pipe(
  object({
    version: literal(1),
    agents: listOfRecords(AGENT_CHAT_STORE_KEY, ChatAgentSchema),
    sessions: listOfRecords(AGENT_CHAT_STORE_KEY, ChatSessionSchema),
  }),
  transform((state) => ({
    ...state,
    agents: joinAgents(state.agents),
    sessions: state.sessions.toSorted((a, b) => compareTexts(b.updatedAt, a.updatedAt)),
  })),
)
export type AgentChatState = InferOutput<typeof AgentChatStateSchema>

export const createDefaultAgentStore = (): AgentChatState => ({
  version: 1,
  agents: getBuiltinAgents(nowIso()),
  sessions: [],
})

/** The built-in agents of this version with their stored creation time, followed by the user's own. */
function joinAgents(stored: readonly ChatAgent[]): ChatAgent[] {
  const agents = new Map(getBuiltinAgents(nowIso()).map((agent) => [agent.id, agent]))
  for (const agent of stored) {
    const builtin = agents.get(agent.id)
    if (agent.kind === 'custom') agents.set(agent.id, agent)
    else if (builtin) agents.set(agent.id, { ...builtin, createdAt: agent.createdAt })
  }
  return [...agents.values()]
}
