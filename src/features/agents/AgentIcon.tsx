import { DEFAULT_AGENT_ICON } from '@/services/agents/chatRecords'
import { drawnSize } from '@/ui/textSize'

type AgentIconProps = { agentId?: string; icon?: string; size: number }

/** The sign of an agent wherever it is named. */
export const AgentIcon = ({ icon, size }: AgentIconProps) => (
  <span aria-hidden className="flex-none leading-none" style={{ fontSize: drawnSize(size) }}>
    {icon || DEFAULT_AGENT_ICON}
  </span>
)
