import { AgentChatMemory } from '@/services/agents/agentChatMemory'
import type { TreeHollowMemory } from '@/services/prompts/treeHollow'
import { firstCharacters } from '@/utils/characters'
import { isErrorReply, type TreeHollowMessage, type TreeHollowSession } from './sessions'

/** Stores the messages of all chats, to find earlier ones that are related to a new one. */
export const treeHollowContextStore = new AgentChatMemory('tree_hollow_context_db')

const RELATED_MESSAGES = 3
const EMOTIONS = ['焦虑', '开心', '难过', '压力', '孤独', '迷茫', '治愈']
/** The first characters of a message serve as its keyword. */
const KEYWORD_LENGTH = 5
/** Shorter messages, such as 好的, have no keyword. */
const MIN_LENGTH_WITH_KEYWORD = 3
const MAX_KEYWORDS = 10

/** Only logs errors, as the chat also works without its memory. */
export const remember = (sessionId: string, message: TreeHollowMessage) =>
  void treeHollowContextStore
    .saveMessage(sessionId, message)
    .catch((error) => console.warn('Failed to save message to tree hollow memory:', error))

export const forgetSession = (sessionId: string) =>
  void treeHollowContextStore
    .deleteSessionMessages(sessionId)
    .catch((error) => console.warn('Failed to delete messages from tree hollow memory:', error))

/** The last `limit` messages of a chat, preceded by the older ones that are most similar to the new text. */
export async function getContext({ id, messages }: TreeHollowSession, text: string, limit = 10) {
  const conversation = messages.filter((message) => !isErrorReply(message))
  const recent = conversation.slice(-limit)
  const related = conversation.length > limit ? await findRelated(id, text, recent) : []
  return {
    history: [...related.toSorted((a, b) => a.timestamp - b.timestamp), ...recent],
    memory: extractMemory([...recent, ...related]),
  }
}

async function findRelated(sessionId: string, text: string, recent: readonly TreeHollowMessage[]) {
  try {
    return await treeHollowContextStore.searchRelatedMessages(text, {
      sessionId,
      excludeMessageIds: recent.map((message) => message.id),
      limit: RELATED_MESSAGES,
      // The most similar ones are useful, however weak the similarity.
      minSimilarity: 0,
    })
  } catch (error) {
    console.warn('Failed to search tree hollow memory:', error)
    return []
  }
}

export function extractMemory(messages: readonly Pick<TreeHollowMessage, 'content'>[]): TreeHollowMemory {
  const texts = messages.map(({ content }) => content)
  const emotions = texts.flatMap((text) => EMOTIONS.filter((emotion) => text.includes(emotion)))
  const keywords = texts
    .filter((text) => text.length >= MIN_LENGTH_WITH_KEYWORD)
    .map((text) => firstCharacters(text, KEYWORD_LENGTH))
  return { emotions: [...new Set(emotions)], keywords: [...new Set(keywords)].slice(0, MAX_KEYWORDS) }
}
