/**
 * Replies that are being generated. Each belongs to a chat, and continues when the screen closes. Its text grows in
 * memory, and is saved only every few seconds: all chats may be stored in one text, which grows for years.
 */

import { ask, askListening } from '@/services/prompts/answers'
import { describeNotSaved } from '@/ui/saving'
import { observable } from '@/utils/observable'

export type Reply<Message> = {
  /** The reply as far as it has arrived. Still set after the end only if it could not be saved. */
  message?: Message
  failure?: unknown
  /** Cancels the request; `undefined` once it has ended. */
  stop?: () => void
}

export type MessageStore<Message> = {
  /** Resolves to `false` if the message could not be saved. */
  add: (chatId: string, message: Message) => Promise<boolean>
  /** Updates the text of a message that was added. */
  update: (chatId: string, message: Message) => void
}

type ReplyRequest<Message> = {
  /** Creates the message, still without text, when the first piece arrives. */
  createMessage: () => Message
  writePrompt: () => Promise<string>
  /** Logged before the error if the request fails. */
  label: string
  /** Runs before the reply counts as ended. `message` is `undefined` if no text has arrived. */
  conclude?: (end: { message?: Message; failure?: unknown; isStopped: boolean }) => Promise<void>
}

const SAVE_INTERVAL_MS = 5000
/** A phone may end a hidden application without notice. */
const HIDDEN_SAVE_INTERVAL_MS = 500
const NOT_SAVED = describeNotSaved('这条回复还在这里，可以再试一次。')

/** Manages the replies of one kind of chat, whose messages are stored in `store`. */
export function createReplies<Message extends { content: string }>(store: MessageStore<Message>) {
  const replies = observable<ReadonlyMap<string, Reply<Message>>>(new Map())
  const get = (chatId: string | undefined) => replies.read().get(chatId ?? '')
  const set = (chatId: string, reply: Reply<Message> | undefined) =>
    replies.change((current) => {
      const changed = new Map(current)
      if (reply) changed.set(chatId, reply)
      else changed.delete(chatId)
      return changed
    })

  return {
    get,
    subscribe: replies.subscribe,

    /** Cancels the running reply of a chat, and clears its last failure. */
    end(chatId: string) {
      get(chatId)?.stop?.()
      set(chatId, undefined)
    },

    /** Requests a reply for a chat. Does nothing while another one for the same chat is running. */
    async request(chatId: string, { createMessage, writePrompt, label, conclude }: ReplyRequest<Message>) {
      if (get(chatId)?.stop) return
      const controller = new AbortController()
      const { signal } = controller
      const saver = createMessageSaver(store, chatId)
      const stop = () => {
        // If the chat is now deleted, undo restores it as it was saved.
        saver.update()
        controller.abort()
      }
      const isCurrent = () => get(chatId)?.stop === stop
      let message: Message | undefined
      let failure: unknown
      const onPiece = (piece: string) => {
        if (signal.aborted) return
        message ??= createMessage()
        message = { ...message, content: message.content + piece }
        if (!message.content.trim()) return
        set(chatId, { message, stop })
        saver.save(message)
      }
      set(chatId, { stop })
      try {
        const prompt = await writePrompt()
        signal.throwIfAborted()
        const answer = await askListening({ onPiece, signal }, () => ask({ prompt, label }))
        // The pieces may also contain what the model thought before its answer.
        if (message && answer) {
          message = { ...message, content: answer }
          saver.save(message)
        }
      } catch (error) {
        // A cancelled request is not reported as a failure.
        if (!signal.aborted) failure = error
      }

      const isSaved = await saver.finish()
      if (!isCurrent()) return
      if (!isSaved) return set(chatId, { message, failure: new Error(NOT_SAVED) })
      const arrived = message?.content.trim() ? message : undefined
      try {
        await conclude?.({ message: arrived, failure, isStopped: signal.aborted })
      } catch (error) {
        failure ??= error
      }
      if (isCurrent()) set(chatId, failure === undefined ? undefined : { failure })
    },

    /** Retries saving a reply that could not be saved. Resolves to `false` if that fails again. */
    async retrySaving(chatId: string): Promise<boolean> {
      const message = get(chatId)?.message
      if (!message) return true
      if (!(await store.add(chatId, message))) return false
      set(chatId, undefined)
      return true
    },
  }
}

/** Saves a message when its first piece arrives, then every few seconds, and before the page is hidden. */
function createMessageSaver<Message>(store: MessageStore<Message>, chatId: string) {
  let newest: Message | undefined
  let added: Promise<boolean> | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  const update = () => {
    clearTimeout(timer)
    timer = undefined
    if (newest) store.update(chatId, newest)
  }
  // In the capture phase, so before the key-value store handles the same events and saves its last changes.
  const updateIfHidden = () => document.hidden && update()
  document.addEventListener('visibilitychange', updateIfHidden, { capture: true })
  addEventListener('pagehide', update, { capture: true })
  return {
    update,
    save(message: Message) {
      newest = message
      if (added) timer ??= setTimeout(update, document.hidden ? HIDDEN_SAVE_INTERVAL_MS : SAVE_INTERVAL_MS)
      else added = store.add(chatId, message)
    },
    /** Retries if the message could not be added; resolves to `false` if that fails again. */
    async finish(): Promise<boolean> {
      update()
      document.removeEventListener('visibilitychange', updateIfHidden, { capture: true })
      removeEventListener('pagehide', update, { capture: true })
      return !newest || (await added) || store.add(chatId, newest)
    },
  }
}

/** The messages of a chat with the newest text of the arriving reply, which is saved only now and then. */
export function joinArriving<Message extends { id: string }>(
  messages: readonly Message[],
  arriving: Message | undefined,
): readonly Message[] {
  if (!arriving) return messages
  const isListed = messages.some(({ id }) => id === arriving.id)
  return isListed
    ? messages.map((message) => (message.id === arriving.id ? arriving : message))
    : [...messages, arriving]
}
