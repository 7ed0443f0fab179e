/** The chats. They are stored only on this device. */

import { type InferOutput, nonEmpty, object, picklist, pipe, string } from 'valibot'
import { removeText, writeText } from '@/platform/keyValueStore'
import { listOfRecords, plainText, saveRecord, storedList } from '@/platform/storedValue'
import { firstCharacters } from '@/utils/characters'

const SESSIONS_KEY = 'tree_hollow_sessions_v2'
const CURRENT_KEY = 'tree_hollow_current_v2'
const TITLE_LENGTH = 10
const PREVIEW_LENGTH = 30
/**
 * Endings of the message ids, by kind. Only they distinguish an error from an answer: both have the role `assistant`,
 * and the saved record has no other field for it.
 */
const ID_ENDINGS = { user: '', assistant: '_assistant', error: '_error' }

const NonEmptyText = pipe(string(), nonEmpty())

const TreeHollowMessageSchema = object({
  id: NonEmptyText,
  role: picklist(['user', 'assistant']),
  content: string(),
  /** ISO 8601. */
  createdAt: string(),
})
export type TreeHollowMessage = InferOutput<typeof TreeHollowMessageSchema>

const TreeHollowSessionSchema = object({
  id: NonEmptyText,
  title: string(),
  /** The date of the last user message, such as 2026/1/5. */
  date: string(),
  preview: string(),
  /** Oldest first. */
  messages: listOfRecords(SESSIONS_KEY, TreeHollowMessageSchema),
})
export type TreeHollowSession = InferOutput<typeof TreeHollowSessionSchema>

/** Most recently started first. */
export const treeHollowSessions = storedList(SESSIONS_KEY, TreeHollowSessionSchema)
export const currentSessionId = plainText(CURRENT_KEY)

export const getSession = (id: string | undefined) => treeHollowSessions.read().find((session) => session.id === id)

export function showSession(id: string | undefined) {
  if (id === undefined) void removeText(CURRENT_KEY)
  else void writeText(CURRENT_KEY, id)
}

export const createMessage = (kind: keyof typeof ID_ENDINGS, content: string): TreeHollowMessage => ({
  id: `msg_${Date.now()}${ID_ENDINGS[kind]}`,
  role: kind === 'user' ? 'user' : 'assistant',
  content,
  createdAt: new Date().toISOString(),
})

/** Whether the message only says that a reply has failed. */
export const isErrorReply = ({ id }: TreeHollowMessage) => id.endsWith(ID_ENDINGS.error)

export const findLastUserMessage = ({ messages }: TreeHollowSession) => messages.findLast(({ role }) => role === 'user')

const createSession = (): TreeHollowSession => ({
  id: `session_${Date.now()}`,
  title: '新的倾诉',
  date: formatToday(),
  preview: '还没有消息...',
  messages: [],
})
const formatToday = () => new Date().toLocaleDateString('zh-CN')

/** Starts an empty chat. Resolves to `false` if saving fails. */
export async function startSession(): Promise<boolean> {
  const session = createSession()
  const isSaved = await saveRecord(treeHollowSessions, session)
  if (isSaved) showSession(session.id)
  return isSaved
}

/**
 * Adds a message of the user to a chat, or starts one with it. Resolves to the id of the chat, or to `undefined` if
 * saving fails; then nothing has changed.
 */
export async function addUserMessage(sessionId: string | undefined, text: string): Promise<string | undefined> {
  const session = getSession(sessionId) ?? createSession()
  const isSaved = await saveRecord(treeHollowSessions, {
    ...session,
    title: session.messages.length > 0 ? session.title : toTitle(text),
    date: formatToday(),
    preview: firstCharacters(text, PREVIEW_LENGTH),
    messages: [...session.messages, createMessage('user', text)],
  })
  if (!isSaved) return undefined
  if (session.id !== sessionId) showSession(session.id)
  return session.id
}

/** Resolves to `false` if saving fails. A reply to a deleted chat is dropped. */
export async function addReply(sessionId: string, message: TreeHollowMessage): Promise<boolean> {
  const session = getSession(sessionId)
  if (!session) return true
  return saveRecord(treeHollowSessions, { ...session, messages: [...session.messages, message] })
}

export const changeMessages = (sessionId: string, change: (messages: TreeHollowMessage[]) => TreeHollowMessage[]) =>
  treeHollowSessions.change((sessions) =>
    sessions.map((session) =>
      session.id === sessionId ? { ...session, messages: change(session.messages) } : session,
    ),
  )

const toTitle = (text: string) => {
  const title = firstCharacters(text, TITLE_LENGTH)
  return title === text ? title : `${title}...`
}
