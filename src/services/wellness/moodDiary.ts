/*
 * Keeps a diary of moods with one entry for each day, and counts the moods of a month. The entries
 * form one list under a single storage key; a save hands `entries.change` a function that derives
 * the new list. Days are compared as date key strings, so lookup, replacement and the monthly
 * count all depend on `formatDate` giving the same form.
 */
import { fallback, type InferOutput, object, optional, string } from 'valibot'
import { formatDay, getDateKey } from '@/utils/days'
import { hueLabel } from '@/utils/hues'
import { createId } from '@/utils/ids'
import type { ChakraId } from '../profile/userProfile'
import { diaryList } from './diaryList'

export const MOOD_TYPES = {
  happy: { label: '开心', icon: '😊', ...hueLabel('yellow') },
  calm: { label: '平静', icon: '😌', ...hueLabel('emerald') },
  sad: { label: '难过', icon: '😢', ...hueLabel('blue') },
  excited: { label: '兴奋', icon: '🤩', ...hueLabel('pink') },
  tired: { label: '疲惫', icon: '😫', ...hueLabel('purple') },
  angry: { label: '生气', icon: '😡', ...hueLabel('rose') },
  anxious: { label: '焦虑', icon: '😰', ...hueLabel('orange') },
}
export type MoodType = keyof typeof MOOD_TYPES

type Sensation = { label: string; icon: string; chakraId: ChakraId; chakraName: string }

/**
 * `satisfies` checks each entry against `Sensation` but keeps the literal keys, from which
 * `BodySensation` is derived.
 */
export const BODY_SENSATIONS = {
  tight: { label: '紧绷', icon: '😣', chakraId: 'root', chakraName: '海底轮' },
  relaxed: { label: '松弛', icon: '🧖', chakraId: 'sacral', chakraName: '脐轮' },
  warm: { label: '温暖', icon: '♨️', chakraId: 'heart', chakraName: '心轮' },
  cool: { label: '清凉', icon: '🍃', chakraId: 'throat', chakraName: '喉轮' },
  tingling: { label: '刺痛', icon: '⚡', chakraId: 'solar', chakraName: '太阳神经丛' },
  numb: { label: '麻木', icon: '😶', chakraId: 'root', chakraName: '海底轮' },
  heavy: { label: '沉重', icon: '🪨', chakraId: 'root', chakraName: '海底轮' },
  light: { label: '轻盈', icon: '🎈', chakraId: 'crown', chakraName: '顶轮' },
  blocked: { label: '堵塞', icon: '🧱', chakraId: 'throat', chakraName: '喉轮' },
} satisfies Record<string, Sensation>
export type BodySensation = keyof typeof BODY_SENSATIONS

/**
 * `moodType` and `date` have no fallback, so an entry lacking either is invalid, while other
 * damaged fields are replaced. Any string passes as `moodType`, even one that is not in
 * `MOOD_TYPES`.
 */
const MoodEntrySchema = object({
  id: fallback(string(), () => createId()),
  moodType: string(),
  description: fallback(string(), ''),
  sensation: fallback(optional(string()), undefined),
  date: string(),
  createdAt: fallback(string(), ''),
  updatedAt: fallback(string(), ''),
})
export type MoodEntry = InferOutput<typeof MoodEntrySchema>

export type MoodMonthlyStats = { moodCounts: Record<MoodType, number>; totalDays: number }

/** Stores one mood for each calendar day. */
export class MoodDiaryService {
  readonly storageKey = 'mood-diary-data'
  /**
   * Must stay below `storageKey`, as class fields are initialized in order.
   */
  readonly entries = diaryList<MoodEntry>(this.storageKey, MoodEntrySchema, {
    unreadable: '获取心情数据失败:',
    unsaved: '保存心情数据失败:',
  })

  getAllEntries = (): MoodEntry[] => this.entries.read()
  /**
   * Replaces the whole list, without checking that each day occurs only once.
   */
  saveEntries = (entries: MoodEntry[]): Promise<boolean> => this.entries.change(() => entries)

  getEntryByDate(date: Date | string): MoodEntry | null {
    // A string is compared as it is, so it must already be a date key.
    const dateKey = typeof date === 'string' ? date : this.formatDate(date)
    return this.getAllEntries().find((entry) => entry.date === dateKey) ?? null
  }

  /** Saves the mood of a day, replacing an earlier one of that day. Resolves to `null` if saving fails. */
  async saveMood(
    moodType: MoodType,
    description: string,
    date: Date = new Date(),
    sensation?: BodySensation,
  ): Promise<MoodEntry | null> {
    const existing = this.getEntryByDate(date)
    const now = new Date().toISOString()
    // A second save on the same day keeps the `id` and `createdAt` of the first. The other fields
    // are overwritten, so omitting `sensation` clears an earlier one.
    const base = existing ?? { id: this.generateId(), date: this.formatDate(date), createdAt: now }
    const newEntry: MoodEntry = { ...base, moodType, description, sensation, updatedAt: now }
    const isSameDay = (entry: MoodEntry) => entry.date === newEntry.date
    // Looks for the day in the list passed in, not in `existing`. A replaced entry keeps its
    // position and a new one goes to the end, so the list is in order of first saving, not of
    // date.
    const isSaved = await this.entries.change((entries) =>
      entries.some(isSameDay) ? entries.map((entry) => (isSameDay(entry) ? newEntry : entry)) : [...entries, newEntry],
    )
    return isSaved ? newEntry : null
  }

  /** `month` is 0 for January. */
  getMonthlyStats = (year: number, month: number): MoodMonthlyStats =>
    countMonthlyMoods(this.getAllEntries(), formatDay({ year, month: month + 1, day: 1 }).slice(0, 7))

  /** The form of `date` in the entries. */
  formatDate = (date: Date): string => getDateKey(date)
  generateId = () => createId()
}

/** `monthKey` is `YYYY-MM`. */
export function countMonthlyMoods(entries: readonly MoodEntry[], monthKey: string): MoodMonthlyStats {
  const monthEntries = entries.filter(({ date }) => date.startsWith(`${monthKey}-`))
  const count = (mood: string) => monthEntries.filter(({ moodType }) => moodType === mood).length
  // Moods without entries get 0. An entry with an unknown mood counts only in `totalDays`: two
  // `happy` entries and an unknown one give `happy: 2` and `totalDays: 3`.
  const moodCounts = Object.fromEntries(Object.keys(MOOD_TYPES).map((mood) => [mood, count(mood)]))
  return { moodCounts: moodCounts as Record<MoodType, number>, totalDays: monthEntries.length }
}

export const moodDiaryService = new MoodDiaryService()
