import { fallback, type InferOutput, nonEmpty, number, object, pipe, string } from 'valibot'
import { listOfRecords, listWithin, saveChange, saveRecord, storedValue } from '@/platform/storedValue'
import { listOrEmpty } from '../prompts/answerFields'
import { createShortId } from './shortId'

export const SAVED_CONTENT_KEY = 'solvane_saved_content_v1'
export const MAX_SAVED_ITEMS = 60

const SavedAnswerSchema = object({
  id: pipe(string(), nonEmpty()),
  /** The question or title under which the text was saved. */
  query: string(),
  content: string(),
  tags: listOrEmpty(string()),
  /** Epoch milliseconds. */
  createdAt: fallback(number(), 0),
  source: fallback(string(), 'ai_search'),
})
/** An AI text that the user has saved as a favourite. */
export type SavedAnswer = InferOutput<typeof SavedAnswerSchema>

const storedContent = storedValue(
  SAVED_CONTENT_KEY,
  object({ version: fallback(number(), 1), items: listOfRecords(SAVED_CONTENT_KEY, SavedAnswerSchema) }),
  () => ({ version: 1, items: [] }),
)
/** Most recently saved first. */
export const savedAnswers = listWithin(storedContent, 'items')
// Node has no `dispatchEvent`.
savedAnswers.subscribe(() => globalThis.dispatchEvent?.(new Event('saved-content-update')))

/** Records are saved in this order, unless the device's clock was changed meanwhile. */
export const sortNewestFirst = (answers: readonly SavedAnswer[]) =>
  answers.toSorted((a, b) => b.createdAt - a.createdAt)

export const savedContent = {
  getAll: () => sortNewestFirst(savedAnswers.read()),

  /** Resolves to `undefined` if saving fails. Rejects with a message for the user if the answer can't be added. */
  async add(query: string, content: string, tags: string[] = []): Promise<SavedAnswer | undefined> {
    if (savedAnswers.read().length >= MAX_SAVED_ITEMS) {
      throw new Error(`收藏夹已满（最多 ${MAX_SAVED_ITEMS} 条），请先清理旧内容。`)
    }
    if (savedContent.isSaved(query, content)) throw new Error('该内容已在收藏夹中。')
    const answer = { id: createShortId(), query, content, tags, createdAt: Date.now(), source: 'ai_search' }
    const isSaved = await saveRecord(savedAnswers, answer)
    return isSaved ? answer : undefined
  },

  remove: (id: string) => saveChange(savedAnswers, (answers) => answers.filter((answer) => answer.id !== id)),

  async updateTags(id: string, tags: string[]): Promise<boolean> {
    const answer = savedAnswers.read().find((saved) => saved.id === id)
    return answer !== undefined && saveRecord(savedAnswers, { ...answer, tags })
  },

  /** Returns each tag once. Sorted by character code, so that their order is the same on all devices. */
  getAllTags: (answers: readonly SavedAnswer[] = savedAnswers.read()) =>
    [...new Set(answers.flatMap(({ tags }) => tags))].sort(),

  isSaved: (query: string, content: string) =>
    savedAnswers.read().some((answer) => answer.query === query && answer.content === content),
}
