import { buildTreeHollowPrompt } from '@/services/prompts/treeHollow'
import { getContext, treeHollowContextStore } from './memory'
import type { TreeHollowMessage } from './sessions'

const messages = Array.from(
  { length: 2000 },
  (_, index): TreeHollowMessage => ({
    id: `msg_${index}`,
    role: index % 2 === 0 ? 'user' : 'assistant',
    content: `第${index}次开会又被点名，心里堵得慌，回家路上一直在想。`.repeat(3),
    createdAt: '2026-12-23T13:00:00.000Z',
  }),
)
const session = { id: 's', title: '开会', date: '', preview: '', messages }
const records = messages.map((message) => ({ ...message, sessionId: 's', timestamp: 0 }))
// Reading the messages from the disk is not measured.
const ignore = () => {}
const database = { addEventListener: ignore, removeEventListener: ignore, getAllFromIndex: async () => records }
Object.assign(treeHollowContextStore, { getDB: async () => database })

export const benchmarks = {
  'chat contexts found among 2,000 messages': {
    operations: 1,
    run: async () => {
      const { history, memory } = await getContext(session, '开会点名的事，我想清楚了')
      buildTreeHollowPrompt('', '', history, memory)
    },
  },
}
