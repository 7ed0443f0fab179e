import { REFLECT_BIAS_TAGS, type Review } from './reflections'

/** A day's review as a prompt takes it: the ids of tags would tell a model little. */
export const describeReview = (dateKey: string, { mood, wins, gap, next, biasTags, reasonTags }: Review) => ({
  dateKey,
  mood,
  wins,
  gap,
  next,
  biasTags: biasTags.map((tag) => REFLECT_BIAS_TAGS.find(({ id }) => id === tag)?.label ?? tag),
  reasonTags,
})
