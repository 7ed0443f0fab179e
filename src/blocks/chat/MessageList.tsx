import { type ReactNode, useState } from 'react'
import { WhenNear } from '@/ui/AfterFirstPaint'
import { useStickToBottom } from './useStickToBottom'
import './chat.css'

const GROUP = 20

type MessageListProps<Message> = {
  /** The oldest first. */
  messages: readonly Message[]
  /** Draws one, in an `OwnMessage` or a `ReplyMessage`, with its id as the key. */
  draw: (message: Message, index: number) => ReactNode
  /** What comes below the newest message. */
  children?: ReactNode
}

/** The messages of one talk; another talk is another list, with a key of its own. */
export function MessageList<Message>({ messages, draw, children }: MessageListProps<Message>) {
  const end = useStickToBottom(messages.length)
  return (
    <div className="talk pt-5">
      <Groups messages={messages} draw={draw} />
      {children}
      <div ref={end} />
    </div>
  )
}

/** A talk opens at its end; what lies far above is drawn when the person scrolls there. */
function Groups<Message>({ messages, draw }: MessageListProps<Message>) {
  const [firstDrawn] = useState(() => Math.floor(Math.max(0, messages.length - GROUP) / GROUP) * GROUP)
  const earlier = Array.from({ length: firstDrawn / GROUP }, (_, group) => group * GROUP)
  const drawFrom = (start: number, end?: number) =>
    messages.slice(start, end).map((message, index) => draw(message, start + index))
  return (
    <>
      {earlier.map((start) => (
        <WhenNear key={start} room="120rem">
          {drawFrom(start, start + GROUP)}
        </WhenNear>
      ))}
      {drawFrom(firstDrawn)}
    </>
  )
}

type OwnMessageProps = { createdAt?: string; children: ReactNode }

/** What the person said. */
export const OwnMessage = ({ createdAt, children }: OwnMessageProps) => (
  <div className="mine">
    <p className="by">
      我<ChatTime time={createdAt} />
    </p>
    {children}
  </div>
)

type ReplyMessageProps = OwnMessageProps & {
  /** Who speaks. */
  by: ReactNode
  isArriving?: boolean
}

/** What was said to the person. */
export const ReplyMessage = ({ by, createdAt, isArriving = false, children }: ReplyMessageProps) => (
  <article className="ai" aria-busy={isArriving}>
    <p className="by">
      {by}
      {isArriving ? <span>正在回答</span> : <ChatTime time={createdAt} />}
    </p>
    {children}
  </article>
)

const ChatTime = ({ time }: { time: string | undefined }) => time && <time dateTime={time}>{formatChatTime(time)}</time>

// Made once: a talk shows many times, and each making of a format takes longer than the rest of its message.
const TIME = new Intl.DateTimeFormat(undefined, {
  month: 'numeric',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
})

/** The day and the minute, as the phone writes them. */
export function formatChatTime(time: string): string {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? time : TIME.format(date)
}
