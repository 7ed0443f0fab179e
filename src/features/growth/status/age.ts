import { parseDateKey } from '@/utils/days'
import { isValidBirthDate } from '../records/stages'

/** The age in calendar months, whatever the day of the month. Who has no birth date has no age. */
export function describeAge(birthDate: string, today: string): string {
  const birth = isValidBirthDate(birthDate) && parseDateKey(birthDate)
  const now = parseDateKey(today)
  if (!birth || !now) return '日期待定'
  const months = (now.year - birth.year) * 12 + now.month - birth.month
  return `${Math.floor(months / 12)}岁 ${months % 12}个月`
}
