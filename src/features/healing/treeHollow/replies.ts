import { createReplies } from '@/blocks/chat/replies'
import { buildTreeHollowPrompt } from '@/services/prompts/treeHollow'
import { getContext, remember } from './memory'
import {
  addReply,
  changeMessages,
  createMessage,
  findLastUserMessage,
  getSession,
  isErrorReply,
  type TreeHollowMessage,
  type TreeHollowSession,
} from './sessions'
import type { TreeHollowStyle } from './styles'

const ERROR_TEXT = '晚风似乎走得有点远，让我再听一次...🍃'

/** The AI replies that are arriving, have failed or could not be saved, by session id. */
export const replies = createReplies<TreeHollowMessage>({
  add: addReply,
  update: (sessionId, changed) =>
    void changeMessages(sessionId, (messages) =>
      messages.map((message) => (message.id === changed.id ? changed : message)),
    ),
})

/** Saves a reply that could not be saved before. Resolves to `false` if that fails again. */
export async function retrySavingReply(sessionId: string): Promise<boolean> {
  const message = replies.get(sessionId)?.message
  const isSaved = await replies.retrySaving(sessionId)
  if (isSaved && message) remember(sessionId, message)
  return isSaved
}

/** Requests a reply to the last user message, also as a retry. Does nothing while a reply is arriving. */
export async function requestReply(sessionId: string, style: TreeHollowStyle) {
  const session = getSession(sessionId)
  const newest = session && findLastUserMessage(session)
  if (!session || !newest || replies.get(sessionId)?.stop) return
  remember(sessionId, newest)
  await replies.request(sessionId, {
    createMessage: () => {
      // Runs when the new reply begins to arrive: until then, the message about the failed one stays.
      void changeMessages(sessionId, withoutLastError)
      return createMessage('assistant', '')
    },
    writePrompt: () => writePrompt(session, newest.content, style),
    label: 'Failed to get AI response:',
    async conclude({ message, failure, isStopped }) {
      if (message && failure === undefined) return remember(sessionId, message)
      if (isStopped) return
      await changeMessages(sessionId, (messages) => [
        ...withoutLastError(messages.filter(({ id }) => id !== message?.id)),
        createMessage('error', ERROR_TEXT),
      ])
    },
  })
}

const withoutLastError = (messages: TreeHollowMessage[]) =>
  messages.slice(0, messages.findLastIndex((message) => !isErrorReply(message)) + 1)

async function writePrompt(session: TreeHollowSession, text: string, { prompt, name }: TreeHollowStyle) {
  const { history, memory } = await getContext(session, text)
  return `${buildTreeHollowPrompt(prompt, name, history, memory)}\n\n用户最新倾诉：${text}`
}
