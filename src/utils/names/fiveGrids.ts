import { sum } from '../numbers'
import { getGridNumberMeaning } from './numberMeanings'

/** The five grids of a name: heaven, person, earth, outer and total. */
export type FiveGrids = { tian: number; ren: number; di: number; wai: number; zong: number }

/** By tradition, the grids of heaven and outer count one stroke more than the name has. */
export function computeFiveGrids(surnameStrokes: number[], givenNameStrokes: number[]): FiveGrids {
  const surname = sum(surnameStrokes)
  const givenName = sum(givenNameStrokes)
  const ren = surname + (givenNameStrokes[0] ?? 0)
  const zong = surname + givenName
  return { tian: surname + 1, ren, di: givenName, wai: zong - ren + 1, zong }
}

const POINTS = { 吉: 20, 半吉: 15, 凶: 5 }
const LEVELS = [
  [90, '优秀'],
  [80, '良好'],
  [70, '一般'],
  [60, '需改进'],
] as const

export const getScoreLevel = (totalScore: number) => LEVELS.find(([from]) => totalScore >= from)?.[1] ?? '待提升'

export function scoreFiveGrids({ tian, ren, di, wai, zong }: FiveGrids) {
  const totalScore = sum([tian, ren, di, wai, zong].map((grid) => POINTS[getGridNumberMeaning(grid).type]))
  return { totalScore, scoreLevel: getScoreLevel(totalScore) }
}
