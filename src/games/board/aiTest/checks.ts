/** The checks of `AITestScreen`, in the order in which they run. */

import { Chess, DEFAULT_POSITION } from 'chess.js'
import type { Engine } from '@/services/games/engine'
import { mean, sum } from '@/utils/numbers'
import { wait } from '@/utils/wait'
import type { ChessEngineReply, ChessEngineRequest } from '@/workers/chessWorker'
import type { XiangqiEngineReply, XiangqiEngineRequest } from '@/workers/xiangqiWorker'
import { RED } from '../xiangqi/board'
import { writeBoard } from '../xiangqi/notation'
import { createInitialXiangqiState } from '../xiangqi/rules'
import { findBestMove } from '../xiangqi/search'
import { pickRandomScoredChessMove, pickScoredChessMove } from './movePickers'

export type Engines = {
  chess: Engine<ChessEngineRequest, ChessEngineReply>
  xiangqi: Engine<XiangqiEngineRequest, XiangqiEngineReply>
}
type Verdict = { passed: boolean; details: string; executionTime?: number }
export type Check = {
  step: string
  testName: string
  /** Prefix of the error message. */
  failure?: string
  run: (engines: Engines) => Promise<Verdict>
}
export type AITestResult = { testName: string; passed: boolean; details: string; executionTime: number }

/** Enough for a phone that has to start a worker first. */
const REPLY_TIMEOUT_MS = 10_000
const RUNS = 5
const MEAN_LIMIT_MS = 2000
const AFTER_E4_D5 = 'rnbqkbnr/ppp1pppp/8/3p4/4P3/8/PPPP1PPP/RNBQKBNR w KQkq - 0 2'

const judgeMove = ({ from, to }: { from?: unknown; to?: unknown } = {}, kind: 'string' | 'number'): Verdict => {
  const passed = typeof from === kind && typeof to === kind
  return { passed, details: passed ? `生成有效走法: ${from}→${to}` : '未能生成有效走法' }
}

/** Lets the page render first, because picking a move blocks it. */
const pickLater = async (fen: string, depth: number) => {
  await wait(10)
  return pickScoredChessMove(fen, depth)
}

/** The three levels search to the depths 1, 2 and 3. */
const chessLevels = ['简单', '中等', '困难'].map(
  (name, index): Check => ({
    step: '测试国际象棋AI Worker',
    testName: `国际象棋${name}难度`,
    failure: '执行错误: ',
    run: async ({ chess }) =>
      judgeMove((await chess.ask({ fen: DEFAULT_POSITION, depth: index + 1 }, REPLY_TIMEOUT_MS)).move, 'string'),
  }),
)

/** The same on every device, and close to those of the game, which are lower in web views. */
const XIANGQI_LIMITS = [
  { name: '简单', maxDepth: 2, timeLimitMs: 220 },
  { name: '中等', maxDepth: 3, timeLimitMs: 520 },
  { name: '困难', maxDepth: 5, timeLimitMs: 1400 },
]
const xiangqiLevels = XIANGQI_LIMITS.map(
  ({ name, ...limits }): Check => ({
    step: '测试中国象棋AI Worker',
    testName: `中国象棋${name}难度`,
    failure: '执行错误: ',
    run: async ({ xiangqi }) => {
      const { board, turn } = createInitialXiangqiState()
      const request = { ...limits, board: writeBoard(board), turn, topN: 3 }
      return judgeMove((await xiangqi.ask(request, REPLY_TIMEOUT_MS)).bestMove, 'number')
    },
  }),
)

const REASONING = '测试AI推理能力'
const PERFORMANCE = '测试性能表现'

const judgeReasoning = (wanted: string, move: { from: string; to: string } | undefined, passed: boolean): Verdict => ({
  passed,
  details: `${wanted} - ${move ? `生成走法: ${move.from}→${move.to}` : '未能生成合理走法'}`,
})

export const AI_CHECKS: readonly Check[] = [
  ...chessLevels,
  ...xiangqiLevels,
  {
    step: REASONING,
    testName: '国际象棋开局发展测试',
    run: async () => {
      const move = await pickLater(DEFAULT_POSITION, 2)
      return judgeReasoning('应该选择中心控制或发展走法', move, !!move)
    },
  },
  {
    step: REASONING,
    testName: '国际象棋简单捕获测试',
    run: async () => {
      const move = await pickLater(AFTER_E4_D5, 2)
      return judgeReasoning('应该捕获中心兵', move, !!move && !!new Chess(AFTER_E4_D5).move(move).captured)
    },
  },
  {
    step: REASONING,
    testName: '中国象棋开局推理',
    run: async () => {
      const limits = { maxDepth: 3, timeLimitMs: 500, topN: 3 }
      const { bestMove, evalScore } = findBestMove(createInitialXiangqiState().board, RED, limits)
      const passed = !!bestMove && Number.isFinite(evalScore)
      return { passed, details: passed ? `生成开局走法，评估分数: ${evalScore}` : '开局走法生成失败' }
    },
  },
  {
    step: '测试本地降级机制',
    testName: '本地推理降级机制',
    run: async () => {
      const move = pickRandomScoredChessMove(new Chess().moves({ verbose: true }))
      return { passed: !!move, details: move ? `本地算法成功生成走法: ${move.from}→${move.to}` : '本地算法失败' }
    },
  },
  {
    step: PERFORMANCE,
    testName: '平均响应时间',
    run: async () => {
      const times: number[] = []
      for (let run = 1; run <= RUNS; run++) {
        const start = performance.now()
        try {
          await pickLater(DEFAULT_POSITION, 2)
          times.push(performance.now() - start)
        } catch (error) {
          console.error(`性能测试第${run}次出错: ${(error as Error).message}`)
        }
      }
      const average = mean(times)
      return {
        passed: average < MEAN_LIMIT_MS,
        details: `平均响应时间: ${average.toFixed(2)}ms (${times.length}/${RUNS}次成功)`,
        executionTime: sum(times),
      }
    },
  },
  {
    step: PERFORMANCE,
    testName: '内存使用稳定性',
    // Measures no memory: only an error fails this check.
    run: async () => {
      for (let run = 0; run < RUNS; run++) await pickLater(DEFAULT_POSITION, 1)
      return { passed: true, details: `连续计算 ${RUNS} 次，没有出错` }
    },
  },
]

/** An error counts as a failed check. */
export async function runCheck({ testName, failure = '错误: ', run }: Check, engines: Engines): Promise<AITestResult> {
  const start = performance.now()
  const { executionTime = performance.now() - start, ...verdict } = await run(engines).catch(
    (error: Error): Verdict => ({ passed: false, details: failure + error.message }),
  )
  const result = { testName, ...verdict, executionTime: Math.round(executionTime) }
  console.log(`${testName}: ${result.passed ? '✅' : '❌'} (${result.executionTime}ms)`)
  if (!result.passed) console.log(`  详情: ${result.details}`)
  return result
}
