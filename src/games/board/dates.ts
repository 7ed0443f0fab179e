/** Such as 2023/11/15; a dash if the date is missing or invalid, or 0, which replaces an invalid time in a record. */
export function formatRecordDate(time: number | string | Date | undefined): string {
  const date = new Date(time || Number.NaN)
  return Number.isNaN(date.getTime()) ? '—' : date.toLocaleDateString('zh-CN')
}
