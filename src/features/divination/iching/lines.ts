import { findHexagram, getHexagramLines, type Hexagram } from '@/services/catalogue/hexagrams'

/** A cast line by its traditional number. Six of them, from bottom to top, form a hexagram. */
export type LineValue = 6 | 7 | 8 | 9

type Line = { name: string; symbol: string; type: 'yin' | 'yang'; moving: boolean }

export const LINE_VALUES: Readonly<Record<LineValue, Line>> = {
  6: { name: '老阴', symbol: '-- x', type: 'yin', moving: true },
  7: { name: '少阳', symbol: '—', type: 'yang', moving: false },
  8: { name: '少阴', symbol: '--', type: 'yin', moving: false },
  9: { name: '老阳', symbol: '— o', type: 'yang', moving: true },
}

/** The names of the six positions, from bottom to top. */
export const LINE_NAMES = ['初爻', '二爻', '三爻', '四爻', '五爻', '上爻']

export const identifyHexagram = (lines: readonly LineValue[]): Hexagram =>
  findHexagram(lines.map((line) => LINE_VALUES[line].type === 'yang'))

const CHANGED: Readonly<Record<LineValue, LineValue>> = { 6: 7, 7: 7, 8: 8, 9: 8 }

/** Each moving line turns into its opposite. */
export const changeMovingLines = (lines: readonly LineValue[]): LineValue[] => lines.map((line) => CHANGED[line])

/** The indices of the moving lines; 0 is the lowest line. */
export const findMovingLines = (lines: readonly LineValue[]) =>
  lines.flatMap((line, index) => (LINE_VALUES[line].moving ? [index] : []))

/** The hexagram that six lines form, and the one that it changes into; `null` if no line moves. */
export const formHexagrams = (lines: readonly LineValue[]): { primary: Hexagram; changed: Hexagram | null } => ({
  primary: identifyHexagram(lines),
  changed: findMovingLines(lines).length > 0 ? identifyHexagram(changeMovingLines(lines)) : null,
})

/** "坤 之 乾" for 坤 changing into 乾, or only "坤" if no line moves. */
export const nameCast = (cast: { hexagramName: string; changingHexagramName: string | null }) =>
  cast.changingHexagramName ? `${cast.hexagramName} 之 ${cast.changingHexagramName}` : cast.hexagramName

/** Reconstructs the cast lines from both hexagrams: a line has moved where they differ. */
export function recoverLines(primary: Hexagram, changed: Hexagram | null): LineValue[] {
  const changedLines = getHexagramLines(changed ?? primary)
  return getHexagramLines(primary).map((isYang, index) => {
    const isMoving = isYang !== changedLines[index]
    if (isYang) return isMoving ? 9 : 7
    return isMoving ? 6 : 8
  })
}
