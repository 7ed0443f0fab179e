import { Copy, MessageCircle, Pencil, Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { copyText } from '@/platform/clipboard'
import { agentChatStore, agentChats } from '@/services/agents/agentChatStore'
import type { ChatAgent } from '@/services/agents/chatRecords'
import { Button, IconButton } from '@/ui/buttons'
import { askToDelete } from '@/ui/deletion'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { toast } from '@/ui/notices'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { Spoken } from '@/ui/Spoken'
import { compareTexts } from '@/utils/lists'
import { AgentIcon } from '../AgentIcon'
import { AgentSheet } from './AgentSheet'

const MAX_SHOWN_KEYWORDS = 8

/** Built-in agents first, then custom ones, most recently changed first. */
const sortAgents = (agents: readonly ChatAgent[]) => [
  ...agents.filter(({ kind }) => kind === 'system'),
  ...agents.filter(({ kind }) => kind === 'custom').sort((a, b) => compareTexts(b.updatedAt, a.updatedAt)),
]

type AgentManagerProps = { onChat: (agentId: string) => void }

/** Lists all agents to start a chat with them. Custom agents can be created, edited and deleted. */
export function AgentManager({ onChat }: AgentManagerProps) {
  const { agents } = useStored(agentChats)
  const [sheet, setSheet] = useState<{ agent?: ChatAgent }>()
  return (
    <section className="pt-6">
      <SectionHead title="智能体管理">
        <Button kind="link" icon={Plus} onClick={() => setSheet({})}>
          创建
        </Button>
      </SectionHead>
      <Rows as="ul">
        {sortAgents(agents).map((agent) => (
          <AgentEntry key={agent.id} agent={agent} onEdit={() => setSheet({ agent })} onChat={() => onChat(agent.id)} />
        ))}
      </Rows>
      {sheet && <AgentSheet agent={sheet.agent} onClose={() => setSheet(undefined)} />}
    </section>
  )
}

type AgentEntryProps = { agent: ChatAgent; onEdit: () => void; onChat: () => void }

function AgentEntry({ agent, onEdit, onChat }: AgentEntryProps) {
  const { id, kind, name, icon, description, keywords, systemPrompt } = agent
  const isCustom = kind === 'custom'
  const shownKeywords = keywords.slice(0, MAX_SHOWN_KEYWORDS)
  const copy = async () => {
    if (await copyText(systemPrompt)) toast('已复制到剪切板')
  }
  const remove = async () => {
    if ((await askToDelete(`确定删除智能体「${name}」吗？`)) && agentChatStore.removeCustomAgent(id)) toast('已删除')
  }
  return (
    <Row as="li" className="items-start pt-4 pb-1">
      <AgentIcon agentId={id} icon={icon} size={28} />
      <div className="min-w-0 flex-[1_1_calc(10em*var(--text-zoom))]">
        <h3 className="flex flex-wrap items-center gap-x-2 gap-y-1">
          <span className="min-w-0 break-words">{name}</span>
          <Chip line>{isCustom ? '自定义' : '系统'}</Chip>
        </h3>
        <p className={`mt-0.5 text-label text-soft ${isCustom ? 'truncate' : ''}`}>{description}</p>
        <p className="mt-2.5 flex flex-wrap gap-1.5">
          <Spoken text={shownKeywords.join('、')}>
            {shownKeywords.map((keyword) => (
              <Chip key={keyword}>
                <span className="whitespace-normal break-all leading-snug">{keyword}</span>
              </Chip>
            ))}
          </Spoken>
        </p>
        <div className="-ml-3 flex flex-wrap items-center">
          <IconButton icon={Copy} size={18} label={`复制提示词 ${name}`} onClick={copy} />
          {isCustom && <IconButton icon={Pencil} size={18} label={`编辑智能体 ${name}`} onClick={onEdit} />}
          {isCustom && <IconButton icon={Trash2} size={18} label={`删除智能体 ${name}`} onClick={remove} />}
          <Button kind="link" icon={MessageCircle} className="ml-auto" aria-label={`对话 ${name}`} onClick={onChat}>
            对话
          </Button>
        </div>
      </div>
    </Row>
  )
}
