import { RefreshCw } from 'lucide-react'
import { useState } from 'react'
import { agentChats, computeChatStats } from '@/services/agents/agentChatStore'
import type { UserProfile } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { Facts } from '@/ui/Facts'
import { useClock } from '@/ui/hooks/useClock'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { Row, Rows, RowText } from '@/ui/rows'
import { AgentIcon } from '../AgentIcon'
import { likes } from './messageFeedback'
import { buildStarterQuestions } from './starterQuestions'
import type { Conversation } from './useConversation'

/** `until` is an hour of the day. */
const GREETINGS = [
  { until: 5, words: '夜深了' },
  { until: 11, words: '早上好' },
  { until: 13, words: '中午好' },
  { until: 18, words: '下午好' },
  { until: 24, words: '晚上好' },
]
const greet = (now: Date) => GREETINGS.find(({ until }) => now.getHours() < until)!.words
const MAX_SHOWN_QUESTIONS = 5

type WelcomeProps = { profile: UserProfile; conversation: Conversation }

/** Shown in a chat without messages: statistics, recommended agents and starter questions. */
export function Welcome({ profile, conversation: { agents, recommendations, send, handOff } }: WelcomeProps) {
  const greeting = useClock(greet)
  const [questions, setQuestions] = useState(() => buildStarterQuestions(agents))
  const likeCount = Object.keys(useStored(likes)).length
  const { sessionCount, messageCount, topAgents } = computeChatStats(useStored(agentChats))
  const favorite = agents.find(({ id }) => id === topAgents[0]?.agentId)
  return (
    <div className="pt-8">
      <h2 className="font-display font-semibold text-title">
        {greeting}，{profile.nickname.trim() || '朋友'} ✨
      </h2>
      <p className="mt-1 flex flex-wrap items-center gap-2 text-small text-soft">
        愿你每天都精神焕发
        <Chip line>Live Data</Chip>
      </p>
      <Facts
        className="mt-6"
        facts={[
          { name: '累计会话', value: sessionCount },
          { name: '消息总数', value: messageCount },
          { name: '获得点赞', value: likeCount, unit: '♥' },
        ]}
      />
      <p className="mt-5 flex flex-wrap items-center gap-2 text-small text-soft">
        最常对话
        {favorite ? (
          <span className="flex items-center gap-1.5 text-paper">
            <AgentIcon agentId={favorite.id} icon={favorite.icon} size={16} />
            {favorite.name}
          </span>
        ) : (
          <span>暂无数据</span>
        )}
      </p>
      {recommendations.length > 0 && (
        <section className="mt-section">
          <SectionHead title="推荐智能体" />
          <Rows>
            {recommendations.map(({ agent, matched }) => (
              <Row as="button" key={agent.id} onClick={() => handOff(agent.id)}>
                <AgentIcon agentId={agent.id} icon={agent.icon} size={22} />
                <RowText note={matched.join('、')}>{agent.name}</RowText>
              </Row>
            ))}
          </Rows>
        </section>
      )}
      <section className="mt-section">
        <SectionHead title="建议问题">
          <Button kind="link" icon={RefreshCw} onClick={() => setQuestions(buildStarterQuestions(agents))}>
            换一批
          </Button>
        </SectionHead>
        <Rows>
          {questions.slice(0, MAX_SHOWN_QUESTIONS).map((question) => (
            <Row as="button" key={question} onClick={() => void send(question)}>
              <RowText>{question}</RowText>
            </Row>
          ))}
        </Rows>
      </section>
    </div>
  )
}
