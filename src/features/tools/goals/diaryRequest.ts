import { observable } from '@/utils/observable'

/** The day last selected in `ReflectDiaryList`. A new object for each tap, so that the same day can open again. */
export const diaryRequest = observable<{ dateKey: string } | undefined>(undefined)

export const showInDiary = (dateKey: string) => diaryRequest.change(() => ({ dateKey }))
