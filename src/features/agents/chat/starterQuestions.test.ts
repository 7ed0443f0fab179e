import { expect, test } from 'vitest'
import { agentChatStore } from '@/services/agents/agentChatStore'
import { rankAgentsForText } from '@/services/agents/rankAgents'
import { buildStarterQuestions } from './starterQuestions'

test('the best match for each starter question is the agent that it names', () => {
  const agents = agentChatStore.getAgents()
  const questions = buildStarterQuestions(agents)
  expect(new Set(questions).size).toBe(15)
  for (const question of questions) {
    const called = agents.find(({ name }) => question.includes(name))
    expect(rankAgentsForText(question, agents)[0]?.agent.name, question).toBe(called?.name)
  }
})

test('inserts the name of an agent as it is, even with a dollar sign', () => {
  const agents = agentChatStore.getAgents().map((agent) => ({ ...agent, name: 'A$&B$$' }))
  for (const question of buildStarterQuestions(agents)) expect(question).toContain('A$&B$$')
})
