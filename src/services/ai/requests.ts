/** Requests to AI models, in two protocols: OpenAI-compatible chat completions, and the Gemini API. */

import { MINUTE_MS } from '@/utils/days'
import { wait } from '@/utils/wait'
import { SERVICE_URLS } from '../serviceUrls'
import type { AIModelConfig } from './models'

export type AIChatMessage = { role: 'user' | 'assistant'; content: string }

/** An error status of the server, or an error reported inside an answer. `detail` is the server's own message. */
export class AIRequestError extends Error {
  readonly status: number
  readonly detail: string
  constructor(message: string, status: number, detail = '') {
    super(`${message}${status}`)
    this.name = 'AIRequestError'
    this.status = status
    this.detail = detail
  }
}

/** The model has no API key, so no request was sent. Its message is for the user. */
export class MissingApiKeyError extends Error {
  override name = 'MissingApiKeyError'
}

/** An answer that was cut off, with its text so far. Chats use this as the reply; elsewhere it is shown, not saved. */
export class IncompleteAnswerError extends Error {
  readonly text: string
  /** The text is incomplete JSON, which is not shown to the user. */
  isJson = false
  constructor(text: string, reason: string) {
    super(`The answer ended early: ${reason}`)
    this.name = 'IncompleteAnswerError'
    this.text = text
  }
}

export class ModelTimeoutError extends Error {
  override name = 'ModelTimeoutError'
}

/** An answer or a chunk of one. */
type Piece = { text: string; finishReason?: string }

/** For an answer without streaming. */
const ANSWER_TIMEOUT_MS = 5 * MINUTE_MS
/** Between two chunks of a stream. */
const CHUNK_TIMEOUT_MS = 2 * MINUTE_MS
/** Shorter, as agents reply only after the embedding of the question has arrived or failed. */
const EMBEDDING_TIMEOUT_MS = 30_000
/** A longer answer is stopped: the model repeats itself, and an endless text would block the page. */
const MAX_ANSWER_LENGTH = 100_000

/** Finish reasons of incomplete answers, in both protocols and their variants. */
const INCOMPLETE_REASONS = new Set(
  `length model_length max_tokens content_filter sensitive network_error insufficient_system_resource error other
  safety recitation language blocklist prohibited_content spii malformed_function_call`.split(/\s+/),
)

/** Replace the finish reason if the connection was closed early, or if we stop the answer. In `INCOMPLETE_REASONS`. */
const CUT_OFF = 'error'
const TOO_LONG = 'length'

const NO_CHOICE = 'The answer contains no choice'

/** Some servers send an empty reason or "null" until the answer ends. */
const normalizeFinishReason = (reason?: string | null) => (reason && reason !== 'null' ? reason : undefined)

/** Converts an error inside an answer, which has the status 200, to the same exception as an error status. */
function toRequestError(error: { code?: unknown } | string): AIRequestError {
  const { code } = Object(error)
  const detail = typeof error === 'string' ? error : JSON.stringify(error)
  return new AIRequestError('The model reports an error with status ', typeof code === 'number' ? code : 400, detail)
}

/** Returns the text of a finished answer; throws `IncompleteAnswerError` if it was cut off. */
function requireComplete(text: string, finishReason: string): string {
  if (INCOMPLETE_REASONS.has(finishReason.toLowerCase())) throw new IncompleteAnswerError(text, finishReason)
  return text
}

const THOUGHTS_START = '<think>'
const THOUGHTS_END = '</think>'

/** Removes the thoughts that some models write before their answer; the start tag may be missing. */
function removeThoughts(text: string): string {
  const end = text.indexOf(THOUGHTS_END)
  if (end >= 0) return text.slice(end + THOUGHTS_END.length).trimStart()
  // Also while the tag is incomplete.
  const isThinking = THOUGHTS_START.startsWith(text.trimStart().slice(0, THOUGHTS_START.length))
  return isThinking ? '' : text
}

// --- chat completions ---------------------------------------------------------------------------------------------

export const buildChatMessages = (prompt: string, history: AIChatMessage[] = []) => [
  ...history.map(({ role, content }) => ({ role, content })),
  { role: 'user', content: prompt },
]

export const postChat = (model: AIModelConfig, body: object, signal?: AbortSignal) =>
  fetch(model.ServiceEndPoint ?? '', {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', Authorization: `Bearer ${model.API_KEY}` },
    body: JSON.stringify(body),
    signal,
  })

type ChatMessage = { content?: unknown }
type ChatAnswer = {
  choices?: { message?: ChatMessage; delta?: ChatMessage; finish_reason?: string | null }[]
  error?: { code?: unknown } | string
}

function readChat({ choices, error }: ChatAnswer): Piece | undefined {
  if (error) throw toRequestError(error)
  const first = choices?.[0]
  if (!first) return undefined
  const content = (first.message ?? first.delta)?.content
  return { text: typeof content === 'string' ? content : '', finishReason: normalizeFinishReason(first.finish_reason) }
}

