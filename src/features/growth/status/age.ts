import { fullYears, parseDateKey } from '@/utils/days'
import { isValidBirthDate } from '../records/stages'

/**
 * Counts calendar months: 0 in the month of birth, 1 in the next, and so on. The last month of a year continues until
 * the birthday, so that the years match the age on other pages.
 */
export function describeAge(birthDate: string, today: string): string {
  const birth = isValidBirthDate(birthDate) && parseDateKey(birthDate)
  const now = parseDateKey(today)
  if (!birth || !now) return '日期待定'
  const startedMonths = (now.year - birth.year) * 12 + now.month - birth.month
  const months = Math.min(startedMonths, fullYears(birth, now) * 12 + 11)
  return `${Math.floor(months / 12)}岁 ${months % 12}个月`
}
