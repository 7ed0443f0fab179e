import { observable } from '@/utils/observable'

/** The day last selected in `ReflectDiaryList`. A new object for each tap, so that the same day can open again. */
export const reviewRequest = observable<{ dateKey: string } | undefined>(undefined)

export const showReview = (dateKey: string) => reviewRequest.change(() => ({ dateKey }))
