import { useEffect } from 'react'
import { boolean, type InferOutput, nullable, object, optional, string } from 'valibot'
import { DateKey, storedValue } from '@/platform/storedValue'
import {
  BODY_SENSATIONS,
  type BodySensation,
  MOOD_TYPES,
  type MoodEntry,
  type MoodType,
  moodDiaryService,
} from '@/services/wellness/moodDiary'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { noonOf, parseDateKey } from '@/utils/days'

type Fields = { moodType?: MoodType; sensation?: BodySensation; description: string }

const DraftSchema = object({
  day: DateKey,
  moodType: optional(string()),
  sensation: optional(string()),
  description: string(),
  /** `true` if nothing is unsaved: a past day then only stays in the form until the user returns. */
  isSaved: optional(boolean()),
})
type Draft = InferOutput<typeof DraftSchema>

/** The draft, with the day on which the user began it. Survives a restart. */
const unsavedMood = storedValue('mood-diary-unsaved', nullable(DraftSchema), () => null)

export const isMood = (type: string): type is MoodType => Object.hasOwn(MOOD_TYPES, type)
const isSensation = (type: string): type is BodySensation => Object.hasOwn(BODY_SENSATIONS, type)

const toFields = (entry: Draft | MoodEntry | undefined): Fields => ({
  moodType: entry?.moodType && isMood(entry.moodType) ? entry.moodType : undefined,
  sensation: entry?.sensation && isSensation(entry.sensation) ? entry.sensation : undefined,
  description: entry?.description ?? '',
})

const isSame = (a: Fields, b: Fields) =>
  a.moodType === b.moodType && a.sensation === b.sensation && a.description === b.description

const writeDraft = (draft: Draft | null) => void unsavedMood.write(draft)

/**
 * The mood form of today. A draft from before midnight keeps its day. Once it is saved, the form changes to today as
 * soon as the user returns to the screen or the app.
 */
export function useMoodForm() {
  const today = useToday()
  const entries = useStored(moodDiaryService.entries)
  const draft = useStored(unsavedMood)
  useEffect(() => {
    const resetIfSaved = () => {
      if (!document.hidden && unsavedMood.read()?.isSaved) writeDraft(null)
    }
    resetIfSaved()
    document.addEventListener('visibilitychange', resetIfSaved)
    return () => document.removeEventListener('visibilitychange', resetIfSaved)
  }, [])

  const day = draft?.day ?? today
  const saved = entries.find(({ date }) => date === day)
  const fields = toFields(draft ?? saved)
  const { moodType, sensation, description } = fields
  const endDraft = (shown: Fields) => writeDraft(day === today ? null : { day, ...shown, isSaved: true })
  const save = async () => {
    // Only for the type: without a mood, the button is disabled.
    if (!moodType) return false
    const draftBefore = unsavedMood.read()
    const savedEntry = await moodDiaryService.saveMood(moodType, description, noonOf(parseDateKey(day)!), sensation)
    // Input typed while saving stays unsaved.
    if (savedEntry && unsavedMood.read() === draftBefore) endDraft(fields)
    return savedEntry !== null
  }
  const edit = (change: Partial<Fields>) => {
    const next = { moodType, sensation, description, ...change }
    if (isSame(next, toFields(saved))) endDraft(next)
    else writeDraft({ ...next, day })
  }
  return {
    day,
    isToday: day === today,
    hasChanges: draft !== null && !draft.isSaved,
    hasEntry: saved !== undefined,
    moodType,
    sensation,
    description,
    edit,
    save,
    discard: () => writeDraft(null),
  }
}
