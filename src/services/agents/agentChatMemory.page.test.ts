import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { aiService } from '../ai/aiService'
import { DEFAULT_USER_PROFILE } from '../profile/userProfile'
import { AGENT_MEMORY_DB_NAME, agentChatMemory } from './agentChatMemory'
import type { ChatMessage } from './chatRecords'

const message = (id: string, content: string, createdAt = '2026-12-22T21:00:00.000Z'): ChatMessage => ({
  id,
  role: 'user',
  content,
  createdAt,
})
const listAll = async () => (await agentChatMemory.getDB()).getAll('messages')
const KIMI = aiService.getCurrentModel()
const GEMINI = { ...KIMI, id: 'gemini', MODEL_NAME: 'gemini', API_KEY: 'key' }

beforeEach(async () => {
  vi.spyOn(aiService, 'getCurrentModel').mockReturnValue(KIMI)
  await deleteDatabase(AGENT_MEMORY_DB_NAME)
})
afterEach(() => vi.restoreAllMocks())

test.each([
  ['the model has no embeddings', KIMI],
  ['requests for embeddings fail', GEMINI],
])('finds related Chinese messages in other chats with the same agent, even if %s', async (_name, model) => {
  vi.spyOn(aiService, 'getCurrentModel').mockReturnValue(model)
  vi.spyOn(window, 'fetch').mockRejectedValue(new TypeError('offline'))
  await agentChatMemory.saveMessage('monday', message('1', '我最近失眠，总在凌晨三点醒来'), 'tcm')
  await agentChatMemory.saveMessage('monday', message('2', '午饭吃什么好'), 'tcm')
  await agentChatMemory.saveMessage('other', message('3', '最近失眠，凌晨三点醒来'), 'yixue')
  const search = (options: object) =>
    agentChatMemory.searchRelatedMessages('失眠好些了，不过凌晨三点还会醒', {
      agentId: 'tcm',
      minSimilarity: 0.4,
      ...options,
    })
  expect((await search({})).map(({ id }) => id)).toEqual(['1'])
  expect(await search({ excludeSessionIds: ['monday'] })).toEqual([])
})

test('with a minimum similarity of 0, ranks all messages of a chat', async () => {
  await agentChatMemory.saveMessage('monday', message('1', '午饭吃什么好'))
  await agentChatMemory.saveMessage('monday', message('2', '最近总是失眠'))
  await agentChatMemory.saveMessage('tuesday', message('3', '失眠了'))
  const found = await agentChatMemory.searchRelatedMessages('又失眠', { sessionId: 'monday', minSimilarity: 0 })
  expect(found.map(({ id }) => id)).toEqual(['2', '1'])
})

test('compares embeddings if the model provides them', async () => {
  vi.spyOn(aiService, 'getCurrentModel').mockReturnValue(GEMINI)
  vi.spyOn(aiService, 'getEmbedding').mockImplementation(async (text) => (text.includes('睡') ? [1, 0] : [0, 1]))
  await agentChatMemory.saveMessage('monday', message('1', '睡不着'))
  await agentChatMemory.saveMessage('monday', message('2', '吃不下'))
  await expect.poll(async () => (await listAll()).every(({ embedding }) => embedding)).toBe(true)
  expect(await agentChatMemory.searchRelatedMessages('几点睡')).toMatchObject([{ id: '1', similarity: 1 }])
})

test('after a profile change, updates the snapshots of messages about the user', async () => {
  const before = DEFAULT_USER_PROFILE
  const after = { ...before, nickname: '小满' }
  await agentChatMemory.saveMessage('s', message('1', '我的星座'), 'a', before)
  await agentChatMemory.saveMessage('s', message('2', '午饭'), 'a', before)
  // Saved without a profile, so it has no snapshot.
  await agentChatMemory.saveMessage('s', message('3', '我的星座'))
  await agentChatMemory.updateProfileIndex(before, after)
  const hash = agentChatMemory.computeProfileHash(after)
  expect(await listAll()).toMatchObject([
    { userProfileHash: hash, userProfileSnapshot: { nickname: '小满' } },
    { userProfileHash: hash, userProfileSnapshot: { nickname: before.nickname } },
    { id: '3' },
  ])
})

test('computes the profile hash as released versions did, whose messages contain it', () => {
  expect(agentChatMemory.computeProfileHash({ nickname: 'hello' })).toBe('1n1e4y')
})

test('deletes a chat together with messages that are still being saved, or saved later', async () => {
  const saving = agentChatMemory.saveMessage('gone', message('1', '再见'))
  await agentChatMemory.deleteSessionMessages('gone')
  await saving
  await agentChatMemory.saveMessage('gone', message('2', '还在？'))
  expect(await listAll()).toEqual([])
})

test('deletes messages that are 90 days old', async () => {
  vi.spyOn(Date, 'now').mockReturnValue(Date.parse('2026-12-23T00:00:00.000Z'))
  await agentChatMemory.saveMessage('kept', message('3', '旧', '2026-09-24T00:00:00.000Z'))
  await agentChatMemory.saveMessage('kept', message('4', '新', '2026-09-24T00:00:00.001Z'))
  expect(await agentChatMemory.cleanupOldMessages()).toBe(1)
  expect((await listAll()).map(({ id }) => id)).toEqual(['4'])
})
