import { useEffect, useState } from 'react'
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
/** What was entered belongs to the day on which it was begun. */
type Draft = Fields & { day: string; isSaved?: boolean }

export const isMood = (type: string): type is MoodType => Object.hasOwn(MOOD_TYPES, type)
const isSensation = (type: string): type is BodySensation => Object.hasOwn(BODY_SENSATIONS, type)

const readEntry = (entry: MoodEntry | undefined): Fields => ({
  moodType: entry && isMood(entry.moodType) ? entry.moodType : undefined,
  sensation: entry?.sensation && isSensation(entry.sensation) ? entry.sensation : undefined,
  description: entry?.description ?? '',
})

const isSame = (a: Fields, b: Fields) =>
  a.moodType === b.moodType && a.sensation === b.sensation && a.description === b.description

/** Waits here while the page is closed. */
let unfinished: Draft | undefined

/**
 * The form of the day. It follows midnight unless something is entered and not saved: then it keeps its day until that
 * is saved and the person comes back.
 */
export function useMoodForm() {
  const today = useToday()
  const entries = useStored(moodDiaryService.entries)
  const [draft, setDraft] = useState(unfinished)
  const put = (next: Draft | undefined) => {
    unfinished = next
    setDraft(next)
  }
  useEffect(() => {
    const moveOn = () => {
      if (!document.hidden && unfinished?.isSaved) {
        unfinished = undefined
        setDraft(undefined)
      }
    }
    moveOn()
    document.addEventListener('visibilitychange', moveOn)
    return () => document.removeEventListener('visibilitychange', moveOn)
  }, [])

  const day = draft?.day ?? today
  const saved = entries.find(({ date }) => date === day)
  const fields = draft ?? readEntry(saved)
  const { moodType, sensation, description } = fields
  const save = async () => {
    if (!moodType) return false
    const sent = unfinished
    const kept = await moodDiaryService.saveMood(moodType, description, noonOf(parseDateKey(day)!), sensation)
    // What was typed meanwhile is not saved yet.
    if (kept && unfinished === sent) put(day === today ? undefined : { day, ...fields, isSaved: true })
    return kept !== null
  }
  const edit = (change: Partial<Fields>) => {
    const next = { moodType, sensation, description, ...change }
    put(isSame(next, readEntry(saved)) ? undefined : { ...next, day })
  }
  return {
    day,
    isToday: day === today,
    hasChanges: draft !== undefined && !draft.isSaved,
    isSaved: saved !== undefined,
    moodType,
    sensation,
    description,
    edit,
    save,
    discard: () => put(undefined),
  }
}
