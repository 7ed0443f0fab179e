import type { Tint } from '@/ui/tint'

const GOOD_RATING = 80

export const getRatingTint = (rating: number): Tint => (rating >= GOOD_RATING ? 'jade' : 'ochre')
