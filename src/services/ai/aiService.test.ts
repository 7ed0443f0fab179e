import { createServer, type IncomingMessage, type ServerResponse } from 'node:http'
import type { AddressInfo } from 'node:net'
import { afterAll, afterEach, beforeAll, beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { writeSecret } from '@/platform/secretStore'
import { retryOn429 } from '../prompts/answers'
import { aiService } from './aiService'
import { findModel, saveBuiltInModel } from './models'
import { IncompleteAnswerError, ModelTimeoutError } from './requests'

type Answer = { status?: number; pieces: (string | Uint8Array)[]; broken?: boolean }

/** A mock server for both protocols: sends the queued `answers`, one per request. */
const answers: Answer[] = []
const requests: { url?: string; headers: IncomingMessage['headers']; body: unknown }[] = []
const server = createServer(async (request: IncomingMessage, response: ServerResponse) => {
  const sent: Buffer[] = []
  for await (const piece of request) sent.push(piece)
  requests.push({ url: request.url, headers: request.headers, body: JSON.parse(Buffer.concat(sent).toString()) })
  const { status = 200, pieces, broken } = answers.shift() ?? { pieces: [], broken: true }
  response.writeHead(status)
  for (const piece of pieces) {
    response.write(piece)
    await new Promise((resolve) => setTimeout(resolve, 5))
  }
  if (broken) response.destroy()
  else response.end()
})
let host = ''

const chatAnswer = (content: string) => ({ pieces: [JSON.stringify({ choices: [{ message: { content } }] })] })
/** An event of a streamed chat answer. Only the last one has a finish reason. */
const delta = (content: string, finish_reason: string | null = null) =>
  `data: ${JSON.stringify({ choices: [{ delta: { content }, finish_reason }] })}\n`
const geminiAnswer = (texts: string[], finishReason?: string) =>
  JSON.stringify({ candidates: [{ content: { parts: texts.map((text) => ({ text })) }, finishReason }] })

beforeAll(async () => {
  await new Promise<void>((resolve) => void server.listen(0, '127.0.0.1', resolve))
  host = `http://127.0.0.1:${(server.address() as AddressInfo).port}`
})
afterAll(() => void server.close())

beforeEach(() => {
  resetStoreForTests()
  answers.length = 0
  requests.length = 0
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const chatEndpoint = `${host}/v1/chat/completions`
  void saveBuiltInModel({ ...findModel('kimi-k2.5'), API_KEY: 'kimi-key', ServiceEndPoint: chatEndpoint })
  const relay = `${host}/relay/v1beta/models/x:generateContent`
  void saveBuiltInModel({ ...findModel('gemini-3-flash'), API_KEY: 'gemini-key', ServiceEndPoint: relay })
})
afterEach(() => {
  vi.restoreAllMocks()
  vi.useRealTimers()
})

test('sends the history and the prompt to a chat model, with its key as a bearer token', async () => {
  answers.push(chatAnswer('平安'))
  expect(await aiService.generateContent('今日如何', [{ role: 'assistant', content: '你好' }])).toBe('平安')
  expect(requests[0]).toMatchObject({ url: '/v1/chat/completions', headers: { authorization: 'Bearer kimi-key' } })
  expect(requests[0]?.body).toEqual({
    model: 'kimi-k2.5',
    messages: [
      { role: 'assistant', content: '你好' },
      { role: 'user', content: '今日如何' },
    ],
    stream: false,
  })
})

const STREAM = `${delta('')}${delta('冬至')}data: oops\n${delta('安康')}data:{"choices":[{"finish_reason":"stop"}]}`
const countBytes = (text: string) => new TextEncoder().encode(text).length

test.each([
  ['in a field name', 3],
  ['in a character', countBytes(STREAM.slice(0, STREAM.indexOf('冬'))) + 1],
  ['before a line feed', countBytes(STREAM.slice(0, STREAM.indexOf('\ndata: oops')))],
  ['after a line feed', countBytes(STREAM.slice(0, STREAM.indexOf('data: oops')))],
  ['in the last line, which has no line feed', countBytes(STREAM) - 2],
])('reads a stream that is split %s, and skips its invalid event', async (_, splitAt) => {
  const bytes = new TextEncoder().encode(STREAM)
  answers.push({ pieces: [bytes.slice(0, splitAt), bytes.slice(splitAt)] })
  const pieces: string[] = []
  expect(await aiService.generateContentStream('节气', (piece) => pieces.push(piece))).toBe('冬至安康')
  expect(pieces).toEqual(['冬至', '安康'])
})

test('ignores stream events without text, and everything after the end', async () => {
  const part = JSON.stringify({ choices: [{ delta: { content: { type: 'thinking' } } }] })
  const usage = JSON.stringify({ choices: [], usage: { total_tokens: 9 } })
  answers.push({ pieces: [`data: ${part}\n${delta('答')}data: ${usage}\ndata: [DONE]\n${delta('别的')}`] })
  const pieces: string[] = []
  expect(await aiService.generateContentStream('问', (piece) => pieces.push(piece))).toBe('答')
  expect(pieces).toEqual(['答'])
})

test('leaves out what the model thinks before its answer', async () => {
  const pieces = ['\n<thi', 'nk>冬', '天？</thi', 'nk>\n\n', '冬至', '安康']
  answers.push(chatAnswer('<think>冬天？</think>\n\n冬至安康'), {
    pieces: [...pieces.map((piece) => delta(piece)), 'data: [DONE]\n'],
  })
  expect(await aiService.generateContent('问')).toBe('冬至安康')
  const received: string[] = []
  expect(await aiService.generateContentStream('问', (piece) => received.push(piece))).toBe('冬至安康')
  expect(received).toEqual(['冬至', '安康'])
})

test('separates the answer from thoughts without a start tag, which were already passed on', async () => {
  answers.push({ pieces: [delta('冬天？'), delta('</think>'), delta('冬至'), 'data: [DONE]\n'] })
  const received: string[] = []
  expect(await aiService.generateContentStream('问', (piece) => received.push(piece))).toBe('冬至')
  expect(received.join('')).toBe('冬天？\n\n冬至')
})

test('rejects an answer without a choice', async () => {
  answers.push({ pieces: ['{"choices":[]}'] }, { pieces: ['data: {"choices":[]}\ndata: [DONE]\n'] })
  await expect(aiService.generateContent('问')).rejects.toThrow('no choice')
  await expect(aiService.generateContentStream('问', () => {})).rejects.toThrow('no choice')
})

test("builds Gemini URLs from the model's endpoint, and sends the key in a header", async () => {
  void writeText('selectedAIModelId', 'gemini-3-flash')
  answers.push({ pieces: [geminiAnswer(['甲', '子'], 'STOP')] })
  expect(await aiService.generateContent('干支')).toBe('甲子')
  expect(requests[0]?.url).toBe('/relay/v1beta/models/gemini-3-flash-preview:generateContent')
  expect(requests[0]?.headers).toMatchObject({ 'x-goog-api-key': 'gemini-key' })
})

test('joins the pieces of a streamed Gemini answer', async () => {
  void writeText('selectedAIModelId', 'gemini-3-flash')
  answers.push({ pieces: [`data: ${geminiAnswer(['乙'])}\r\n\r\n`, `data: ${geminiAnswer(['丑'], 'STOP')}\r\n\r\n`] })
  expect(await aiService.generateContentStream('干支', () => {})).toBe('乙丑')
})

test('rejects truncated and blocked Gemini answers', async () => {
  void writeText('selectedAIModelId', 'gemini-3-flash')
  answers.push({ pieces: [geminiAnswer(['冬'], 'MAX_TOKENS')] })
  await expect(aiService.generateContent('干支')).rejects.toMatchObject({ text: '冬' })

  answers.push({ pieces: [JSON.stringify({ promptFeedback: { blockReason: 'SAFETY' } })] })
  await expect(aiService.generateContent('干支')).rejects.toThrow('SAFETY')
})

test.each([
  ['a server error', { status: 500, pieces: ['oops'] }, 'AI Request failed with status 500'],
  ['an empty body', { pieces: [] }, 'JSON'],
  ['a dropped connection', { pieces: ['{"choices":'], broken: true }, 'terminated'],
])('rejects on %s', async (_name, answer: Answer, message) => {
  answers.push(answer)
  await expect(aiService.generateContent('问')).rejects.toThrow(message)
})

test('rejects a stream that the caller aborts', async () => {
  answers.push({ pieces: [delta('一'), delta('阳'), delta('生')] })
  const controller = new AbortController()
  const answer = aiService.generateContentStream('问', () => controller.abort(), undefined, controller.signal)
  await expect(answer).rejects.toThrow('abort')
})

test('retries a rate-limited request (429)', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  answers.push({ status: 429, pieces: [] }, { status: 429, pieces: [] }, chatAnswer('吉'))
  const delayMs = 1
  expect(await retryOn429(() => aiService.generateContent('问'), 2, delayMs)).toBe('吉')
})

