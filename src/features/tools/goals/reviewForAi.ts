import { hasSampleBirth } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { REFLECT_BIAS_TAGS, type Review } from './reflections'

/** The signs of the sample person say nothing of whoever wrote the diary. */
export function describeReader(profile: UserProfile) {
  const { zodiac = '', chineseZodiac = '' } = hasSampleBirth(profile) ? {} : profile
  return { nickname: profile.nickname || '你', zodiac, chineseZodiac }
}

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
