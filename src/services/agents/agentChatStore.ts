export type AgentChatStats = { topAgents: { agentId: string; count: number }[] }

/** Stands in for the store of the chats with agents: there are none yet. */
export const agentChatStore = {
  getStats: (): AgentChatStats => ({ topAgents: [] }),
}
