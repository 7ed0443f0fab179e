import { REFLECT_BIAS_TAGS, type Review } from './reflections'

/** A day's review as input for a prompt, with the labels of its tags instead of their ids. */
export const describeReview = (dateKey: string, { mood, wins, gap, next, biasTags, reasonTags }: Review) => ({
  dateKey,
  mood,
  wins,
  gap,
  next,
  biasTags: biasTags.map((tag) => REFLECT_BIAS_TAGS.find(({ id }) => id === tag)?.label ?? tag),
  reasonTags,
})
