/**
 * Replies that are being generated. Each belongs to a chat, and continues when the screen closes. Its text grows in
 * memory, and is saved only twice a second, as all messages of a chat are often stored in one large text.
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

export type MessagePlace<Message> = {
  /** Resolves to `false` if the message could not be saved. */
  add: (talkId: string, message: Message) => Promise<boolean>
  /** Updates the text of a message that was added. */
  update: (talkId: string, message: Message) => void
}

type ReplyRequest<Message> = {
  /** Creates the message, still without text, when the first piece arrives. */
  begin: () => Message
  writePrompt: () => Promise<string>
  /** Logged before the error if the request fails. */
  label: string
  /** Runs before the reply counts as ended. `message` is `undefined` if no text has arrived. */
  conclude?: (end: { message?: Message; failure?: unknown; isStopped: boolean }) => Promise<void>
}

const UPDATE_MS = 500
const REFUSED = describeNotSaved('这条回复还在这里，可以再试一次。')

/** Manages the replies of one kind of chat, whose messages are stored in `place`. */
export function createReplies<Message extends { content: string }>(place: MessagePlace<Message>) {
  const replies = observable<ReadonlyMap<string, Reply<Message>>>(new Map())
  const get = (talkId: string | undefined) => replies.read().get(talkId ?? '')
  const set = (talkId: string, reply: Reply<Message> | undefined) =>
    replies.change((current) => {
      const changed = new Map(current)
      if (reply) changed.set(talkId, reply)
      else changed.delete(talkId)
      return changed
    })

  return {
    get,
    subscribe: replies.subscribe,

    /** Cancels the running reply of a chat, and clears its last failure. */
    end(talkId: string) {
      get(talkId)?.stop?.()
      set(talkId, undefined)
    },

    /** Requests a reply for a chat. Does nothing while another one for the same chat is running. */
    async request(talkId: string, { begin, writePrompt, label, conclude }: ReplyRequest<Message>) {
      if (get(talkId)?.stop) return
      const ending = new AbortController()
      const { signal } = ending
      const stop = () => ending.abort()
      const keeper = keepArriving(place, talkId)
      const isCurrent = () => get(talkId)?.stop === stop
      let message: Message | undefined
      let failure: unknown
      const onPiece = (piece: string) => {
        if (signal.aborted) return
        message ??= begin()
        message = { ...message, content: message.content + piece }
        if (!message.content.trim()) return
        set(talkId, { message, stop })
        keeper.take(message)
      }
      set(talkId, { stop })
      try {
        const prompt = await writePrompt()
        signal.throwIfAborted()
        await askListening({ onPiece, signal }, () => ask({ prompt, label }))
      } catch (error) {
        // A cancelled request is not reported as a failure.
        if (!signal.aborted) failure = error
      }

      const isKept = await keeper.finish()
      if (!isCurrent()) return
      if (!isKept) return set(talkId, { message, failure: new Error(REFUSED) })
      const arrived = message?.content.trim() ? message : undefined
      try {
        await conclude?.({ message: arrived, failure, isStopped: signal.aborted })
      } catch (error) {
        failure ??= error
      }
      if (isCurrent()) set(talkId, failure === undefined ? undefined : { failure })
    },

    /** Retries saving a reply that could not be saved. Resolves to `false` if that fails again. */
    async retrySaving(talkId: string): Promise<boolean> {
      const message = get(talkId)?.message
      if (!message) return true
      if (!(await place.add(talkId, message))) return false
      set(talkId, undefined)
      return true
    },
  }
}

/** Saves a message when its first piece arrives, then at most twice a second, and before the page is hidden. */
function keepArriving<Message>(place: MessagePlace<Message>, talkId: string) {
  let newest: Message | undefined
  let added: Promise<boolean> | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  const update = () => {
    clearTimeout(timer)
    timer = undefined
    if (newest) place.update(talkId, newest)
  }
  // In the capture phase, so before the key-value store handles the same events and saves its last changes.
  const beforeHiding = () => document.hidden && update()
  document.addEventListener('visibilitychange', beforeHiding, { capture: true })
  addEventListener('pagehide', update, { capture: true })
  return {
    take(message: Message) {
      newest = message
      if (added) timer ??= setTimeout(update, UPDATE_MS)
      else added = place.add(talkId, message)
    },
    /** Resolves to `false` if the message could not be saved. */
    async finish(): Promise<boolean> {
      update()
      document.removeEventListener('visibilitychange', beforeHiding, { capture: true })
      removeEventListener('pagehide', update, { capture: true })
      return !newest || (await added) || place.add(talkId, newest)
    },
  }
}

/** The messages of a chat with the newest text of the arriving reply, which is saved only now and then. */
export function joinArriving<Message extends { id: string }>(
  messages: readonly Message[],
  arriving: Message | undefined,
): readonly Message[] {
  if (!arriving) return messages
  const isKept = messages.some(({ id }) => id === arriving.id)
  return isKept ? messages.map((message) => (message.id === arriving.id ? arriving : message)) : [...messages, arriving]
}
