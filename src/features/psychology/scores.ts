type ScoresOf<Name extends string> = Readonly<Record<Name, number>>

/** A restored profile may hold any map; one that lacks a score counts as none. */
export const readScores = <Name extends string>(
  names: readonly Name[],
  scores: Readonly<Record<string, number>> | undefined,
): ScoresOf<Name> | undefined =>
  scores && names.every((name) => Object.hasOwn(scores, name)) ? (scores as ScoresOf<Name>) : undefined

/** The highest first; equal ones keep their order. */
export const rankByScore = <Name extends string>(names: readonly Name[], scores: ScoresOf<Name>): Name[] =>
  names.toSorted((a, b) => scores[b] - scores[a])