export async function askChat(
  model: AIModelConfig,
  prompt: string,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const body = { model: model.deploymentName, messages: buildChatMessages(prompt, history), stream: false }
  return withTimeout(ANSWER_TIMEOUT_MS, signal, async (timedSignal) => {
    const response = await postChat(model, body, timedSignal)
    if (!response.ok) throw await readErrorResponse('AI Request failed with status ', response)
    const answer = readChat(await response.json())
    if (!answer) throw new Error(NO_CHOICE)
    return requireComplete(removeThoughts(answer.text), answer.finishReason ?? '')
  })
}

export async function streamChat(
  model: AIModelConfig,
  prompt: string,
  onChunk: (text: string) => void,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const body = { model: model.deploymentName, messages: buildChatMessages(prompt, history), stream: true }
  return withTimeout(CHUNK_TIMEOUT_MS, signal, async (timedSignal, restartTimeout) => {
    const response = await postChat(model, body, timedSignal)
    if (!response.ok) throw await readErrorResponse('AI Stream Request failed with status ', response)
    return readStream(response, readChat, onChunk, restartTimeout, signal)
  })
}

// --- Gemini -------------------------------------------------------------------------------------------------------

const EMBEDDING_MODEL = { name: 'gemini-embedding-2', dimensions: 768 }

type GeminiAnswer = {
  candidates?: { content?: { parts?: { text?: string; thought?: boolean }[] }; finishReason?: string }[]
  promptFeedback?: { blockReason?: string }
  error?: { code?: unknown }
}

export const buildGeminiContents = (prompt: string, history: AIChatMessage[] = []) => [
  ...history.map(({ role, content }) => ({
    role: role === 'assistant' ? 'model' : 'user',
    parts: [{ text: content }],
  })),
  { role: 'user', parts: [{ text: prompt }] },
]

/** URL of a Gemini API method. The part before `/models/` comes from the model's endpoint, so that API proxies work. */
export function geminiAddress(model: AIModelConfig, method: string, modelName = model.MODEL_NAME) {
  const [base] = (model.ServiceEndPoint ?? '').split('/models/')
  return `${base || `${SERVICE_URLS.gemini}/v1beta`}/models/${modelName}:${method}`
}

export async function askGemini(
  model: AIModelConfig,
  prompt: string,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const contents = buildGeminiContents(prompt, history)
  return withTimeout(ANSWER_TIMEOUT_MS, signal, async (timedSignal) => {
    const response = await postGemini(model, geminiAddress(model, 'generateContent'), { contents }, timedSignal)
    const { text, finishReason = '' } = readGemini(await response.json())
    return requireComplete(text, finishReason)
  })
}

export async function streamGemini(
  model: AIModelConfig,
  prompt: string,
  onChunk: (text: string) => void,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const contents = buildGeminiContents(prompt, history)
  const address = `${geminiAddress(model, 'streamGenerateContent')}?alt=sse`
  return withTimeout(CHUNK_TIMEOUT_MS, signal, async (timedSignal, restartTimeout) => {
    const response = await postGemini(model, address, { contents }, timedSignal)
    return readStream(response, readGemini, onChunk, restartTimeout, signal)
  })
}

export async function embedWithGemini(model: AIModelConfig, text: string): Promise<number[]> {
  const address = geminiAddress(model, 'embedContent', EMBEDDING_MODEL.name)
  const body = { content: { parts: [{ text }] }, outputDimensionality: EMBEDDING_MODEL.dimensions }
  return withTimeout(EMBEDDING_TIMEOUT_MS, undefined, async (timedSignal) => {
    const response = await postGemini(model, address, body, timedSignal)
    const values = (await response.json()).embedding?.values
    if (!Array.isArray(values)) throw new Error('The response contains no embedding')
    return values
  })
}

async function postGemini(model: AIModelConfig, address: string, body: object, signal?: AbortSignal) {
  const response = await fetch(address, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'x-goog-api-key': model.API_KEY },
    body: JSON.stringify(body),
    signal,
  })
  if (!response.ok) throw await readErrorResponse('Gemini Request failed with status ', response)
  return response
}

/** Returns the text of the first candidate, without the model's thoughts. */
function readGemini({ candidates: [first] = [], promptFeedback, error }: GeminiAnswer): Piece {
  if (error) throw toRequestError(error)
  if (!first && promptFeedback?.blockReason) {
    throw new Error(`Gemini blocked the answer: ${promptFeedback.blockReason}`)
  }
  const parts = (first?.content?.parts ?? []).filter((part) => !part.thought)
  return {
    text: parts.map((part) => part.text ?? '').join(''),
    finishReason: normalizeFinishReason(first?.finishReason),
  }
}

