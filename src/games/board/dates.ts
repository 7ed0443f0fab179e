/** Such as 2023/11/15; a dash if the date is missing or invalid. */
export function formatRecordDate(time: number | string | Date | undefined): string {
  const date = new Date(time || Number.NaN)
  return Number.isNaN(date.getTime()) ? '—' : date.toLocaleDateString('zh-CN')
}
