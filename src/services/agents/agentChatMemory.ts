import type { DBSchema, IDBPObjectStore } from 'idb'
import { indexedDatabase, withDatabase } from '@/platform/indexedDatabase'
import { DAY_MS } from '@/utils/days'
import { hash31 } from '@/utils/random'
import { aiService, FALLBACK_DIMENSIONS } from '../ai/aiService'
import type { UserProfile } from '../profile/userProfile'
import type { ChatMessage } from './chatRecords'
import { compareWords, listWords } from './sharedWords'

const SNAPSHOT_FIELDS = ['nickname', 'birthday', 'birthTime', 'mbti', 'zodiac', 'chineseZodiac', 'bodyType'] as const

export type AgentMemoryRecord = {
  /** The id of the message. */
  id: string
  sessionId: string
  agentId?: string
  role: ChatMessage['role']
  content: string
  /** Epoch milliseconds. */
  timestamp: number
  /** Fields of the profile at the time of the message. */
  userProfileSnapshot?: Partial<Pick<UserProfile, (typeof SNAPSHOT_FIELDS)[number]>> & { residenceCity?: string }
  /** Hash of the current profile, by which `updateProfileIndex` finds the user's messages. */
  userProfileHash?: string
  /** `undefined` until the model has sent it, and with models that have no embeddings. */
  embedding?: number[]
}
export type RelatedMessage = AgentMemoryRecord & { similarity: number }

interface MemorySchema extends DBSchema {
  messages: {
    key: string
    value: AgentMemoryRecord
    indexes: { sessionId: string; agentId: string; timestamp: number; userProfileHash: string }
  }
}
type MessageStore = IDBPObjectStore<MemorySchema, ['messages'], 'messages', 'readwrite'>

export const AGENT_MEMORY_DB_NAME = 'agent_chat_memory_db'
export const AGENT_MEMORY_DB_VERSION = 1
export const AGENT_MEMORY_STORE_NAME = 'messages'
export const AGENT_MEMORY_PROFILE_HASH_INDEX = 'userProfileHash'

const memoryDatabase = (name: string) =>
  indexedDatabase<MemorySchema>(name, AGENT_MEMORY_DB_VERSION, (db) => {
    const messages = db.createObjectStore(AGENT_MEMORY_STORE_NAME, { keyPath: 'id' })
    for (const field of ['sessionId', 'agentId', 'timestamp', AGENT_MEMORY_PROFILE_HASH_INDEX] as const) {
      messages.createIndex(field, field)
    }
  })

const ABOUT_THE_USER = /昵称|名字|姓名|生日|出生|八字|MBTI|性格|星座|生肖|体质|身体|居住|城市|地址/

type SearchOptions = {
  /** Searches only this chat; `agentId` then has no effect. */
  sessionId?: string
  agentId?: string
  excludeSessionIds?: readonly string[]
  excludeMessageIds?: readonly string[]
  limit?: number
  /**
   * Minimum cosine similarity of two embeddings; without them, `compareWords` has its own minimum. With 0, all messages
   * are ranked.
   */
  minSimilarity?: number
}

/** Stores chat messages, to add related earlier ones to the prompt of a reply. */
export class AgentChatMemory {
  /** Ids of deleted chats. `saveMessage` drops messages that arrive later. */
  private readonly deleted = new Set<string>()

  readonly getDB: ReturnType<typeof memoryDatabase>

  constructor(databaseName: string) {
    this.getDB = memoryDatabase(databaseName)
  }

  /** Stored messages contain this hash, so every version must compute it in the same way. */
  computeProfileHash(profile: Partial<UserProfile>): string {
    const facts = [...SNAPSHOT_FIELDS.map((field) => profile[field]), profile.residencePlace?.city]
    return hash31(facts.filter(Boolean).join('|')).toString(36)
  }

  async saveMessage(sessionId: string, message: ChatMessage, agentId?: string, profile?: UserProfile): Promise<void> {
    const embedding = this.embed(message.content)
    const record = {
      id: message.id,
      sessionId,
      ...(agentId && { agentId }),
      role: message.role,
      content: message.content,
      timestamp: Date.parse(message.createdAt),
      ...(profile && { userProfileSnapshot: takeSnapshot(profile), userProfileHash: this.computeProfileHash(profile) }),
    }
    await withDatabase(this.getDB, async (database) => {
      if (!this.deleted.has(sessionId)) await database.put(AGENT_MEMORY_STORE_NAME, record)
    })
    const vector = await embedding
    if (vector) await this.addEmbedding(message.id, vector)
  }

  /** Most similar messages first. */
  async searchRelatedMessages(query: string, options: SearchOptions = {}): Promise<RelatedMessage[]> {
    const { excludeSessionIds = [], excludeMessageIds = [], limit = 5, minSimilarity = 0.3 } = options
    const compare = await this.createComparison(query, minSimilarity)
    const records = await this.listRecords(options)
    return records
      .filter(({ id, sessionId }) => !excludeSessionIds.includes(sessionId) && !excludeMessageIds.includes(id))
      .flatMap((record) => {
        const similarity = compare(record)
        return similarity === undefined ? [] : [{ ...record, similarity }]
      })
      .sort((a, b) => b.similarity - a.similarity)
      .slice(0, limit)
  }

