/**
 * Sends the prompts of this folder to the AI, parses the answers, and provides fallback texts (stand-ins).
 *
 *     const NO_READING = standIn('卦象深奥，需静心体悟。')
 *     return askForText({ prompt, label: 'AI Hexagram Error:' }, { empty: NO_READING, failed: … })
 *     return askAndParse({ prompt, label: 'AI Diet Error:' }, parseJsonAs(DietSchema))
 *
 * Screens call the prompt functions through `useAiAnswer`, which also shows stand-ins, but saves only answers.
 */

import { type GenericSchema, safeParse } from 'valibot'
import { parseJson } from '@/platform/storedValue'
import { wait } from '@/utils/wait'
import { aiService } from '../ai/aiService'
import { IncompleteAnswerError } from '../ai/requests'

export type Question = {
  /** A promise if the prompt needs data that has to be loaded. */
  prompt: string | Promise<string>
  /** Logged before the error of a failed request. */
  label: string
  /** How often a rate-limited request (429) is retried. */
  retries?: number
}

/** Options for a request that a prompt function sends, see `askListening`. */
export type Listener = {
  /** Called with each piece of a streamed text. JSON answers are not streamed. */
  onPiece?: (text: string) => void
  /** Called if the request fails, even if the prompt function resolves to a stand-in. */
  onFailure?: (error: unknown) => void
  /** Aborts the request. */
  signal?: AbortSignal
}

/** Set only while `askListening` calls a prompt function. `isUsed` once the function has sent a request. */
let attached: { listener: Listener; isUsed: boolean } | undefined

/** Prompt functions that are still running, but returned to `askListening` without having sent a request. */
const silentCalls = new Set<Promise<unknown>>()

/**
 * Calls a prompt function, and attaches a listener to the request that it sends. This works only if it calls `ask…`
 * before its first `await`; otherwise, a warning is logged. Data that has to be loaded goes into `Question.prompt`.
 */
export function askListening<T>(listener: Listener, askPrompt: () => Promise<T>): Promise<T> {
  const call = { listener, isUsed: false }
  attached = call
  try {
    const answer = askPrompt()
    if (!call.isUsed) {
      const forget = () => silentCalls.delete(answer)
      silentCalls.add(answer)
      answer.then(forget, forget)
    }
    return answer
  } finally {
    attached = undefined
  }
}

function takeListener(label: string): Listener {
  if (attached) attached.isUsed = true
  else if (silentCalls.size > 0) console.warn(label, 'no listener. Did a prompt function await anything before `ask…`?')
  return attached?.listener ?? {}
}

/** Sends a prompt and resolves to the trimmed answer. Logs an error, and rejects with it. */
export const ask = (question: Question): Promise<string> => request(question, takeListener(question.label))

/** Like `ask`, but for JSON answers, which are not streamed, and not shown if they are cut off. */
export const askForJson = (question: Question): Promise<string> =>
  request(question, toJsonListener(takeListener(question.label)))

const toJsonListener = ({ onFailure, signal }: Listener): Listener => ({
  signal,
  onFailure: (error) => {
    if (error instanceof IncompleteAnswerError) error.isJson = true
    onFailure?.(error)
  },
})

/** Never rejects: resolves to one stand-in for an empty answer, and to another if the request fails. */
export const askForText = (question: Question, fallbacks: { empty: StandIn; failed: StandIn }): Promise<string> =>
  request(question, takeListener(question.label)).then(
    (answer) => answer || fallbacks.empty,
    () => fallbacks.failed,
  )

/** Never rejects: resolves to `null` if the request fails or `parse` returns `null`. */
export async function askAndParse<T>(question: Question, parse: (answer: string) => T | null): Promise<T | null> {
  try {
    const record = parse(await askForJson(question))
    if (record === null) console.error(question.label, 'the answer is invalid')
    return record
  } catch {
    return null
  }
}

async function request({ prompt, label, retries = 0 }: Question, { onPiece, onFailure, signal }: Listener) {
  try {
    const text = typeof prompt === 'string' ? prompt : await prompt
    const send = () =>
      onPiece
        ? aiService.generateContentStream(text, onPiece, undefined, signal)
        : aiService.generateContent(text, undefined, signal)
    return (await retryOn429(send, retries)).trim()
  } catch (error) {
    console.error(label, error)
    onFailure?.(error)
    throw error
  }
}

// --- stand-ins ------------------------------------------------------------------------------------------------------

/** A fixed text shown instead of an AI answer. The empty text is one, too: the screen then shows its own text. */
export type StandIn = '' | (string & { readonly standIn: true })

const standIns = new Set<string>([''])

/** Registers a text as a stand-in, so that `isStandIn` recognises it. */
export function standIn(text: string): StandIn {
  standIns.add(text)
  return text as StandIn
}

/** Whether a text is a stand-in, which must not be saved as an answer. */
export const isStandIn = (text: string) => standIns.has(text)

// --- parsing answers ------------------------------------------------------------------------------------------------

/** Parses the JSON object in an answer, from the first `{` to the last `}`; `null` if it is missing or invalid. */
export const parseJsonObject = (answer: string) => parseBetween(answer, '{', '}') as Record<string, unknown> | null

/** Like `parseJsonObject`, for a list in `[]`. */
export const parseJsonList = (answer: string) => parseBetween(answer, '[', ']') as unknown[] | null

/** Valid JSON between braces is always an object, and between brackets a list. */
function parseBetween(answer: string, opening: string, closing: string): unknown {
  const start = answer.indexOf(opening)
  const end = answer.lastIndexOf(closing)
  if (start < 0 || end < start) return null
  const json = answer.slice(start, end + 1)
  return parseJsonOrNull(json) ?? parseJsonOrNull(repairJson(json))
}

/** Small models often write line breaks inside texts, and commas after the last item. */
const repairJson = (json: string) =>
  json
    .replace(/"(?:[^"\\]|\\.)*"/g, (text) => text.replaceAll('\n', '\\n'))
    .replace(/\s+/g, ' ')
    .replace(/, ?(?=[}\]])/g, '')

/** Returns a parser that validates the JSON object of an answer, for `askAndParse`. */
export const parseJsonAs =
  <T>(schema: GenericSchema<unknown, T>) =>
  (answer: string): T | null => {
    const result = safeParse(schema, parseJsonObject(answer))
    return result.success ? result.output : null
  }

export const parseJsonOrNull = (text: string | null | undefined): unknown => parseJson(text ?? undefined) ?? null

// --- rate limits ----------------------------------------------------------------------------------------------------

/** Retries a rate-limited call (429), and doubles the delay each time. */
export async function retryOn429<T>(call: () => Promise<T>, retries = 3, delayMs = 2000): Promise<T> {
  try {
    return await call()
  } catch (error) {
    if (retries <= 0 || !isRateLimit(error)) throw error
    console.warn(`AI Request 429, retrying... (${retries} left)`)
    await wait(delayMs)
    return retryOn429(call, retries - 1, delayMs * 2)
  }
}

/** `call` may throw any error, and some name the status only in their text. */
const isRateLimit = (error: unknown) =>
  String(error).includes('429') || (error as { status?: unknown } | undefined)?.status === 429