test('a model without an API key rejects before any request is sent', async () => {
  void writeSecret('built_in_model:kimi-k2.5', '')
  await expect(aiService.generateContent('问')).rejects.toThrow('Kimi K2.5')
  await aiService.saveCustomModel({ id: 'custom-1', name: '我的', API_KEY: '', ServiceEndPoint: `${host}/v1` })
  aiService.setCurrentModel('custom-1')
  await expect(aiService.generateContent('问')).rejects.toThrow('我的')
  expect(requests).toEqual([])
})

test('selects the default model after removing the current one', async () => {
  await aiService.saveCustomModel({ id: 'custom-1', name: '我的', API_KEY: 'k', ServiceEndPoint: 'https://a.example' })
  aiService.setCurrentModel('custom-1')
  expect(aiService.getCurrentModel()).toMatchObject({ name: '我的', API_KEY: 'k' })
  await aiService.removeCustomModel('custom-1')
  expect(readText('selectedAIModelId')).toBe('kimi-k2.5')
})

test('a logged curl command contains no API key, and is escaped against shell injection', () => {
  const log = vi.spyOn(console, 'log').mockImplementation(() => {})
  const address = 'https://c.example/$(reboot)`x`"!\\'
  const model = { id: 'custom-3', name: '', API_KEY: 'secret', ServiceEndPoint: `${address}?key=secret` }
  aiService.logCurlCommand(model, "it's; reboot")
  const command = log.mock.calls.flat().find((line) => String(line).startsWith('curl'))
  expect(command).toContain('"https://c.example/%24(reboot)%60x%60%22%21%5C"')
  expect(command).toContain("it'\\''s; reboot")
  expect(log.mock.calls.flat().join()).not.toContain('secret')
})

