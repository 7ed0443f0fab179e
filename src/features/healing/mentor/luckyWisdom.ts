/** The data of the AI mentor: the draft, the current request and the history. */

import { boolean, fallback, type InferOutput, number, object, string } from 'valibot'
import { storedList, storedValue } from '@/platform/storedValue'
import { ask, askListening } from '@/services/prompts/answers'
import { buildLuckyWisdomPrompt } from '@/services/prompts/luckyWisdom'
import { deleteRecord } from '@/ui/deletion'
import { describeNotSaved } from '@/ui/saving'
import { randomCharacters } from '@/utils/ids'
import { observable } from '@/utils/observable'
import { pickByHash } from '@/utils/random'

export const LUCKY_WISDOM_PRESET_QUESTIONS = [
  '我最近总在内耗，怎么先放过自己？',
  '我很怕失败，如何把恐惧变成行动？',
  '工作和情绪都乱，先做哪一步最有效？',
  '怎么判断一件事是情绪冲动还是长期利益？',
  '如何与原生家庭的压力和解，但不失边界？',
]

const LUCKY_WISDOM_QUOTES = [
  '逻辑通了，情绪才会稳；先把事看清，再把心放平。',
  '放过自己不是躺平，而是停止无效内耗，去做有效一步。',
  '恐惧不是路障，是命运给你的台阶。',
  '同流而不合污，趋利也要守住底线。',
  '远行、学艺、奇遇、和解，人生维度会自己抬升。',
  '真正的强大，不是硬撑，而是敢于面对并调整。',
  '人先把自己做明白，路才会越走越亮。',
]

/** Picks by the digits of the date without leading zeros, such as 202535 for 2025-03-05. */
export const pickQuote = (dateKey: string): string =>
  pickByHash(LUCKY_WISDOM_QUOTES, Number(dateKey.split('-').map(Number).join('')))

export const LUCKY_WISDOM_HISTORY_MAX = 50

const LuckyWisdomEntrySchema = object({
  id: fallback(string(), () => createEntryId()),
  question: string(),
  answer: string(),
  /** Epoch milliseconds. */
  createdAt: fallback(number(), 0),
  isFavorite: fallback(boolean(), false),
})
export type LuckyWisdomEntry = InferOutput<typeof LuckyWisdomEntrySchema>

const createEntryId = () => `${Date.now()}_${randomCharacters(6)}`

export const luckyWisdomHistory = storedList('solvane_lucky_wisdom_history_v1', LuckyWisdomEntrySchema, {
  limit: LUCKY_WISDOM_HISTORY_MAX,
})

export const toggleFavorite = (id: string) =>
  luckyWisdomHistory.change((entries) =>
    entries.map((entry) => (entry.id === id ? { ...entry, isFavorite: !entry.isFavorite } : entry)),
  )

/** The draft of the question, which survives a restart. */
export const unsentQuestion = storedValue('solvane_lucky_wisdom_unsent_v1', string(), () => '')

/** The newest question and its answer. A running request continues when the screen closes. */
export type Exchange = {
  question: string
  answer: string
  failure?: unknown
  /** Cancels the request; `undefined` once it has ended. */
  stop?: () => void
}
export const exchange = observable<Exchange | undefined>(undefined)

/** Called when the screen closes. A running request continues. */
export const clearFinishedExchange = () => exchange.change((current) => (current?.stop ? current : undefined))

/** Also removes the answer below the question field, if it is the same. */
export function deleteEntry(entry: LuckyWisdomEntry) {
  deleteRecord(luckyWisdomHistory, entry, entry.question)
  exchange.change((current) => (current?.answer === entry.answer && !current.stop ? undefined : current))
}

const NO_ANSWER = '先停一分钟，慢慢呼吸。把最重要的一件小事写下来，马上开始。'
const NOT_SAVED = describeNotSaved('这条回答还在这里，但关闭应用后可能会丢失。')

/** Does nothing while another request is running. */
export async function askMentor(typed: string, nickname: string) {
  const question = typed.trim()
  if (!question || exchange.read()?.stop) return
  const controller = new AbortController()
  const { signal } = controller
  let answer = ''
  const show = (change: Partial<Exchange>) => {
    if (!signal.aborted) exchange.change(() => ({ question, answer, ...change }))
  }
  const stop = () => {
    // Keeps the part of the answer that has arrived.
    exchange.change(() => (answer ? { question, answer } : undefined))
    controller.abort()
  }
  const onPiece = (piece: string) => {
    answer += piece
    show({ stop })
  }
  show({ stop })
  try {
    const prompt = buildLuckyWisdomPrompt(nickname, question)
    answer = await askListening({ onPiece, signal }, () => ask({ prompt, label: 'Lucky Wisdom Error:' }))
    if (!answer) return show({ answer: NO_ANSWER })
    const entry = { id: createEntryId(), question, answer, createdAt: Date.now(), isFavorite: false }
    if (!(await luckyWisdomHistory.add(entry))) return show({ failure: new Error(NOT_SAVED) })
    show({})
    // Text typed meanwhile stays: it is the next question.
    if (unsentQuestion.read().trim() === question) void unsentQuestion.write('')
  } catch (failure) {
    show({ failure })
  }
}
