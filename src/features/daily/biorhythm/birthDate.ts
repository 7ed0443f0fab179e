import { parseDateKey } from '@/utils/days'

const EXAMPLE_BIRTH_DATE = '1991-04-30'

/** Falls back to the example if the birth date is missing or invalid, as in some profiles of earlier versions. */
export const resolveBirthDate = (birthDate: string | undefined, example = EXAMPLE_BIRTH_DATE) =>
  parseDateKey(birthDate) ? birthDate! : example