test('the fallback embedding counts only Latin words of two or more letters, each at the index of its hash', () => {
  expect(aiService.fallbackEmbedding('abc')[98]).toBe(1)
  expect(aiService.fallbackEmbedding('Hello, HELLO!')[82]).toBe(2)
  expect(aiService.fallbackEmbedding('a 冬至').every((count) => count === 0)).toBe(true)
})

test.each<[string, Answer]>([
  ['the server reports an error', { pieces: [delta('冬至'), 'data: {"error":{"message":"overloaded"}}\n'] }],
  ['an event has the type error', { pieces: [delta('冬至'), 'event: error\ndata: {"code":500}\n\ndata: [DONE]\n'] }],
  ['the finish reasons are empty', { pieces: [delta('冬', ''), delta('至', 'null')] }],
  ['the answer was too long', { pieces: [delta('冬至'), delta('', 'length'), 'data: [DONE]\n'] }],
  ['a filter withheld the rest', { pieces: [delta('冬至', 'content_filter')] }],
  ['the stream ends without a finish reason', { pieces: [delta('冬至')] }],
  ['the connection breaks', { pieces: [delta('冬至')], broken: true }],
])('rejects an incomplete answer with its text so far: %s', async (_name, answer) => {
  answers.push(answer)
  const failure = await aiService.generateContentStream('问', () => {}).catch((error) => error)
  expect(failure).toBeInstanceOf(IncompleteAnswerError)
  expect(failure.text).toBe('冬至')
})

