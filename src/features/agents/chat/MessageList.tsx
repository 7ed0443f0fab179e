import { Check, Copy, FileText, Heart, ListPlus, MoveUpRight, RotateCw, Star } from 'lucide-react'
import { memo, type ReactNode, useEffect, useEffectEvent, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { copyText } from '@/platform/clipboard'
import type { ChatAgent, ChatMessage, ChatSession } from '@/services/agents/chatRecords'
import { describeFailure } from '@/services/failures'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { ContentRenderer } from '@/ui/ContentRenderer'
import { useStored } from '@/ui/hooks/useStored'
import { WhenNear } from '@/ui/Later'
import { toast } from '@/ui/notices'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { WaitingLine } from '@/ui/states'
import { tintStyle } from '@/ui/tint'
import { AgentIcon } from '../AgentIcon'
import { getTopic, splitAttachment } from './attachment'
import { addFavorite, favorites, likes, toggleLike } from './messageFeedback'
import { isPermissionCard, readPermissionCard } from './permission'
import { type ReplyItem, readReply, setTitlesApart } from './replyItems'
import { TaskSheet } from './TaskSheet'
import { formatChatTime } from './transcript'
import type { Conversation } from './useConversation'

const GROUP = 20

type TalkProps = { session: ChatSession; conversation: Conversation }

/** The messages of one session, and below them what comes next. */
export function MessageList({ session, conversation }: TalkProps) {
  const { agents, agent, reply, isReplying, isWaiting, isUnanswered, answerPermission } = conversation
  const messages = useMemo(() => joinArriving(session.messages, reply?.message), [session.messages, reply?.message])
  const newestReply = messages.findLast((message) => message.role === 'assistant' && !isPermissionCard(message))
  const end = useEndInView(messages.length)

  const draw = (message: ChatMessage, index: number) => {
    if (message.role === 'user') return <OwnMessage key={message.id} message={message} />
    if (isPermissionCard(message)) {
      const isOpen = isWaiting && !isReplying && index === messages.length - 1
      return <PermissionCard key={message.id} message={message} onAnswer={isOpen ? answerPermission : undefined} />
    }
    const before = messages[index - 1]
    return (
      <AgentMessage
        key={message.id}
        message={message}
        agent={agents.find(({ id }) => id === message.agentId)}
        question={before?.role === 'user' ? getTopic(before.content) : undefined}
        isArriving={isReplying && message.id === reply?.message?.id}
        goesOn={message === newestReply && !isReplying ? conversation : undefined}
      />
    )
  }
  return (
    <div className="talk pt-5">
      <Groups messages={messages} draw={draw} />
      {!agent && !isReplying && !isWaiting && <AgentOffer conversation={conversation} />}
      {isReplying && !reply?.message && <WaitingLine text="智能体正在思考…" />}
      {(reply?.failure !== undefined || isUnanswered) && (
        <article className="ai" style={tintStyle('cinnabar')}>
          {reply ? (
            <AiFailure failure={reply.failure} otherwise="请求失败" />
          ) : (
            <p className="text-soft">还没有得到回复。</p>
          )}
          <Button small icon={RotateCw} className="mt-3" onClick={conversation.retry}>
            重试
          </Button>
        </article>
      )}
      <div ref={end} />
    </div>
  )
}

/** The store follows a reply that arrives from some way behind. */
function joinArriving(messages: readonly ChatMessage[], arriving: ChatMessage | undefined): readonly ChatMessage[] {
  if (!arriving) return messages
  const isStored = messages.some(({ id }) => id === arriving.id)
  return isStored
    ? messages.map((message) => (message.id === arriving.id ? arriving : message))
    : [...messages, arriving]
}

/**
 * A talk opens at its end. Each new message, its further words and the keyboard move it on, until the message's first
 * line is at the top. Once the person has scrolled, it stays where they read until the next message.
 */
function useEndInView(count: number) {
  const end = useRef<HTMLDivElement>(null)
  const leftAt = useRef<number>(undefined)
  const showEnd = (isNew: boolean) => {
    const page = end.current?.closest('.overflow-y-auto')
    if (!page) return
    const { scrollTop, clientHeight, scrollHeight } = page
    const isFirst = leftAt.current === undefined
    const hasScrolled = scrollTop !== leftAt.current && scrollTop + clientHeight < scrollHeight - 1
    if (hasScrolled && !isNew && !isFirst) return
    const newest = [...page.querySelectorAll('.by')].at(-1)
    const room = newest ? newest.getBoundingClientRect().top - page.getBoundingClientRect().top : 0
    end.current?.scrollIntoView({ block: 'end' })
    if (!isFirst) page.scrollTop = Math.min(page.scrollTop, scrollTop + Math.max(room, 0))
    leftAt.current = page.scrollTop
  }
  useLayoutEffect(() => showEnd(false))
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new message is shown.
  useLayoutEffect(() => showEnd(true), [count])
  const onResize = useEffectEvent(() => showEnd(false))
  useEffect(() => {
    addEventListener('resize', onResize)
    return () => removeEventListener('resize', onResize)
  }, [])
  return end
}

type GroupsProps = { messages: readonly ChatMessage[]; draw: (message: ChatMessage, index: number) => ReactNode }

/** A talk opens at its end; what lies far above is drawn when the person scrolls there. */
function Groups({ messages, draw }: GroupsProps) {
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

const OwnMessage = memo(({ message: { content, createdAt } }: { message: ChatMessage }) => {
  const { text, file } = splitAttachment(content)
  return (
    <div className="mine">
      <p className="by">
        我<time dateTime={createdAt}>{formatChatTime(createdAt)}</time>
      </p>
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
    </div>
  )
})

type AgentMessageProps = {
  message: ChatMessage
  agent: ChatAgent | undefined
  /** What was asked just before. */
  question: string | undefined
  isArriving: boolean
  /** The talk that goes on from here; missing for all but its newest reply. */
  goesOn: Conversation | undefined
}

/** While a reply arrives, the texts before it are not drawn anew with each of its words. */
const AgentMessage = memo(({ message, agent, question, isArriving, goesOn }: AgentMessageProps) => {
  const { content, createdAt } = message
  const [marked, setMarked] = useState<readonly string[]>([])
  const { items, body } = goesOn ? readReply(content) : { items: [], body: content }
  return (
    <>
      <article className="ai" aria-busy={isArriving}>
        <p className="by">
          <AgentIcon agentId={agent?.id} icon={agent?.icon} size={16} />
          {agent?.name ?? '智能体'}
          {isArriving ? <span>正在回答</span> : <time dateTime={createdAt}>{formatChatTime(createdAt)}</time>}
        </p>
        <div className="ai-text" data-streaming={isArriving || undefined}>
          <ContentRenderer content={setTitlesApart(body)} format="markdown" lineBreaks />
        </div>
        {!isArriving && <MessageActions message={message} question={question} />}
      </article>
      {goesOn && items.length > 0 && (
        <NextSteps
          items={items}
          marked={marked}
          onMark={({ id }) => setMarked((earlier) => [...earlier, id])}
          conversation={goesOn}
        />
      )}
    </>
  )
})

function MessageActions({ message, question }: Pick<AgentMessageProps, 'message' | 'question'>) {
  const isLiked = Object.hasOwn(useStored(likes), message.id)
  const isFavorite = useStored(favorites).some(({ id }) => id === message.id)
  const copy = async () => {
    if (await copyText(message.content)) toast('已复制')
  }
  const save = async () => {
    try {
      await addFavorite(message, question)
      toast('已收藏')
    } catch (error) {
      toast(describeFailure(error), { tone: 'warning' })
    }
  }
  return (
    <div className="-mb-3 -ml-3.5 flex">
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
  /** The ids of those that were taken up. */
  marked: readonly string[]
  onMark: (item: ReplyItem) => void
  conversation: Conversation
}

/** What the newest reply offers to go on with. */
function NextSteps({ items, marked, onMark, conversation: { isWaiting, send } }: NextStepsProps) {
  const [task, setTask] = useState<ReplyItem>()
  const ask = async (item: ReplyItem) => {
    if (await send(item.text)) onMark(item)
  }
  const ofKind = (kind: ReplyItem['kind']) => items.filter((item) => item.kind === kind)
  return (
    <>
      <StepGroup title="可执行任务" items={ofKind('task')}>
        {(item) => (
          <Row as="button" key={item.id} disabled={isWaiting || marked.includes(item.id)} onClick={() => setTask(item)}>
            <RowText>{item.text}</RowText>
            {marked.includes(item.id) ? (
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
          <Row as="button" key={item.id} disabled={isWaiting || marked.includes(item.id)} onClick={() => ask(item)}>
            <RowText>{item.text}</RowText>
            <MoveUpRight size={18} className="text-faint" />
          </Row>
        )}
      </StepGroup>
      {task && <TaskSheet text={task.text} onClose={() => setTask(undefined)} onAdded={() => onMark(task)} />}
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

/** For a talk that belongs to no agent, or to one that is gone. */
function AgentOffer({ conversation: { agents, recommendations, handOff } }: { conversation: Conversation }) {
  const builtin = agents.filter(({ kind }) => kind === 'system')
  const offered = recommendations.length > 0 ? recommendations : builtin.map((agent) => ({ agent, matched: [] }))
  return (
    <section>
      <h2 className="font-display font-semibold text-heading">
        {recommendations.length > 0 ? '推荐智能体' : '选择智能体继续'}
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
