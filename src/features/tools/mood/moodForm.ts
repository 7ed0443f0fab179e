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

const FormSchema = object({
  day: DateKey,
  moodType: optional(string()),
  sensation: optional(string()),
  description: string(),
  /** `true` if a past day has no unsaved changes, and only stays in the form until the user returns. */
  isSaved: optional(boolean()),
})
type FormContent = InferOutput<typeof FormSchema>

/** The content of the form, if it is not simply today's entry: unsaved changes, or a past day. Survives a restart. */
const storedForm = storedValue('mood-diary-unsaved', nullable(FormSchema), () => null)

export const isMood = (type: string): type is MoodType => Object.hasOwn(MOOD_TYPES, type)
const isSensation = (type: string): type is BodySensation => Object.hasOwn(BODY_SENSATIONS, type)

const toFields = (entry: FormContent | MoodEntry | undefined): Fields => ({
  moodType: entry?.moodType && isMood(entry.moodType) ? entry.moodType : undefined,
  sensation: entry?.sensation && isSensation(entry.sensation) ? entry.sensation : undefined,
  description: entry?.description ?? '',
})

const isSame = (a: Fields, b: Fields) =>
  a.moodType === b.moodType && a.sensation === b.sensation && a.description === b.description

const writeForm = (content: FormContent | null) => void storedForm.write(content)

/**
 * The mood form of today. Changes that were begun before midnight keep their day. Once they are saved, the form shows
 * today as soon as the user returns to the screen or the app.
 */
export function useMoodForm() {
  const today = useToday()
  const entries = useStored(moodDiaryService.entries)
  const form = useStored(storedForm)
  useEffect(() => {
    const resetIfSaved = () => {
      if (!document.hidden && storedForm.read()?.isSaved) writeForm(null)
    }
    resetIfSaved()
    document.addEventListener('visibilitychange', resetIfSaved)
    return () => document.removeEventListener('visibilitychange', resetIfSaved)
  }, [])

  const day = form?.day ?? today
  const saved = entries.find(({ date }) => date === day)
  const fields = toFields(form ?? saved)
  const { moodType, sensation, description } = fields
  const endEditing = (shown: Fields) => writeForm(day === today ? null : { day, ...shown, isSaved: true })
  const save = async () => {
    // Only for the type: without a mood, the button is disabled.
    if (!moodType) return false
    const formBefore = storedForm.read()
    const savedEntry = await moodDiaryService.saveMood(moodType, description, noonOf(parseDateKey(day)!), sensation)
    // Input typed while saving stays unsaved.
    if (savedEntry && storedForm.read() === formBefore) endEditing(fields)
    return savedEntry !== null
  }
  const edit = (change: Partial<Fields>) => {
    const next = { moodType, sensation, description, ...change }
    if (isSame(next, toFields(saved))) endEditing(next)
    else writeForm({ ...next, day })
  }
  return {
    day,
    isToday: day === today,
    hasChanges: form !== null && !form.isSaved,
    hasEntry: saved !== undefined,
    moodType,
    sensation,
    description,
    edit,
    save,
    /** Also discards unsaved changes. */
    showToday: () => writeForm(null),
  }
}
