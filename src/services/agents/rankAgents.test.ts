import { expect, test } from 'vitest'
import { getBuiltinAgents } from './builtinAgents'
import { rankAgentsForText } from './rankAgents'

test.each([
  // 2 for any match, 10 for an equal keyword, 4 each for the description and a part of the system prompt.
  ['风水', [['agent_fengshui_master', 2 + 10 + 4 + 4, ['风水']]]],
  // Two equal keywords, in the order in which the agent lists them.
  ['卧室怎么布局比较好？', [['agent_fengshui_master', 2 + 10 + 10, ['布局', '卧室']]]],
  ['  ', []],
  ['你 好', []],
])('ranks the agents that match "%s"', (text, expected) => {
  const found = rankAgentsForText(text, getBuiltinAgents(''))
  expect(found.map(({ agent, score, matched }) => [agent.id, score, matched])).toEqual(expected)
})