test('stops an endless answer, and rejects with its text so far', async () => {
  // The fourth piece exceeds the limit of 100,000 characters.
  const piece = '又'.repeat(30_000)
  answers.push({ pieces: Array(9).fill(delta(piece)) })
  const onChunk = vi.fn()
  const failure = await aiService.generateContentStream('问', onChunk).catch((error) => error)
  expect(failure).toBeInstanceOf(IncompleteAnswerError)
  expect(failure.text).toBe(piece.repeat(4))
  expect(onChunk).toHaveBeenCalledTimes(4)
})

test('handles taps during a fast stream', async () => {
  // The answer is stopped after about 100 of these pieces. A timer stands for a tap.
  const piece = new TextEncoder().encode(delta('又'.repeat(1000)))
  const body = new ReadableStream({ pull: (controller) => controller.enqueue(piece) })
  vi.spyOn(globalThis, 'fetch').mockResolvedValue(new Response(body))
  const onChunk = vi.fn()
  let chunksBeforeTimer = Number.NaN
  setTimeout(() => {
    chunksBeforeTimer = onChunk.mock.calls.length
  })
  await expect(aiService.generateContentStream('问', onChunk)).rejects.toThrow(IncompleteAnswerError)
  expect(chunksBeforeTimer).toBeLessThan(50)
})

test('rejects a truncated answer that was not streamed', async () => {
  answers.push({ pieces: ['{"choices":[{"message":{"content":"冬"},"finish_reason":"length"}]}'] })
  await expect(aiService.generateContent('问')).rejects.toMatchObject({ text: '冬' })
})

test('accepts a single JSON answer to a stream request', async () => {
  answers.push({ pieces: ['{\n "choices": [{"message":', '{"content":"冬至安康"}}]\n}'] })
  const onChunk = vi.fn()
  expect(await aiService.generateContentStream('问', onChunk)).toBe('冬至安康')
  expect(onChunk).toHaveBeenCalledExactlyOnceWith('冬至安康')
})

test('keeps the text before a timeout', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  vi.spyOn(globalThis, 'fetch').mockImplementation(async (_address, { signal } = {}) => {
    const start = (controller: ReadableStreamDefaultController) => {
      controller.enqueue(new TextEncoder().encode(delta('冬')))
      signal?.addEventListener('abort', () => controller.error(signal.reason))
    }
    return new Response(new ReadableStream({ start }))
  })
  const outcome = expect(aiService.generateContentStream('问', () => {})).rejects.toMatchObject({ text: '冬' })
  await vi.advanceTimersByTimeAsync(2 * 60_000)
  await outcome
})

/** Simulates a server that accepts requests, but never responds. */
const stallRequests = () =>
  vi
    .spyOn(globalThis, 'fetch')
    .mockImplementation(
      (_address, { signal } = {}) =>
        new Promise((_, reject) => signal?.addEventListener('abort', () => reject(signal.reason))),
    )

test('uses the fallback embedding if there is none after half a minute', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  stallRequests()
  void writeText('selectedAIModelId', 'gemini-3-flash')
  const embedding = aiService.getEmbedding('hello')
  await vi.advanceTimersByTimeAsync(30_000)
  expect(await embedding).toEqual(aiService.fallbackEmbedding('hello'))
})

test('times out after two minutes without streamed data, or five without the whole answer', async () => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  stallRequests()
  const stream = expect(aiService.generateContentStream('问', () => {})).rejects.toThrow(ModelTimeoutError)
  const answer = expect(aiService.generateContent('问')).rejects.toThrow(ModelTimeoutError)
  await vi.advanceTimersByTimeAsync(2 * 60_000)
  await stream
  await vi.advanceTimersByTimeAsync(3 * 60_000)
  await answer
})
