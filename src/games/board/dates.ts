/** A day as people write it, or a dash where a record has none. */
export function formatRecordDate(time: number | string | Date | undefined): string {
  const date = new Date(time || Number.NaN)
  return Number.isNaN(date.getTime()) ? '—' : date.toLocaleDateString('zh-CN')
}
