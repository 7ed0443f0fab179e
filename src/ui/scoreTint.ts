const STEPS = [
  [90, 'jade'],
  [80, 'azure'],
  [70, 'gold'],
  [60, 'ochre'],
] as const

/** The colour of a score out of 100, by the steps of the score levels. */
export const getScoreTint = (score: number) => STEPS.find(([from]) => score >= from)?.[1] ?? 'cinnabar'
