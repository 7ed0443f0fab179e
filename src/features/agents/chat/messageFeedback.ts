import { fallback, literal, object, optional, record, string } from 'valibot'
import { saveRecord, storedList, storedValue } from '@/platform/storedValue'
import { type ChatMessage, nowIso } from '@/services/agents/chatRecords'
import { savedContent } from '@/services/knowledge/savedContent'

/** The ids of the messages that the user likes. */
export const likes = storedValue<Record<string, true>>(
  'solvane_agent_likes_v1',
  record(string(), literal(true)),
  () => ({}),
)

/** The newest first. */
export const favorites = storedList(
  'solvane_agent_favorites_v1',
  object({
    id: string(),
    content: string(),
    agentId: fallback(optional(string()), undefined),
    createdAt: fallback(string(), ''),
  }),
)

export const toggleLike = (id: string) =>
  likes.change(({ [id]: isLiked, ...others }) => (isLiked ? others : { ...others, [id]: true }))

/**
 * Also adds the reply to the saved answers. Resolves to `false` if saving fails. Rejects with a message for the user if
 * these are full.
 */
export async function addFavorite({ id, content, agentId }: ChatMessage, query = '智能体对话'): Promise<boolean> {
  const isAnswerSaved =
    savedContent.isSaved(query, content) || (await savedContent.add(query, content, agentId ? [agentId] : []))
  if (!isAnswerSaved) return false
  const isFavorite = favorites.read().some((favorite) => favorite.id === id)
  return isFavorite || saveRecord(favorites, { id, content, agentId, createdAt: nowIso() })
}
