import { Check } from 'lucide-react'
import { Modal } from '@/ui/Modal'
import { Row, Rows, RowText } from '@/ui/rows'
import { AgentIcon } from '../AgentIcon'
import type { Conversation } from './useConversation'

type AgentChooserProps = { conversation: Conversation; onClose: () => void }

export const AgentChooser = ({ conversation: { agents, agent: current, handOff }, onClose }: AgentChooserProps) => (
  <Modal title="选择智能体" onClose={onClose}>
    <Rows>
      {agents.map(({ id, icon, name, description }) => (
        <Row
          as="button"
          key={id}
          aria-current={id === current?.id || undefined}
          onClick={() => {
            onClose()
            void handOff(id)
          }}
        >
          <AgentIcon agentId={id} icon={icon} size={24} />
          <RowText note={description}>{name}</RowText>
          {id === current?.id && <Check size={18} className="text-(--accent)" />}
        </Row>
      ))}
    </Rows>
  </Modal>
)
