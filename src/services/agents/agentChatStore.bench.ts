import { agentChatStore } from './agentChatStore'
import type { ChatMessage, ChatSession } from './chatRecords'

const TIME = '2026-12-23T01:00:00.000Z'
const messages: ChatMessage[] = Array.from({ length: 2000 }, (_, index) => ({
  id: `m${index}`,
  role: index % 2 === 0 ? 'user' : 'assistant',
  content: '半夜醒又手脚凉，常和睡前受寒、晚饭太饱有关。'.repeat(8),
  createdAt: TIME,
  agentId: 'agent_tcm_physician',
}))
const session = { id: 's', title: '睡眠', createdAt: TIME, updatedAt: TIME, messages } as ChatSession
void agentChatStore.save({ ...agentChatStore.load(), sessions: [session] })

let updates = 0

export const benchmarks = {
  'updates of a streamed reply among 2,000 messages': {
    operations: 1,
    run: () => {
      // Another text each time, like a growing reply.
      updates += 1
      agentChatStore.updateMessageContent('s', 'm1999', '好'.repeat(updates % 500))
    },
  },
}
