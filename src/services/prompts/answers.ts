import { type GenericSchema, safeParse } from 'valibot'
import { parseJson } from '@/platform/storedValue'
import { wait } from '@/utils/wait'
import { aiService } from '../ai/aiService'
import { IncompleteAnswerError } from '../ai/requests'

/**
 * What every prompt builder does after it has written its prompt: ask, check the answer, and fall back.
 *
 *     const SILENT = standIn('卦象深奥，需静心体悟。')
 *     return askForText({ prompt: withTimeContext(prompt), label: 'AI Hexagram Error:' }, { empty: SILENT, failed: … })
 *     return askAndParse({ prompt, label: 'AI Diet Error:' }, parseJsonAs(DietSchema))
 *
 * A screen asks with `useAiAnswer`, which shows whatever text it gets and keeps only an answer.
 */
export type Question = {
  /** It comes later where it first gathers what it needs. */
  prompt: string | Promise<string>
  /** What the console says before the error of a failed request. */
  label: string
  /** How often a request that was refused for its rate is sent again. */
  retries?: number
}

/** What the one who asks through a prompt function can hear beside its answer. */
export type Listener = {
  /** A piece of a text as it arrives; a record comes whole. */
  onPiece?: (text: string) => void
  /** Why an answer is missing, also where a text stands in for it. */
  onFailure?: (error: unknown) => void
  /** Ends the request. */
  signal?: AbortSignal
}

let listener: Listener = {}

/** Asks through a prompt function and listens, so that no prompt has to hand anything on. */
export function askListening<T>(heard: Listener, askPrompt: () => Promise<T>): Promise<T> {
  listener = heard
  try {
    return askPrompt()
  } finally {
    listener = {}
  }
}

/** Sends a prompt and answers the text without blanks around it; a failure is logged and passed on. */
export const ask = (question: Question): Promise<string> => request(question, listener)

/** The same for an answer that holds a record: nobody reads its pieces. */
export const askWhole = (question: Question): Promise<string> => request(question, withoutPieces(listener))

const withoutPieces = ({ onFailure, signal }: Listener): Listener => ({
  signal,
  onFailure: (error) => {
    if (error instanceof IncompleteAnswerError) error.isRecord = true
    onFailure?.(error)
  },
})

/** Never fails: one text stands in for an empty answer, another for a failed request. */
export const askForText = (question: Question, instead: { empty: StandIn; failed: StandIn }): Promise<string> =>
  request(question, listener).then(
    (answer) => answer || instead.empty,
    () => instead.failed,
  )

/** Never fails: null stands for a failed request and for an answer of which `read` can use nothing. */
export async function askAndParse<T>(question: Question, read: (answer: string) => T | null): Promise<T | null> {
  try {
    const record = read(await askWhole(question))
    if (record === null) console.error(question.label, 'the answer holds nothing usable')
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

// --- texts that stand in for an answer ------------------------------------------------------------------------------

/** A fixed text shown in place of a reading. The empty text is one, too. */
export type StandIn = '' | (string & { readonly standIn: true })

const standIns = new Set<string>([''])

export function standIn(text: string): StandIn {
  standIns.add(text)
  return text as StandIn
}

/** Whether a text only stands in for an answer, so that it must not be kept as one. */
export const isStandIn = (text: string) => standIns.has(text)

// --- what an answer holds -------------------------------------------------------------------------------------------

/** The JSON object in an answer, from its first opening brace to its last closing one. */
export const parseJsonObject = (answer: string) => parseBetween(answer, '{', '}') as Record<string, unknown> | null

/** The same for a list and its brackets. */
export const parseJsonList = (answer: string) => parseBetween(answer, '[', ']') as unknown[] | null

function parseBetween(answer: string, opening: string, closing: string): unknown {
  const start = answer.indexOf(opening)
  const end = answer.lastIndexOf(closing)
  return start < 0 || end < start ? null : parseJsonOrNull(answer.slice(start, end + 1))
}

/** Reads the JSON object of an answer by a schema, for `askForRecord`. */
export const parseJsonAs =
  <T>(schema: GenericSchema<unknown, T>) =>
  (answer: string): T | null => {
    const result = safeParse(schema, parseJsonObject(answer))
    return result.success ? result.output : null
  }

export const parseJsonOrNull = (text: string | null | undefined): unknown => parseJson(text ?? undefined) ?? null

export const asOptionalString = (value: unknown) => (typeof value === 'string' ? value : undefined)

export const asFiniteNumber = (value: unknown) =>
  typeof value === 'number' && Number.isFinite(value) ? value : undefined

// --- rate limits ----------------------------------------------------------------------------------------------------

/** Repeats a call that was refused for its rate, each time after twice the wait. */
export async function retryOn429<T>(call: () => Promise<T>, retries = 3, delay = 2000): Promise<T> {
  try {
    return await call()
  } catch (error) {
    if (retries <= 0 || !isRateLimit(error)) throw error
    console.warn(`AI Request 429, retrying... (${retries} left)`)
    await wait(delay)
    return retryOn429(call, retries - 1, delay * 2)
  }
}

const isRateLimit = (error: unknown) =>
  String(error).includes('429') || (error as { status?: unknown } | undefined)?.status === 429
