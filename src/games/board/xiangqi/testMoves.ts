/** Points and moves for tests, read from the names that `formatXiangqiSquare` gives: e7, h7e7. */

import { toIndex } from './board'
import type { XiangqiMove } from './rules'

export const readPoint = (name: string) => toIndex('abcdefghi'.indexOf(name[0]!), Number(name[1]))
export const readMove = (text: string): XiangqiMove => ({
  from: readPoint(text.slice(0, 2)),
  to: readPoint(text.slice(2)),
})
