import { expect, test } from 'vitest'
import { agentChatStore } from '@/services/agents/agentChatStore'
import { rankAgentsForText } from '@/services/agents/rankAgents'
import { buildStarterQuestions } from './starterQuestions'

test('each starter question is offered to the agent that it calls by name', () => {
  const agents = agentChatStore.getAgents()
  const questions = buildStarterQuestions(agents)
  expect(new Set(questions).size).toBe(15)
  for (const question of questions) {
    const called = agents.find(({ name }) => question.includes(name))
    expect(rankAgentsForText(question, agents)[0]?.agent.name, question).toBe(called?.name)
  }
})
