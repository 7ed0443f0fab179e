import { ChevronRight, Star } from 'lucide-react'
import { Suspense, use, useState } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { mentionsDanger } from '@/blocks/chat/danger'
import { agentChats } from '@/services/agents/agentChatStore'
import { rankAgentsForText } from '@/services/agents/rankAgents'
import { describeFailure } from '@/services/failures'
import { savedContent } from '@/services/knowledge/savedContent'
import { buildFollowUpPrompt } from '@/services/search/followUpPrompt'
import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { alertDialog } from '@/ui/notices'
import { Row, RowText } from '@/ui/rows'
import { alertIfNotSaved } from '@/ui/saving'
import { AgentIcon } from '../AgentIcon'
import type { NavigateAction } from './searchIndex'
import type { AskedQuestion } from './useSearchAnswer'

const TITLE = 'AI 答案'
const SUBTITLE = '基于你的资料与应用内数据生成'
const HINT = '输入问题并点击“提问”，答案会显示在这里。'
const WAITING = '正在生成答案…'
const LOCAL_TEXTS = { idle: HINT, waiting: WAITING, failed: '' }

type SearchAnswerProps = {
  question: AskedQuestion | undefined
  reading: AiAnswer<string>
  onOpen: (action: NavigateAction) => void
}

export function SearchAnswer({ question, reading, onOpen }: SearchAnswerProps) {
  if (!question) {
    return (
      <section className="ai">
        <h3 className="font-display font-semibold text-heading">{TITLE}</h3>
        <p className="text-faint text-micro">{SUBTITLE}</p>
        <p className="mt-3 text-small text-soft">{HINT}</p>
      </section>
    )
  }
  const { answer, status } = reading
  return (
    <AiPanel
      title={TITLE}
      subtitle={SUBTITLE}
      reading={reading}
      local={LOCAL_TEXTS[status]}
      waiting={WAITING}
      fallback="AI 请求失败"
    >
      {status !== 'waiting' && (
        <Suspense>
          <References found={question.references} />
        </Suspense>
      )}
      {status === 'idle' && answer && (
        <NextSteps key={answer} question={question.text} answer={answer} onOpen={onOpen} />
      )}
    </AiPanel>
  )
}

/** Lists the knowledge base entries that were sent with the question. */
function References({ found }: { found: AskedQuestion['references'] }) {
  const hits = use(found)
  if (hits.length === 0) return null
  const names = [...new Set(hits.map(({ collectionName }) => collectionName))]
  return (
    <div className="mt-4 border-line border-t pt-3 text-small text-soft wrap-anywhere">
      <p>
        引用知识库：{names.join('、')} ({hits.length} 条记录)
      </p>
      <ol className="mt-1 text-faint">
        {hits.map(({ entry }, index) => (
          <li key={entry.id}>
            [{index + 1}] {entry.primaryKey}
          </li>
        ))}
      </ol>
    </div>
  )
}

type NextStepsProps = { question: string; answer: string; onOpen: SearchAnswerProps['onOpen'] }

/** Saves the answer, or continues in a chat with the best matching agent. No agent if the question mentions danger. */
function NextSteps({ question, answer, onOpen }: NextStepsProps) {
  const { agents } = useStored(agentChats)
  const [saving, setSaving] = useState<'busy' | 'done'>()
  const [first] = mentionsDanger(question) ? [] : rankAgentsForText(`${question}\n${answer}`, agents)
  // If no word matched, the agent was found only because its prompt contains the same headings as the answer.
  const agent = first?.matched.length ? first.agent : undefined

  const save = async () => {
    setSaving('busy')
    try {
      const isSaved = await alertIfNotSaved(savedContent.add(question, answer))
      setSaving(isSaved ? 'done' : undefined)
    } catch (error) {
      setSaving(undefined)
      void alertDialog(describeFailure(error))
    }
  }
  const continueInChat = (agentId: string) =>
    onOpen({
      type: 'navigate',
      id: 'agent_chat',
      params: { agentId, seedText: buildFollowUpPrompt({ query: question, aiAnswer: answer }) },
    })
  return (
    <div className="mt-4">
      <Button small icon={Star} disabled={saving !== undefined} onClick={save}>
        {saving === 'done' ? '已收藏' : '收藏'}
      </Button>
      {agent && (
        <Row as="button" className="mt-3 border-line border-t" onClick={() => continueInChat(agent.id)}>
          <AgentIcon agentId={agent.id} icon={agent.icon} size={22} />
          <RowText note="与该智能体继续对话">{agent.name}</RowText>
          <ChevronRight size={18} className="text-faint" />
        </Row>
      )}
    </div>
  )
}
