import { parseDateKey } from '@/utils/days'

const DEFAULT_BIRTH_DATE = '1991-04-30'

/** Falls back to a default if the birth date is missing or invalid, as in some profiles of earlier versions. */
export const resolveBirthDate = (birthDate: string | undefined) =>
  parseDateKey(birthDate) ? birthDate! : DEFAULT_BIRTH_DATE
