import { RotateCw } from 'lucide-react'
import { memo, type ReactNode } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { MessageList, OwnMessage, ReplyMessage } from '@/blocks/chat/MessageList'
import { joinArriving } from '@/blocks/chat/replies'
import { Button } from '@/ui/buttons'
import { CopyButton } from '@/ui/CopyButton'
import { WaitingLine } from '@/ui/states'
import { tintStyle } from '@/ui/tint'
import { findLastUserMessage, isErrorReply, type TreeHollowMessage, type TreeHollowSession } from './sessions'
import type { TreeHollow } from './useTreeHollow'

type ChatMessagesProps = { session: TreeHollowSession; treeHollow: TreeHollow }

/** The messages of a chat, with a retry button if the last reply is missing or could not be saved. */
export function ChatMessages({
  session,
  treeHollow: { style, reply, isReplying, isSending, retry },
}: ChatMessagesProps) {
  const messages = joinArriving(session.messages, reply?.message)
  const last = messages.at(-1)
  const newest = findLastUserMessage(session)
  const failure = reply?.failure
  const canRetry = !isReplying && !isSending
  const retryPart = (
    <>
      {failure !== undefined && <AiFailure failure={failure} className="mt-2" />}
      <Button small icon={RotateCw} className="mt-3" onClick={retry}>
        重试
      </Button>
    </>
  )
  /** The last message has no reply, for example because the user stopped it, or the reply could not be saved. */
  const lacksReply = canRetry && last && !isErrorReply(last) && (last.role === 'user' || failure !== undefined)
  const draw = (message: TreeHollowMessage) => {
    if (message.role === 'user') {
      return <UserMessage key={message.id} message={message} isNewest={message === newest} />
    }
    const by = `树洞 · ${style.name}`
    if (!isErrorReply(message)) {
      const isArriving = isReplying && message.id === reply?.message?.id
      return <Answer key={message.id} message={message} by={by} isArriving={isArriving} />
    }
    return (
      <ErrorTint key={message.id}>
        <ReplyMessage by={by} createdAt={message.createdAt}>
          <p>{message.content}</p>
          {message === last && canRetry && retryPart}
        </ReplyMessage>
      </ErrorTint>
    )
  }
  return (
    <MessageList messages={messages} draw={draw}>
      {isReplying && !reply?.message && <WaitingLine text="树洞正在听…" />}
      {lacksReply && (
        <ErrorTint>
          <article className="ai">
            {failure === undefined && <p className="text-soft">还没有得到回复。</p>}
            {retryPart}
          </article>
        </ErrorTint>
      )}
    </MessageList>
  )
}

const ErrorTint = ({ children }: { children: ReactNode }) => <div style={tintStyle('cinnabar')}>{children}</div>

type UserMessageProps = { message: TreeHollowMessage; isNewest: boolean }

/** Shows emergency numbers if the message mentions danger. For the newest one, `Composer` shows them. */
const UserMessage = memo(({ message: { content, createdAt }, isNewest }: UserMessageProps) => (
  <>
    <OwnMessage createdAt={createdAt}>
      <p className="whitespace-pre-wrap">{content}</p>
    </OwnMessage>
    {!isNewest && <HelpInDanger text={content} />}
  </>
))

type AnswerProps = { message: TreeHollowMessage; by: string; isArriving: boolean }

const Answer = memo(({ message: { content, createdAt }, by, isArriving }: AnswerProps) => (
  <ReplyMessage by={by} createdAt={createdAt} isArriving={isArriving}>
    <div className="ai-text" data-streaming={isArriving || undefined}>
      <div className="markdown">
        {content.split(/\n+/).map((paragraph, index) => (
          <p key={index}>{paragraph}</p>
        ))}
      </div>
    </div>
    {!isArriving && <CopyButton text={content} className="-mb-3" />}
  </ReplyMessage>
))
