/**
 * Returns a function that formats dates. It creates its formatter only once, as that takes longer than rendering a row,
 * but again after a flight: a formatter keeps the time zone in which it was created.
 */
export function createDateFormat(locale: string | undefined, options: Intl.DateTimeFormatOptions) {
  let format: Intl.DateTimeFormat | undefined
  let offset: number | undefined
  return (date: Date) => {
    const newOffset = new Date().getTimezoneOffset()
    if (!format || newOffset !== offset) format = new Intl.DateTimeFormat(locale, options)
    offset = newOffset
    return format.format(date)
  }
}
