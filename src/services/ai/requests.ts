import { ADDRESSES } from '../addresses'
import type { AIModelConfig } from './models'

/** The two ways of asking a model: an OpenAI-compatible chat-completions endpoint, and the Gemini API. */

export type AIChatMessage = { role: 'user' | 'assistant'; content: string }

export class AIRequestError extends Error {
  readonly status: number
  constructor(message: string, status: number) {
    super(`${message}${status}`)
    this.name = 'AIRequestError'
    this.status = status
  }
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

export async function askChat(
  model: AIModelConfig,
  prompt: string,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const messages = buildChatMessages(prompt, history)
  const response = await postChat(model, { model: model.deploymentName, messages, stream: false }, signal)
  if (!response.ok) throw new AIRequestError('AI Request failed with status ', response.status)
  const answer = await response.json()
  return answer.choices[0].message.content ?? ''
}

export async function streamChat(
  model: AIModelConfig,
  prompt: string,
  onChunk: (text: string) => void,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const messages = buildChatMessages(prompt, history)
  const response = await postChat(model, { model: model.deploymentName, messages, stream: true }, signal)
  if (!response.ok) throw new AIRequestError('AI Stream Request failed with status ', response.status)
  let answer = ''
  for await (const events of readEvents(response)) {
    for (const event of events) {
      if (event === '[DONE]') break
      const piece = readEvent<{ choices?: { delta?: { content?: string } }[] }>(event)?.choices?.[0]?.delta?.content
      if (!piece) continue
      answer += piece
      onChunk(piece)
    }
  }
  return answer
}

// --- Gemini -------------------------------------------------------------------------------------------------------

const EMBEDDING_MODEL = { name: 'gemini-embedding-2', dimensions: 768 }

type GeminiAnswer = {
  candidates?: { content?: { parts?: { text?: string; thought?: boolean }[] }; finishReason?: string }[]
  promptFeedback?: { blockReason?: string }
}

/** The reasons to end an answer that mean it was withheld. */
const WITHHELD = ['SAFETY', 'RECITATION', 'LANGUAGE', 'BLOCKLIST', 'PROHIBITED_CONTENT', 'SPII']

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
  return `${base || `${ADDRESSES.gemini}/v1beta`}/models/${modelName}:${method}`
}

export async function askGemini(
  model: AIModelConfig,
  prompt: string,
  history?: AIChatMessage[],
  signal?: AbortSignal,
): Promise<string> {
  const contents = buildGeminiContents(prompt, history)
  const response = await postGemini(model, geminiAddress(model, 'generateContent'), { contents }, signal)
  return readGeminiText(await response.json())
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
  const response = await postGemini(model, address, { contents }, signal)
  let answer = ''
  for await (const events of readEvents(response)) {
    for (const event of events) {
      const chunk = readEvent<GeminiAnswer>(event)
      if (!chunk) continue
      const piece = readGeminiText(chunk)
      answer += piece
      onChunk(piece)
    }
  }
  return answer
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
  if (!response.ok) throw new AIRequestError('Gemini Request failed with status ', response.status)
  return response
}

/** The first candidate's text; a model's notes to itself are no part of the answer. */
function readGeminiText({ candidates: [first] = [], promptFeedback }: GeminiAnswer) {
  const reason = first ? first.finishReason : promptFeedback?.blockReason
  if (reason && (!first || WITHHELD.includes(reason))) throw new Error(`Gemini withheld the answer: ${reason}`)
  const parts = first?.content?.parts ?? []
  return parts
    .filter((part) => !part.thought)
    .map((part) => part.text ?? '')
    .join('')
}

// --- streamed answers ---------------------------------------------------------------------------------------------

const DATA = 'data:'

/** The data texts of a streamed answer, a list for each read; a line split between two reads is carried over. */
async function* readEvents(response: Response): AsyncGenerator<string[]> {
  if (!response.body) throw new Error('Response body is not readable')
  const reader = response.body.pipeThrough(new TextDecoderStream()).getReader()
  let rest = ''
  for (;;) {
    const { done, value = '' } = await reader.read()
    const lines = (rest + value).split('\n')
    rest = done ? '' : (lines.pop() ?? '')
    yield lines.filter((line) => line.startsWith(DATA)).map((line) => line.slice(DATA.length).trim())
    if (done) return
  }
}

function readEvent<Event>(text: string): Event | undefined {
  try {
    return JSON.parse(text)
  } catch (error) {
    console.error('Error parsing stream chunk:', error)
    return undefined
  }
}
