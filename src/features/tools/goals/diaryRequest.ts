import { observable } from '@/utils/observable'

/** The day that was last chosen in the list of the diary, which the goals screen below it then shows. */
export const diaryRequest = observable<{ dateKey: string } | undefined>(undefined)

export const showInDiary = (dateKey: string) => diaryRequest.change(() => ({ dateKey }))