// --- streamed answers ---------------------------------------------------------------------------------------------

const DATA = 'data:'
const ERROR_EVENT = /^event:\s*error\s*$/
const DONE = '[DONE]'

/**
 * Calls `onChunk` with each piece of text, and resolves to the whole answer. Rejects if the stream ends without a
 * finish reason or `[DONE]`, or has only events without a choice, such as token counts.
 */
async function readStream<StreamEvent>(
  response: Response,
  read: (event: StreamEvent) => Piece | undefined,
  onChunk: (text: string) => void,
  restartTimeout: () => void,
  signal?: AbortSignal,
): Promise<string> {
  let received = ''
  let answer = ''
  let finishReason: string | undefined
  let hasPiece = false
  let isDone = false
  try {
    for await (const text of readEvents(response, restartTimeout)) {
      isDone = text === DONE
      if (isDone) break
      const event = parseEvent<StreamEvent>(text)
      const piece = event && read(event)
      if (!piece) continue
      hasPiece = true
      finishReason = piece.finishReason ?? finishReason
      received += piece.text
      const next = removeThoughts(received)
      // Without a start tag, the thoughts have already been passed on.
      const added = next.startsWith(answer) ? next.slice(answer.length) : `\n\n${next}`
      answer = next
      if (added) onChunk(added)
      if (received.length > MAX_ANSWER_LENGTH) {
        finishReason = TOO_LONG
        break
      }
    }
  } catch (error) {
    if (!answer || signal?.aborted) throw error
    throw new IncompleteAnswerError(answer, (error as Error).message)
  }
  if (isDone && !hasPiece) throw new Error(NO_CHOICE)
  return requireComplete(answer, finishReason ?? (isDone ? DONE : CUT_OFF))
}

/**
 * Parses server-sent events: yields their `data` texts. If the server can't stream and sends a single JSON answer,
 * yields that, followed by `[DONE]`.
 */
async function* readEvents(response: Response, restartTimeout: () => void): AsyncGenerator<string> {
  if (!response.body) throw new Error('Response body is not readable')
  const reader = response.body.pipeThrough(new TextDecoderStream()).getReader()
  let unfinishedLine = ''
  let textWithoutEvents = ''
  let isStream = false
  let hasErrorEvent = false
  try {
    for (;;) {
      const { done, value = '' } = await reader.read()
      restartTimeout()
      const lines = (unfinishedLine + value).split('\n')
      unfinishedLine = done ? '' : (lines.pop() ?? '')
      const events: string[] = []
      for (const line of lines) {
        if (ERROR_EVENT.test(line)) hasErrorEvent = true
        if (!line.startsWith(DATA)) continue
        const text = line.slice(DATA.length).trim()
        events.push(hasErrorEvent ? JSON.stringify({ error: text }) : text)
      }
      isStream ||= events.length > 0
      if (!isStream) textWithoutEvents += `${lines.join('\n')}\n`
      yield* events
      // Lets the page handle taps during a fast stream. A hidden page needs none of this, and its timers are throttled.
      if (!globalThis.document?.hidden) await wait(0)
      if (!done) continue
      if (!isStream && textWithoutEvents.trimStart().startsWith('{')) yield* [textWithoutEvents, DONE]
      return
    }
  } finally {
    // Not awaited: after `[DONE]` a server may keep the connection open.
    reader.cancel().catch(() => {})
  }
}

function parseEvent<StreamEvent>(text: string): StreamEvent | undefined {
  try {
    return JSON.parse(text)
  } catch (error) {
    console.error('Error parsing stream chunk:', error)
    return undefined
  }
}

// --- failures -----------------------------------------------------------------------------------------------------

const MAX_DETAIL_LENGTH = 2000

const readErrorResponse = async (message: string, response: Response) =>
  new AIRequestError(message, response.status, (await response.text().catch(() => '')).slice(0, MAX_DETAIL_LENGTH))

/** Aborts a request after `timeoutMs`; each call of `restartTimeout` restarts the timeout. */
async function withTimeout<T>(
  timeoutMs: number,
  signal: AbortSignal | undefined,
  request: (timedSignal: AbortSignal, restartTimeout: () => void) => Promise<T>,
): Promise<T> {
  const controller = new AbortController()
  const stop = () => controller.abort(signal?.reason)
  let timer = setTimeout(stop, timeoutMs)
  const restartTimeout = () => {
    clearTimeout(timer)
    timer = setTimeout(stop, timeoutMs)
  }
  if (signal?.aborted) stop()
  signal?.addEventListener('abort', stop)
  try {
    return await request(controller.signal, restartTimeout)
  } catch (error) {
    // Not passed to `abort` as the reason: Chromium 92 to 97 ignore that.
    const isLate = (error as Error).name === 'AbortError' && !signal?.aborted
    throw isLate ? new ModelTimeoutError('The model timed out') : error
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', stop)
  }
}
