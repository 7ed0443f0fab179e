import { afterEach, expect, test, vi } from 'vitest'
import { findChessMove } from '../chess/search'
import { AI_CHECKS, type Engines, runCheck } from './checks'

afterEach(() => void vi.restoreAllMocks())

const CHESS_CHECKS = [
  '国际象棋简单难度',
  '国际象棋中等难度',
  '国际象棋困难难度',
  '国际象棋开局发展测试',
  '国际象棋简单捕获测试',
  '平均响应时间',
  '连续计算稳定性',
]
const XIANGQI_CHECKS = ['中国象棋简单难度', '中国象棋中等难度', '中国象棋困难难度', '中国象棋开局推理']

test.each([
  { failing: 'chess', names: CHESS_CHECKS },
  { failing: 'xiangqi', names: XIANGQI_CHECKS },
] as const)('without the $failing engine, only its checks fail', async ({ failing, names }) => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  vi.spyOn(console, 'error').mockImplementation(() => {})
  const engine = { start: vi.fn(), stop: vi.fn() }
  const engines: Engines = {
    chess: { ...engine, ask: async ({ fen, depth }) => ({ move: findChessMove(fen, depth) }) },
    xiangqi: { ...engine, ask: async () => ({ bestMove: { from: 64, to: 1 }, redEval: 0, topMoves: [] }) },
  }
  engines[failing].ask = () => Promise.reject(new Error('no worker'))
  const results = await Promise.all(AI_CHECKS.map((check) => runCheck(check, engines)))
  const failures = results.filter(({ passed }) => !passed)
  expect(failures.map(({ testName }) => testName)).toEqual(names)
  for (const { details } of failures) expect(details).toMatch(/错误: no worker$/)
})
