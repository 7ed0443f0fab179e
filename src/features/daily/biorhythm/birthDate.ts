import { parseDateKey } from '@/utils/days'

const USUAL_BIRTH_DATE = '1991-04-30'

/** The birth date that the curves begin with; an unreadable one counts as a missing one. */
export const resolveBirthDate = (birthDate: string | undefined) =>
  parseDateKey(birthDate) ? birthDate! : USUAL_BIRTH_DATE

export const formatSigned = (score: number) => (score > 0 ? `+${score}` : String(score))
