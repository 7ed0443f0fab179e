import { wait } from '@/utils/wait'
import { SERVICE_URLS } from '../serviceUrls'
import type { AIModelConfig } from './models'

/** The two ways of asking a model: an OpenAI-compatible chat-completions endpoint, and the Gemini API. */

export type AIChatMessage = { role: 'user' | 'assistant'; content: string }

/** A server's refusal. `detail` is what it says of the reason. */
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

/** An answer that ended early. In a conversation its text is the reply; as a reading it is shown and never kept. */
export class IncompleteAnswerError extends Error {
  readonly text: string
  /** Half a record: its text says nothing to a person. */
  isRecord = false
  constructor(text: string, reason: string) {
    super(`The answer ended early: ${reason}`)
    this.name = 'IncompleteAnswer'
    this.text = text
  }
}

export class ModelTimeoutError extends Error {
  override name = 'SilentModelError'
}

/** What an answer, or a piece of one, says: its text, and at its end the reason why it ends. */
type Piece = { text: string; ending?: string }

const WHOLE_ANSWER_MS = 5 * 60_000
const SILENCE_MS = 2 * 60_000
/** No answer is as long as this: the model repeats itself, and a text that grows for ever would hold up the page. */
const MOST_CHARACTERS = 100_000

/** Endings that mean that the rest is missing, in the words of both protocols and of the servers that speak them. */
const CUT_OFF = new Set(
  `length model_length max_tokens content_filter sensitive network_error insufficient_system_resource error other safety recitation
  language blocklist prohibited_content spii malformed_function_call`.split(/\s+/),
)

const NO_CHOICE = 'The answer holds no choice'

/** Some servers write an empty text or "null" while an answer goes on. */
const readEnding = (reason?: string | null) => (reason && reason !== 'null' ? reason : undefined)

/** An error that an answer reports says the same as a refusal of the request. */
function toRefusal(error: { code?: unknown } | string): AIRequestError {
  const { code } = Object(error)
  const detail = typeof error === 'string' ? error : JSON.stringify(error)
  return new AIRequestError('The model reports an error with status ', typeof code === 'number' ? code : 400, detail)
}

/** The text of an answer that has come to its end; one that was cut off is a failure that holds it. */
function finish(text: string, ending: string): string {
  if (CUT_OFF.has(ending.toLowerCase())) throw new IncompleteAnswerError(text, ending)
  return text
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
  if (error) throw toRefusal(error)
  const first = choices?.[0]
  if (!first) return undefined
  const content = (first.message ?? first.delta)?.content
  return { text: typeof content === 'string' ? content : '', ending: readEnding(first.finish_reason) }
}

