import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import * as keyValueStore from '@/platform/keyValueStore'
import { agentChatStore } from './agentChatStore'
import { AGENT_CHAT_STORE_KEY } from './chatRecords'

const { resetStoreForTests, readText, storedKeys, writeText } = keyValueStore
beforeEach(resetStoreForTests)
afterEach(() => vi.restoreAllMocks())

const store = (state: object) => void writeText(AGENT_CHAT_STORE_KEY, JSON.stringify({ version: 1, ...state }))
const AGENT = { id: 'mine', kind: 'custom', name: '旅伴', systemPrompt: '你是旅伴' }

test('replaces stored built-in agents with those of this version, and keeps valid custom ones', () => {
  const old = { id: 'agent_yixue_mentor', kind: 'system', name: '旧名', systemPrompt: '旧', createdAt: '2024' }
  const retired = { ...old, id: 'agent_gone' }
  const invalid = { ...AGENT, id: 'silent', systemPrompt: '' }
  store({ agents: [old, retired, AGENT, invalid], sessions: [] })
  const agents = agentChatStore.getAgents()
  expect(agents.map(({ id }) => id)).toEqual([
    'agent_fengshui_master',
    'agent_yixue_mentor',
    'agent_astrology_witch',
    'agent_spiritual_guide',
    'agent_tcm_physician',
    'mine',
  ])
  expect(agents[1]).toMatchObject({ name: '命理贤者 · 易理', createdAt: '2024' })
})

test('removes only custom agents', () => {
  store({ agents: [AGENT], sessions: [] })
  expect(agentChatStore.removeCustomAgent('agent_yixue_mentor')).toBe(false)
  expect(agentChatStore.removeCustomAgent('mine')).toBe(true)
  expect(agentChatStore.getAgents()).toHaveLength(5)
})

test('drops an invalid message from its chat, but sets its text aside', () => {
  const message = { id: 'a', role: 'user', content: '早', createdAt: '2026-12-23T01:00:00.000Z' }
  store({ agents: [], sessions: [{ id: 's', title: '早', createdAt: '2026', messages: [{ id: 'b' }, message] }] })
  expect(agentChatStore.getSession('s')?.messages).toEqual([message])
  const aside = storedKeys().find((key) => key.startsWith('set_aside:'))
  expect(readText(aside!)).toContain('"id":"b"')
})

test('names a chat after its first message or else its agent, without splitting an emoji', async () => {
  const name = async (input: object) => (await agentChatStore.createSession(input))?.title
  expect(await name({ seedUserMessage: ` ${'一'.repeat(30)}` })).toBe('一'.repeat(24))
  expect(await name({ seedUserMessage: '👩‍🍳'.repeat(30) })).toBe('👩‍🍳'.repeat(24))
  expect(await name({ agentId: 'agent_tcm_physician' })).toBe('与本草守望 · 岐黄对话')
  expect(await name({})).toBe('新对话')
})

test('renames a chat, but not to an empty title', async () => {
  const { id } = (await agentChatStore.createSession())!
  expect([agentChatStore.renameSession(id, ' 旅行 '), agentChatStore.renameSession(id, ' ')]).toEqual([true, false])
  expect(agentChatStore.getSession(id)?.title).toBe('旅行')
})

test('a new message moves its chat to the front, and is counted for its agent and hour', async () => {
  const first = (await agentChatStore.createSession())!
  await agentChatStore.createSession()
  // Notices of the application have no agent.
  for (const agentId of ['a', 'a', 'b', undefined]) {
    await agentChatStore.appendMessage(first.id, {
      role: 'assistant',
      content: '好',
      agentId,
      createdAt: '2026-12-23T09:30:00+08:00',
    })
  }
  expect(agentChatStore.listSessions()[0]?.id).toBe(first.id)
  expect(agentChatStore.getStats()).toEqual({
    sessionCount: 2,
    messageCount: 4,
    topAgents: [
      { agentId: 'a', count: 2 },
      { agentId: 'b', count: 1 },
    ],
    activeHours: [{ hour: 9, count: 4 }],
  })
})

const AGENT_INPUT = { name: '旅伴', keywords: [], description: '', systemPrompt: '你是旅伴' }

test('undoes only what could not be saved', async () => {
  const session = (await agentChatStore.createSession())!
  const failSaving = vi.spyOn(keyValueStore, 'writeText').mockResolvedValue(false)
  expect(await agentChatStore.appendMessage(session.id, { role: 'user', content: '早' })).toBeNull()
  expect(await agentChatStore.upsertCustomAgent(AGENT_INPUT)).toBeNull()
  expect(await agentChatStore.createSession()).toBeNull()
  failSaving.mockRestore()
  expect(agentChatStore.listSessions()).toMatchObject([{ id: session.id, messages: [] }])
  expect(agentChatStore.getAgents()).toHaveLength(5)
})

test('trims the keywords of a custom agent, and drops empty and repeated ones', async () => {
  const agent = await agentChatStore.upsertCustomAgent({ ...AGENT_INPUT, keywords: [' a ', 'a', '', 'b'] })
  expect(agent?.keywords).toEqual(['a', 'b'])
})
