import { ask, askListening } from '@/services/prompts/answers'
import { describeNotSaved } from '@/ui/saving'
import { observable } from '@/utils/observable'

/**
 * Replies that are on their way. Each belongs to its talk and goes on when the screen closes. Its words are followed in
 * memory; the place where the messages are kept, often one large text, takes them along now and then.
 */

export type Reply<Message> = {
  /** What has arrived. It stays after the end only when its place has refused it. */
  message?: Message
  failure?: unknown
  /** Ends the request; missing once it has ended. */
  stop?: () => void
}

export type MessagePlace<Message> = {
  /** Answers whether the message was kept. */
  add: (talkId: string, message: Message) => Promise<boolean>
  /** Takes the further words of a message that was added. */
  update: (talkId: string, message: Message) => void
}

type ReplyRequest<Message> = {
  /** Makes the message, still empty, when its first words arrive. */
  begin: () => Message
  writePrompt: () => Promise<string>
  /** What the console says before the error of a failed request. */
  label: string
  /** What belongs to the end of a reply, before it counts as ended; without words it has no message. */
  conclude?: (end: { message?: Message; failure?: unknown; isStopped: boolean }) => Promise<void>
}

const UPDATE_MS = 500
const REFUSED = describeNotSaved('这条回复还在这里，可以再试一次。')

/** The replies of one kind of talk, whose messages are kept in the given place. */
export function repliesKeptIn<Message extends { content: string }>(place: MessagePlace<Message>) {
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

    /** Forgets how the last reply went; one that still runs is ended. */
    end(talkId: string) {
      get(talkId)?.stop?.()
      set(talkId, undefined)
    },

    /** Has a talk answered. While it is, further requests for the same talk do nothing. */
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
        // Whoever ended it knows why it ended.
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

    /** Keeps a reply that was refused before; answers whether there is none left outside. */
    async keepRefused(talkId: string): Promise<boolean> {
      const message = get(talkId)?.message
      if (!message) return true
      if (!(await place.add(talkId, message))) return false
      set(talkId, undefined)
      return true
    },
  }
}

/** Keeps a message with its first words, then twice a second at most, and before the page is hidden. */
function keepArriving<Message>(place: MessagePlace<Message>, talkId: string) {
  let newest: Message | undefined
  let added: Promise<boolean> | undefined
  let timer: ReturnType<typeof setTimeout> | undefined
  const update = () => {
    clearTimeout(timer)
    timer = undefined
    if (newest) place.update(talkId, newest)
  }
  // The key-value store writes its last changes when it hears of the same event, after those who capture it.
  const beforeHiding = () => document.hidden && update()
  document.addEventListener('visibilitychange', beforeHiding, { capture: true })
  addEventListener('pagehide', update, { capture: true })
  return {
    take(message: Message) {
      newest = message
      if (added) timer ??= setTimeout(update, UPDATE_MS)
      else added = place.add(talkId, message)
    },
    /** Answers whether the message is in its place, or there was none. */
    async finish(): Promise<boolean> {
      update()
      document.removeEventListener('visibilitychange', beforeHiding, { capture: true })
      removeEventListener('pagehide', update, { capture: true })
      return !newest || (await added) || place.add(talkId, newest)
    },
  }
}

/** A talk with the reply that arrives: its place follows from some way behind. */
export function joinArriving<Message extends { id: string }>(
  messages: readonly Message[],
  arriving: Message | undefined,
): readonly Message[] {
  if (!arriving) return messages
  const isKept = messages.some(({ id }) => id === arriving.id)
  return isKept ? messages.map((message) => (message.id === arriving.id ? arriving : message)) : [...messages, arriving]
}