export async function askChat(
  model: AIModelConfig,
  prompt: string,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const body = { model: model.deploymentName, messages: buildChatMessages(prompt, history), stream: false }
  return withinTime(WHOLE_ANSWER_MS, signal, async (limited) => {
    const response = await postChat(model, body, limited)
    if (!response.ok) throw await toError('AI Request failed with status ', response)
    const answer = readChat(await response.json())
    if (!answer) throw new Error(NO_CHOICE)
    return finish(answer.text, answer.ending ?? '')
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
  return withinTime(SILENCE_MS, signal, async (limited, heard) => {
    const response = await postChat(model, body, limited)
    if (!response.ok) throw await toError('AI Stream Request failed with status ', response)
    return readStream(response, readChat, onChunk, heard)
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

/** The address of one of the API's methods; what stands before the models comes from the model's endpoint. */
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
  return withinTime(WHOLE_ANSWER_MS, signal, async (limited) => {
    const response = await postGemini(model, geminiAddress(model, 'generateContent'), { contents }, limited)
    const { text, ending = '' } = readGemini(await response.json())
    return finish(text, ending)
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
  return withinTime(SILENCE_MS, signal, async (limited, heard) =>
    readStream(await postGemini(model, address, { contents }, limited), readGemini, onChunk, heard),
  )
}

export async function embedWithGemini(model: AIModelConfig, text: string): Promise<number[]> {
  const response = await postGemini(model, geminiAddress(model, 'embedContent', EMBEDDING_MODEL.name), {
    content: { parts: [{ text }] },
    outputDimensionality: EMBEDDING_MODEL.dimensions,
  })
  const values = (await response.json()).embedding?.values
  if (!Array.isArray(values)) throw new Error('The embedding holds no values')
  return values
}

async function postGemini(model: AIModelConfig, address: string, body: object, signal?: AbortSignal) {
  const response = await fetch(address, {
    method: 'POST',
    headers: { 'Content-Type': 'application/json', 'x-goog-api-key': model.API_KEY },
    body: JSON.stringify(body),
    signal,
  })
  if (!response.ok) throw await toError('Gemini Request failed with status ', response)
  return response
}

/** The first candidate's text; a model's notes to itself are no part of the answer. */
function readGemini({ candidates: [first] = [], promptFeedback, error }: GeminiAnswer): Piece {
  if (error) throw toRefusal(error)
  if (!first && promptFeedback?.blockReason) {
    throw new Error(`Gemini withheld the answer: ${promptFeedback.blockReason}`)
  }
  const parts = (first?.content?.parts ?? []).filter((part) => !part.thought)
  return { text: parts.map((part) => part.text ?? '').join(''), ending: readEnding(first?.finishReason) }
}

// --- streamed answers ---------------------------------------------------------------------------------------------

const DATA = 'data:'
const ERROR_EVENT = /^event:\s*error\s*$/
const DONE = '[DONE]'

/**
 * Hands on the pieces of an answer as they come. Only one that says its end is whole. An event without a choice, such as
 * a count of tokens, is no piece; a stream of nothing else is no answer.
 */
async function readStream<Event>(
  response: Response,
  read: (event: Event) => Piece | undefined,
  onChunk: (text: string) => void,
  heard: () => void,
): Promise<string> {
  let answer = ''
  let ending: string | undefined
  let hasPiece = false
  try {
    for await (const events of readEvents(response, heard)) {
      const end = events.indexOf(DONE)
      for (const text of end < 0 ? events : events.slice(0, end)) {
        const event = parseEvent<Event>(text)
        const piece = event && read(event)
        if (!piece) continue
        hasPiece = true
        ending = piece.ending ?? ending
        answer += piece.text
        if (piece.text) onChunk(piece.text)
        if (answer.length > MOST_CHARACTERS) throw new Error('it is too long')
      }
      if (end < 0) continue
      ending ??= DONE
      break
    }
  } catch (error) {
    if (!answer || (error as Error).name === 'AbortError') throw error
    throw new IncompleteAnswerError(answer, (error as Error).message)
  }
  if (ending === DONE && !hasPiece) throw new Error(NO_CHOICE)
  return finish(answer, ending ?? 'error')
}

/**
 * The data texts of a streamed answer, a list for each read; a line split between two reads is carried over. A server
 * that can't stream sends its one whole answer without them.
 */
async function* readEvents(response: Response, heard: () => void): AsyncGenerator<string[]> {
  if (!response.body) throw new Error('Response body is not readable')
  const reader = response.body.pipeThrough(new TextDecoderStream()).getReader()
  let rest = ''
  let plain = ''
  let streams = false
  let reportsError = false
  try {
    for (;;) {
      const { done, value = '' } = await reader.read()
      heard()
      const lines = (rest + value).split('\n')
      rest = done ? '' : (lines.pop() ?? '')
      const events: string[] = []
      for (const line of lines) {
        if (ERROR_EVENT.test(line)) reportsError = true
        if (!line.startsWith(DATA)) continue
        const text = line.slice(DATA.length).trim()
        events.push(reportsError ? JSON.stringify({ error: text }) : text)
      }
      streams ||= events.length > 0
      if (!streams) plain += `${lines.join('\n')}\n`
      yield events
      // Between the pieces of a fast answer the page must hear a tap. Out of sight it hears none, and its timers are slow.
      if (!globalThis.document?.hidden) await wait(0)
      if (!done) continue
      if (!streams && plain.trimStart().startsWith('{')) yield [plain, DONE]
      return
    }
  } finally {
    // Whoever has heard the end waits for nothing that a server might still send.
    reader.cancel().catch(() => {})
  }
}

function parseEvent<Event>(text: string): Event | undefined {
  try {
    return JSON.parse(text)
  } catch (error) {
    console.error('Error parsing stream chunk:', error)
    return undefined
  }
}

// --- failures -----------------------------------------------------------------------------------------------------

const toError = async (message: string, response: Response) =>
  new AIRequestError(message, response.status, (await response.text().catch(() => '')).slice(0, 2000))

/** Ends a request that stays silent for too long; `heard` begins the time anew. */
async function withinTime<T>(
  limit: number,
  signal: AbortSignal | undefined,
  request: (limited: AbortSignal, heard: () => void) => Promise<T>,
): Promise<T> {
  const controller = new AbortController()
  const stop = () => controller.abort(signal?.reason)
  const tooLate = () => controller.abort(new ModelTimeoutError('The model says nothing'))
  let timer = setTimeout(tooLate, limit)
  const heard = () => {
    clearTimeout(timer)
    timer = setTimeout(tooLate, limit)
  }
  if (signal?.aborted) stop()
  signal?.addEventListener('abort', stop)
  try {
    return await request(controller.signal, heard)
  } finally {
    clearTimeout(timer)
    signal?.removeEventListener('abort', stop)
  }
}
