import { type ReactNode, useRef, useState } from 'react'
import { WhenNear } from '@/ui/AfterFirstPaint'
import { useOnChange } from '@/ui/hooks/useOnChange'
import { announce } from '@/ui/notices'
import { createDateFormat } from '@/utils/dateFormat'
import { useStickToBottom } from './useStickToBottom'
import './chat.css'

const GROUP_SIZE = 20

type MessageListProps<Message> = {
  /** The oldest first. */
  messages: readonly Message[]
  /** Renders a message as an `OwnMessage` or a `ReplyMessage`, with its id as the key. */
  draw: (message: Message, index: number) => ReactNode
  /** Shown below the newest message. */
  children?: ReactNode
}

/** The messages of one chat. Give the list of each chat its own `key`, so that it opens at its end. */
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

/**
 * A chat opens at its end, with the newest 20 to 39 messages. The groups above are rendered when the user scrolls near
 * them.
 */
function Groups<Message>({ messages, draw }: MessageListProps<Message>) {
  const [firstRendered] = useState(
    () => Math.floor(Math.max(0, messages.length - GROUP_SIZE) / GROUP_SIZE) * GROUP_SIZE,
  )
  const earlierGroups = Array.from({ length: firstRendered / GROUP_SIZE }, (_, group) => group * GROUP_SIZE)
  const drawFrom = (start: number, end?: number) =>
    messages.slice(start, end).map((message, index) => draw(message, start + index))
  return (
    <>
      {earlierGroups.map((start) => (
        <WhenNear key={start} room="120rem">
          {drawFrom(start, start + GROUP_SIZE)}
        </WhenNear>
      ))}
      {drawFrom(firstRendered)}
    </>
  )
}

type OwnMessageProps = { createdAt?: string; children: ReactNode }

/** A message from the user. */
export const OwnMessage = ({ createdAt, children }: OwnMessageProps) => (
  <div className="mine">
    <p className="by">
      我<ChatTime time={createdAt} />
    </p>
    {children}
  </div>
)

type ReplyMessageProps = OwnMessageProps & {
  /** The name of the sender. */
  by: ReactNode
  isArriving?: boolean
}

/** A message to the user. */
export function ReplyMessage({ by, createdAt, isArriving = false, children }: ReplyMessageProps) {
  const article = useRef<HTMLElement>(null)
  const wasArriving = useRef(false)
  // Once and completely: as a live region, the message would be read again with each part that arrives.
  useOnChange(isArriving, () => {
    // biome-ignore lint/performance/useDomNodeTextContent: the text content has no pauses between paragraphs.
    if (wasArriving.current) announce(article.current?.innerText ?? '')
    wasArriving.current = isArriving
  })
  return (
    <article ref={article} className="ai" aria-busy={isArriving}>
      <div className="by">
        <h2 className="flex items-center gap-[6px]">{by}</h2>
        {isArriving ? <span>正在回答</span> : <ChatTime time={createdAt} />}
      </div>
      {children}
    </article>
  )
}

const ChatTime = ({ time }: { time: string | undefined }) => time && <time dateTime={time}>{formatChatTime(time)}</time>

const formatTime = createDateFormat(undefined, {
  month: 'numeric',
  day: 'numeric',
  hour: '2-digit',
  minute: '2-digit',
  hourCycle: 'h23',
})

/** Day and time in the phone's own format, without the year. Returns an invalid time unchanged. */
export function formatChatTime(time: string): string {
  const date = new Date(time)
  return Number.isNaN(date.getTime()) ? time : formatTime(date)
}
