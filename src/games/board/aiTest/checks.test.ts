import { afterEach, expect, test, vi } from 'vitest'
import { AI_CHECKS, type Engines, runCheck } from './checks'

afterEach(() => void vi.restoreAllMocks())

test('reports a failing engine without affecting the other checks', async () => {
  vi.spyOn(console, 'log').mockImplementation(() => {})
  const engine = { start: vi.fn(), stop: vi.fn() }
  const engines: Engines = {
    chess: { ...engine, ask: () => Promise.reject(new Error('no worker')) },
    xiangqi: { ...engine, ask: async () => ({ bestMove: { from: 64, to: 1 }, redEval: 0, topMoves: [] }) },
  }
  const results = await Promise.all(AI_CHECKS.map((check) => runCheck(check, engines)))
  const failures = results.filter(({ passed }) => !passed).map(({ testName, details }) => [testName, details])
  expect(failures).toEqual([
    ['国际象棋简单难度', '执行错误: no worker'],
    ['国际象棋中等难度', '执行错误: no worker'],
    ['国际象棋困难难度', '执行错误: no worker'],
  ])
  expect(results).toContainEqual(expect.objectContaining({ details: '应该捕获中心兵 - 生成走法: e4→d5' }))
})
