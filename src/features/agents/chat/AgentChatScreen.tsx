import { Bot, History, Settings, Share } from 'lucide-react'
import { useState } from 'react'
import { joinArriving } from '@/blocks/chat/replies'
import { Avatar } from '@/blocks/profile/Avatar'
import { copyText } from '@/platform/clipboard'
import { shareText } from '@/platform/files'
import type { UpdateProfile, UserProfile } from '@/services/profile/userProfile'
import { IconButton } from '@/ui/buttons'
import { lazyPart } from '@/ui/lazyPart'
import { Modal } from '@/ui/Modal'
import { toast } from '@/ui/notices'
import { PageFrame } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { AgentIcon } from '../AgentIcon'
import { AgentChooser } from './AgentChooser'
import { ChatMessages } from './ChatMessages'
import { Composer } from './Composer'
import { SessionDrawer } from './SessionDrawer'
import { writeTranscript } from './transcript'
import { useConversation } from './useConversation'
import { Welcome } from './Welcome'

const AgentManager = lazyPart(async () => (await import('../manager/AgentManager')).AgentManager)
const ProfileEditorModal = lazyPart(
  async () => (await import('@/blocks/profile/ProfileEditorModal')).ProfileEditorModal,
)

type AgentChatScreenProps = {
  profile: UserProfile
  onUpdateProfile: UpdateProfile
  onBack: () => void
  initialAgentId?: string
  initialSeedText?: string
}

type Panel = 'sessions' | 'agents' | 'menu' | 'universe' | 'profile'

export function AgentChatScreen(props: AgentChatScreenProps) {
  const { profile, onUpdateProfile, onBack, initialAgentId, initialSeedText } = props
  const conversation = useConversation(profile, { agentId: initialAgentId, seedText: initialSeedText })
  const { agents, session, agent, reply, handOff } = conversation
  const [panel, setPanel] = useState<Panel>()
  const close = () => setPanel(undefined)
  const hasStarted = session?.messages.some(({ role }) => role === 'user')

  const exportChat = async () => {
    if (!session) return toast('没有可导出的对话', { tone: 'info' })
    const messages = [...joinArriving(session.messages, reply?.message)]
    const text = writeTranscript({ ...session, messages }, agents)
    const outcome = await shareText(session.title, text)
    if (outcome === 'missing' && (await copyText(text))) toast('已复制到剪切板')
    close()
  }
  return (
    <div className="chat flex h-full flex-col">
      <div className="min-h-0 flex-1">
        <PageFrame
          title="Solvane"
          subtitle={session?.title}
          onBack={onBack}
          fill
          actions={
            <>
              <IconButton icon={History} label="历史会话" onClick={() => setPanel('sessions')} />
              <button
                type="button"
                className="icon-btn"
                aria-label={hasStarted && agent ? `当前智能体：${agent.name}` : '选择智能体'}
                disabled={hasStarted}
                onClick={() => setPanel('agents')}
              >
                <AgentIcon agentId={agent?.id} icon={agent?.icon} size={20} />
              </button>
              <button type="button" className="icon-btn" aria-label="更多" onClick={() => setPanel('menu')}>
                <Avatar profile={profile} size={28} />
              </button>
            </>
          }
        >
          {session && (session.messages.length > 0 || reply) ? (
            <ChatMessages key={session.id} session={session} conversation={conversation} />
          ) : (
            <Welcome profile={profile} conversation={conversation} />
          )}
        </PageFrame>
      </div>
      <Composer conversation={conversation} />

      {panel === 'sessions' && <SessionDrawer conversation={conversation} onClose={close} />}
      {panel === 'agents' && <AgentChooser conversation={conversation} onClose={close} />}
      {panel === 'menu' && (
        <Modal title="更多" onClose={close}>
          <Rows>
            <Row as="button" onClick={() => setPanel('universe')}>
              <Bot size={20} className="text-soft" />
              <RowText>新增智能体</RowText>
            </Row>
            <Row as="button" onClick={exportChat}>
              <Share size={20} className="text-soft" />
              <RowText>导出当前对话</RowText>
            </Row>
            <Row as="button" onClick={() => setPanel('profile')}>
              <Settings size={20} className="text-soft" />
              <RowText>系统配置</RowText>
            </Row>
          </Rows>
        </Modal>
      )}
      {panel === 'universe' && (
        <Modal title="智能体宇宙" kind="page" onClose={close}>
          <AgentManager
            onChat={(id) => {
              close()
              void handOff(id)
            }}
          />
        </Modal>
      )}
      {panel === 'profile' && (
        <ProfileEditorModal isOpen onClose={close} profile={profile} onUpdate={onUpdateProfile} />
      )}
    </div>
  )
}