  /** Adds the reply to each found question: searching doesn't find it, as it shares few words with a later question. */
  async addReplies(found: readonly AgentMemoryRecord[]): Promise<AgentMemoryRecord[]> {
    const pairs = await Promise.all(found.map(async (record) => [record, await this.findReply(record)]))
    const records = pairs.flat().filter((record) => record !== undefined)
    return [...new Map(records.map((record) => [record.id, record])).values()]
  }

  private async findReply({ role, sessionId, timestamp }: AgentMemoryRecord) {
    if (role !== 'user') return undefined
    const later = (await this.listRecords({ sessionId })).filter((record) => record.timestamp > timestamp)
    const next = later.toSorted((a, b) => a.timestamp - b.timestamp)[0]
    return next?.role === 'assistant' ? next : undefined
  }

  /** After a profile change, files the messages under the new hash. */
  async updateProfileIndex(before: UserProfile, after: UserProfile): Promise<void> {
    const oldHash = this.computeProfileHash(before)
    const userProfileHash = this.computeProfileHash(after)
    if (oldHash === userProfileHash) return
    await this.write(async (store) => {
      const records = await store.index(AGENT_MEMORY_PROFILE_HASH_INDEX).getAll(oldHash)
      const changes = records.map((record) => ({
        ...record,
        userProfileHash,
        ...(this.containsUserInfoKeywords(record.content) && { userProfileSnapshot: takeSnapshot(after) }),
      }))
      await Promise.all(changes.map((record) => store.put(record)))
    })
  }

  containsUserInfoKeywords = (text: string) => ABOUT_THE_USER.test(text)

  cosineSimilarity(one: readonly number[], other: readonly number[]): number {
    if (one.length !== other.length) return 0
    const multiply = (left: readonly number[], right: readonly number[]) =>
      left.reduce((sum, value, index) => sum + value * right[index]!, 0)
    const norms = Math.sqrt(multiply(one, one)) * Math.sqrt(multiply(other, other))
    return norms === 0 ? 0 : multiply(one, other) / norms
  }

  async deleteSessionMessages(sessionId: string): Promise<void> {
    this.deleted.add(sessionId)
    await this.write(async (store) => {
      const keys = await store.index('sessionId').getAllKeys(sessionId)
      await Promise.all(keys.map((key) => store.delete(key)))
    })
  }

  /** Deletes messages older than `days`; resolves to their number. */
  cleanupOldMessages(days = 90): Promise<number> {
    return this.write(async (store) => {
      const keys = await store.index('timestamp').getAllKeys(IDBKeyRange.upperBound(Date.now() - days * DAY_MS))
      await Promise.all(keys.map((key) => store.delete(key)))
      return keys.length
    })
  }

  /** Runs `work` in one transaction, and resolves when it is saved. */
  private write<Result>(work: (store: MessageStore) => Promise<Result>): Promise<Result> {
    return withDatabase(this.getDB, async (database) => {
      const { store, done } = database.transaction(AGENT_MEMORY_STORE_NAME, 'readwrite')
      const [result] = await Promise.all([work(store), done])
      return result
    })
  }

  private listRecords({ sessionId, agentId }: SearchOptions): Promise<AgentMemoryRecord[]> {
    return withDatabase(this.getDB, (database) => {
      if (sessionId) return database.getAllFromIndex(AGENT_MEMORY_STORE_NAME, 'sessionId', sessionId)
      if (agentId) return database.getAllFromIndex(AGENT_MEMORY_STORE_NAME, 'agentId', agentId)
      return database.getAll(AGENT_MEMORY_STORE_NAME)
    })
  }

  /** Returns a function that returns the similarity of a record, or `undefined` if it is too low. */
  private async createComparison(query: string, minSimilarity: number) {
    const vector = await this.embed(query)
    const acceptAll = minSimilarity === 0
    if (!vector) {
      const words = listWords(query)
      return ({ content }: AgentMemoryRecord) => compareWords(words, content, acceptAll)
    }
    return ({ embedding = [] }: AgentMemoryRecord) => {
      if (embedding.length === 0) return undefined
      const similarity = this.cosineSimilarity(vector, embedding)
      return acceptAll || similarity >= minSimilarity ? similarity : undefined
    }
  }

  /** Returns `undefined` instead of a fallback embedding, which ignores Chinese: words are then compared. */
  private async embed(text: string): Promise<number[] | undefined> {
    try {
      const embedding = await aiService.getEmbedding(text)
      return embedding.length === FALLBACK_DIMENSIONS ? undefined : embedding
    } catch (error) {
      console.warn('Failed to generate embedding:', error)
      return undefined
    }
  }

  private async addEmbedding(id: string, embedding: number[]) {
    try {
      await this.write(async (store) => {
        const record = await store.get(id)
        if (record) await store.put({ ...record, embedding })
      })
    } catch (error) {
      console.warn('Failed to update embedding:', error)
    }
  }
}

function takeSnapshot(profile: UserProfile): AgentMemoryRecord['userProfileSnapshot'] {
  const facts = SNAPSHOT_FIELDS.map((field) => [field, profile[field]])
  return { ...Object.fromEntries(facts), residenceCity: profile.residencePlace?.city || profile.birthPlace.city }
}

export const agentChatMemory = new AgentChatMemory(AGENT_MEMORY_DB_NAME)
