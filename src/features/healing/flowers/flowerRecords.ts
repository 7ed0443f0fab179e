import { array, fallback, type InferOutput, isoTimestamp, object, pipe, string, transform } from 'valibot'
import { storedList } from '@/platform/storedValue'
import { texts } from '@/services/prompts/answerFields'
import { type MoodEntry, type MoodType, moodDiaryService } from '@/services/wellness/moodDiary'
import { offerUndo } from '@/ui/deletion'
import { getDateKey } from '@/utils/days'
import { FLOWER_MOODS, type FlowerMood } from './flowerCatalogue'
import { moodTypeFromText } from './flowerChoice'

const FlowerRecordSchema = pipe(
  object({
    /** The moment at which the mood was chosen. */
    date: pipe(string(), isoTimestamp()),
    mood: string(),
    flower: object({
      id: string(),
      name: string(),
      englishName: fallback(string(), ''),
      flowerLanguage: fallback(string(), ''),
      healingMessage: fallback(string(), ''),
      moodMatch: fallback(array(string()), () => []),
      category: fallback(string(), ''),
      color: fallback(string(), ''),
      svgPlaceholder: fallback(string(), ''),
    }),
    energyTags: texts(),
  }),
  // `date` in milliseconds, for sorting.
  transform((record) => ({ ...record, timestamp: Date.parse(record.date) })),
)
/** The flower card of one day. */
export type FlowerRecord = InferOutput<typeof FlowerRecordSchema>

/** Newest first, at most one a day. */
export const flowerRecords = storedList('solvane_flower_healing_records_v1', FlowerRecordSchema)

const getRecordDay = ({ date }: FlowerRecord) => getDateKey(new Date(date))

export const findFlowerOfDay = (records: readonly FlowerRecord[], day: string) =>
  records.find((record) => getRecordDay(record) === day)

const withoutDayOf = (records: readonly FlowerRecord[], record: FlowerRecord) =>
  records.filter((other) => getRecordDay(other) !== getRecordDay(record))

export const saveFlowerOfDay = (record: FlowerRecord) =>
  flowerRecords.change((records) =>
    [record, ...withoutDayOf(records, record)].toSorted((a, b) => b.timestamp - a.timestamp),
  )

/** Like `deleteRecord`, for records without an id: their day identifies them. */
export function deleteFlowerRecord(record: FlowerRecord) {
  void flowerRecords.change((records) => withoutDayOf(records, record))
  offerUndo(`已删除「${record.flower.name}」`, () => void saveFlowerOfDay(record))
}

// --- the mood diary -------------------------------------------------------------------------------------------------

/** Moods that `moodTypeFromText` would get wrong: 需要平静, for example, names what the user lacks. */
const MOOD_TYPE_EXCEPTIONS: Readonly<Record<string, MoodType>> = {
  需要平静: 'anxious',
  迷茫无措: 'anxious',
  渴望被爱: 'sad',
  需要力量: 'tired',
}

export const getDiaryMoodType = (mood: string) => MOOD_TYPE_EXCEPTIONS[mood] ?? moodTypeFromText(mood)

/** Whether the entry is still as `logFlowerMood` saves it, so not written or edited by the user. */
const isAutomaticEntry = ({ description, moodType, sensation }: MoodEntry) =>
  FLOWER_MOODS.some(({ mood }) => mood === description) && moodType === getDiaryMoodType(description) && !sensation

/** Saves the mood in the mood diary, unless the user has already written an entry for that day. */
export async function logFlowerMood({ mood }: FlowerMood, now = new Date()) {
  const entry = moodDiaryService.getEntryByDate(now)
  if (entry && !isAutomaticEntry(entry)) return
  await moodDiaryService.saveMood(getDiaryMoodType(mood), mood, now)
}
