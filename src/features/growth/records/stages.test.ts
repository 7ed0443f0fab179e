import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { getSchoolYearLabel, getStageFromBirthDate, isValidBirthDate } from './stages'

// At this time in China, the date in UTC is still May 9.
beforeEach(() => void vi.useFakeTimers({ now: new Date('2026-05-10T07:00') }))
afterEach(() => void vi.useRealTimers())

test.each([
  ['2026-05-10', true, 'INFANT'],
  ['2026-05-11', false, 'INFANT'],
  ['2023-05-11', true, 'INFANT'],
  ['2023-05-10', true, 'PRE_SCHOOL'],
  ['2019-05-10', true, 'STUDENT'],
  ['2007-05-10', true, 'HIGHER_ED'],
  ['2002-05-10', true, 'CAREER'],
  ['1900-01-01', true, 'CAREER'],
  ['1899-12-31', false, 'CAREER'],
  ['2024-02-30', false, 'STUDENT'],
  ['', false, 'STUDENT'],
])('birth date "%s": valid %s, stage %s', (birthDate, isValid, stage) => {
  expect(isValidBirthDate(birthDate)).toBe(isValid)
  expect(getStageFromBirthDate(birthDate)).toBe(stage)
})

test.each([
  ['2025-07-31', '2024-2025学年'],
  ['2025-08-01', '2025-2026学年'],
  ['', '2025-2026学年'],
  ['abc', ''],
])('the school year of "%s" is "%s"', (day, label) => expect(getSchoolYearLabel(day)).toBe(label))
