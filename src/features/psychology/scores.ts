type ScoresOf<Name extends string> = Readonly<Record<Name, number>>

/** `undefined` if any score is missing, as a restored profile may contain any object. */
export const readScores = <Name extends string>(
  names: readonly Name[],
  scores: Readonly<Record<string, number>> | undefined,
): ScoresOf<Name> | undefined =>
  scores && names.every((name) => Object.hasOwn(scores, name)) ? (scores as ScoresOf<Name>) : undefined

/** Highest score first; names with equal scores stay in order. */
export const rankByScore = <Name extends string>(names: readonly Name[], scores: ScoresOf<Name>): Name[] =>
  names.toSorted((a, b) => scores[b] - scores[a])
