import { MessageCircle, Plus, Trash2, X } from 'lucide-react'
import { formatChatTime } from '@/blocks/chat/MessageList'
import type { ChatSession } from '@/services/agents/chatRecords'
import { Button, IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { ModalLayer } from '@/ui/Modal'
import { announce } from '@/ui/notices'
import { LongRows, Row, RowText } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { AgentIcon } from '../AgentIcon'
import { getTopic } from './attachment'
import type { Conversation } from './useConversation'

type SessionDrawerProps = { conversation: Conversation; onClose: () => void }

/** All chats, most recently changed first. */
export function SessionDrawer({ conversation, onClose }: SessionDrawerProps) {
  const { sessions, startNewSession } = conversation
  const begin = () => {
    void startNewSession()
    onClose()
  }
  return (
    <ModalLayer label="历史会话" onDismiss={onClose}>
      <div className="drawer">
        <div className="flex items-start justify-between">
          <div>
            <h2 className="page-title">历史会话</h2>
            <p className="nums text-faint text-micro">{sessions.length} SESSIONS</p>
          </div>
          <IconButton icon={Plus} label="新建会话" className="at-edge" onClick={begin} />
        </div>
        {sessions.length === 0 ? (
          <EmptyState emblem="谈" heading="暂无历史会话">
            <Button onClick={begin}>开始新对话</Button>
          </EmptyState>
        ) : (
          <div className="mt-3">
            <LongRows
              items={sessions}
              draw={(session) => (
                <SessionRow key={session.id} session={session} conversation={conversation} onClose={onClose} />
              )}
            />
          </div>
        )}
      </div>
      <IconButton icon={X} label="关闭历史会话" className="drawer-close" onClick={onClose} />
    </ModalLayer>
  )
}

type SessionRowProps = SessionDrawerProps & { session: ChatSession }

function SessionRow({ session, conversation: { agents, show, remove }, onClose }: SessionRowProps) {
  const { id, title, agentId, messages, updatedAt } = session
  const agent = agents.find((known) => known.id === agentId)
  // A question handed to an agent is in two chats, which differ only by their icons.
  const agentName = agent?.name ?? '没有智能体'
  const question = messages.find(({ role }) => role === 'user')
  const [day] = formatChatTime(updatedAt).split(' ')
  const open = () => {
    show(id)
    onClose()
  }
  const askToRemove = async () => {
    if (await askToDelete('确定删除该对话会话吗？', title)) {
      remove(id)
      announce('已删除')
    }
  }
  return (
    <Row as="li">
      <button type="button" className="flex min-w-0 flex-1 items-center gap-3 text-left" onClick={open}>
        {agent ? (
          <AgentIcon agentId={agent.id} icon={agent.icon} size={20} />
        ) : (
          <MessageCircle size={20} className="flex-none text-soft" />
        )}
        <RowText written note={`${day} · ${question ? getTopic(question.content) : '无预览内容'}`}>
          {title}
        </RowText>
        <span className="sr-only">{agentName}</span>
      </button>
      <IconButton icon={Trash2} size={18} label={`删除会话 ${title}，${agentName}`} onClick={askToRemove} />
    </Row>
  )
}
