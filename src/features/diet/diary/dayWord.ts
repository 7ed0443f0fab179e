/** How the headings of a diary refer to the selected day. */
export type DayWord = '今日' | '当日'

export const getDayWord = (isToday: boolean): DayWord => (isToday ? '今日' : '当日')
