import { Check, Copy, FileText, Heart, ListPlus, MoveUpRight, RotateCw, Star } from 'lucide-react'
import { memo, type ReactNode, useMemo, useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { HelpInDanger } from '@/blocks/chat/HelpInDanger'
import { MessageList, OwnMessage, ReplyMessage } from '@/blocks/chat/MessageList'
import { joinArriving } from '@/blocks/chat/replies'
import { copyText } from '@/platform/clipboard'
import type { ChatAgent, ChatMessage, ChatSession } from '@/services/agents/chatRecords'
import { describeFailure } from '@/services/failures'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { useStored } from '@/ui/hooks/useStored'
import { alertDialog, toast } from '@/ui/notices'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { alertIfNotSaved } from '@/ui/saving'
import { WaitingLine } from '@/ui/states'
import { tintStyle } from '@/ui/tint'
import { AgentIcon } from '../AgentIcon'
import { getTopic, splitAttachment } from './attachment'
import { addFavorite, favorites, likes, toggleLike } from './messageFeedback'
import { isPermissionCard, readPermissionCard } from './permission'
import { type ReplyItem, readReply, separateTitles } from './replyItems'
import { TaskSheet } from './TaskSheet'
import type { Conversation } from './useConversation'

type ChatMessagesProps = { session: ChatSession; conversation: Conversation }

/** The messages of a chat. Below them: recommended agents, a waiting line, or an error with a retry button. */
export function ChatMessages({ session, conversation }: ChatMessagesProps) {
  const { agents, agent, reply, isReplying, needsPermission, isUnanswered, answerPermission } = conversation
  const messages = useMemo(() => joinArriving(session.messages, reply?.message), [session.messages, reply?.message])
  const newestReply = messages.findLast((message) => message.role === 'assistant' && !isPermissionCard(message))

  const draw = (message: ChatMessage, index: number) => {
    if (message.role === 'user') return <Question key={message.id} message={message} />
    if (isPermissionCard(message)) {
      const isOpen = needsPermission && !isReplying && index === messages.length - 1
      return <PermissionCard key={message.id} message={message} onAnswer={isOpen ? answerPermission : undefined} />
    }
    const previous = messages[index - 1]
    return (
      <AgentReply
        key={message.id}
        message={message}
        agent={agents.find(({ id }) => id === message.agentId)}
        question={previous?.role === 'user' ? getTopic(previous.content) : undefined}
        isArriving={isReplying && message.id === reply?.message?.id}
        activeConversation={message === newestReply && !isReplying ? conversation : undefined}
      />
    )
  }
  return (
    <MessageList messages={messages} draw={draw}>
      {!agent && !isReplying && !needsPermission && <AgentOffer conversation={conversation} />}
      {isReplying && !reply?.message && <WaitingLine text="智能体正在思考…" />}
      {(reply?.failure !== undefined || isUnanswered) && (
        <article className="ai" style={tintStyle('cinnabar')}>
          {reply ? (
            <AiFailure failure={reply.failure} fallback="请求失败" />
          ) : (
            <p className="text-soft">还没有得到回复。</p>
          )}
          <Button small icon={RotateCw} className="mt-3" onClick={conversation.retry}>
            重试
          </Button>
        </article>
      )}
    </MessageList>
  )
}

const Question = memo(({ message: { content, createdAt } }: { message: ChatMessage }) => {
  const { text, file } = splitAttachment(content)
  return (
    <>
      <OwnMessage createdAt={createdAt}>
        {text.trim() && <p className="whitespace-pre-wrap">{text}</p>}
        {file && (
          <p className="mt-2 text-right">
            <span className="file">
              <FileText size={18} className="flex-none" />
              <span className="truncate">{file.name}</span>
              <small>{file.type.toUpperCase()}</small>
            </span>
          </p>
        )}
      </OwnMessage>
      <HelpInDanger text={text} />
    </>
  )
})

type AgentReplyProps = {
  message: ChatMessage
  agent: ChatAgent | undefined
  /** The user's message just before the reply. */
  question: string | undefined
  isArriving: boolean
  /** Only for the newest reply, which offers next steps. */
  activeConversation: Conversation | undefined
}

/** Memoised, so that earlier messages don't re-render while a reply streams. */
const AgentReply = memo(({ message, agent, question, isArriving, activeConversation }: AgentReplyProps) => {
  const { content, createdAt } = message
  // Not in `NextSteps`, which is hidden while a reply arrives, and shown again if that fails.
  const [doneIds, setDoneIds] = useState<readonly string[]>([])
  const { items, body } = activeConversation ? readReply(content) : { items: [], body: content }
  return (
    <>
      <ReplyMessage by={<AgentName agent={agent} />} createdAt={createdAt} isArriving={isArriving}>
        <div className="ai-text" data-streaming={isArriving || undefined}>
          <ContentRenderer content={separateTitles(body)} format="markdown" lineBreaks />
        </div>
        {!isArriving && <MessageActions message={message} question={question} />}
      </ReplyMessage>
      {activeConversation && items.length > 0 && (
        <NextSteps
          items={items}
          doneIds={doneIds}
          onDone={({ id }) => setDoneIds((earlier) => [...earlier, id])}
          conversation={activeConversation}
        />
      )}
    </>
  )
})

const AgentName = ({ agent }: { agent: ChatAgent | undefined }) => (
  <>
    <AgentIcon agentId={agent?.id} icon={agent?.icon} size={16} />
    {agent?.name ?? '智能体'}
  </>
)

function MessageActions({ message, question }: Pick<AgentReplyProps, 'message' | 'question'>) {
  const isLiked = Object.hasOwn(useStored(likes), message.id)
  const isFavorite = useStored(favorites).some(({ id }) => id === message.id)
  const copy = async () => {
    if (await copyText(message.content)) toast('已复制')
  }
  const save = async () => {
    try {
      if (await alertIfNotSaved(addFavorite(message, question))) toast('已收藏')
    } catch (error) {
      void alertDialog(describeFailure(error))
    }
  }
  return (
    <div className="-mb-3 -ml-[14px] flex">
      <IconButton icon={Copy} size={18} label="复制" onClick={copy} />
      <IconButton
        icon={Star}
        size={18}
        label="收藏"
        aria-pressed={isFavorite}
        className={isFavorite ? 'fill-gold text-gold' : ''}
        onClick={save}
      />
      <IconButton
        icon={Heart}
        size={18}
        label="点赞"
        aria-pressed={isLiked}
        className={isLiked ? 'fill-current text-cinnabar' : ''}
        onClick={() => void toggleLike(message.id)}
      />
    </div>
  )
}

type PermissionCardProps = { message: ChatMessage; onAnswer?: (isAllowed: boolean) => void }

const PermissionCard = ({ message, onAnswer }: PermissionCardProps) => (
  <Panel as="section">
    <h2 className="font-display font-semibold text-heading">需要访问你的数据</h2>
    <p className="mt-2 whitespace-pre-line text-small text-soft">{readPermissionCard(message)}</p>
    {onAnswer && (
      <Buttons className="mt-4">
        <Button onClick={() => onAnswer(false)}>暂不授权</Button>
        <Button kind="primary" onClick={() => onAnswer(true)}>
          允许访问并继续
        </Button>
      </Buttons>
    )}
  </Panel>
)

type NextStepsProps = {
  items: readonly ReplyItem[]
  /** The ids of items that the user has already asked or added. */
  doneIds: readonly string[]
  onDone: (item: ReplyItem) => void
  conversation: Conversation
}

/** The tasks, suggestions and follow-up questions of the newest reply. */
function NextSteps({ items, doneIds, onDone, conversation: { needsPermission, send } }: NextStepsProps) {
  const [task, setTask] = useState<ReplyItem>()
  const ask = async (item: ReplyItem) => {
    if (await send(item.text)) onDone(item)
  }
  const ofKind = (kind: ReplyItem['kind']) => items.filter((item) => item.kind === kind)
  return (
    <>
      <StepGroup title="可执行任务" items={ofKind('task')}>
        {(item) => (
          <Row
            as="button"
            key={item.id}
            disabled={needsPermission || doneIds.includes(item.id)}
            onClick={() => setTask(item)}
          >
            <RowText>{item.text}</RowText>
            {doneIds.includes(item.id) ? (
              <Check size={18} className="text-jade" />
            ) : (
              <ListPlus size={18} className="text-soft" />
            )}
          </Row>
        )}
      </StepGroup>
      <StepGroup title="具体建议" items={ofKind('suggestion')}>
        {(item) => (
          <Row key={item.id}>
            <RowText>{item.text}</RowText>
          </Row>
        )}
      </StepGroup>
      <StepGroup title="猜你想问" items={ofKind('question')}>
        {(item) => (
          <Row
            as="button"
            key={item.id}
            disabled={needsPermission || doneIds.includes(item.id)}
            onClick={() => ask(item)}
          >
            <RowText>{item.text}</RowText>
            <MoveUpRight size={18} className="text-faint" />
          </Row>
        )}
      </StepGroup>
      {task && <TaskSheet text={task.text} onClose={() => setTask(undefined)} onAdded={() => onDone(task)} />}
    </>
  )
}

type StepGroupProps = { title: string; items: readonly ReplyItem[]; children: (item: ReplyItem) => ReactNode }

const StepGroup = ({ title, items, children }: StepGroupProps) =>
  items.length > 0 && (
    <section>
      <h2 className="text-faint text-label">{title}</h2>
      <Rows>{items.map(children)}</Rows>
    </section>
  )

/** Offers agents if the chat has none, or if its agent was deleted. */
function AgentOffer({ conversation: { agents, recommendations, handOff } }: { conversation: Conversation }) {
  const builtin = agents.filter(({ kind }) => kind === 'system')
  const offered = recommendations.length > 0 ? recommendations : builtin.map((agent) => ({ agent, matched: [] }))
  return (
    <section>
      <h2 className="font-display font-semibold text-heading">
        <span role="status">{recommendations.length > 0 ? '推荐智能体' : '选择智能体继续'}</span>
      </h2>
      <p className="mt-1 text-small text-soft">选择后将创建新会话，并基于你刚才的问题生成回复</p>
      <Rows className="mt-2">
        {offered.map(({ agent, matched }) => (
          <Row as="button" key={agent.id} onClick={() => handOff(agent.id)}>
            <AgentIcon agentId={agent.id} icon={agent.icon} size={22} />
            <RowText note={agent.description}>{agent.name}</RowText>
            <span className="text-label text-soft">{matched.length > 0 ? `匹配：${matched.join('、')}` : '使用'}</span>
          </Row>
        ))}
      </Rows>
    </section>
  )
}
