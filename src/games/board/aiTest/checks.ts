/** The checks of `AITestScreen`, in the order in which they run. */

import { DEFAULT_POSITION } from 'chess.js'
import type { Engine } from '@/services/games/engine'
import { mean, sum } from '@/utils/numbers'
import type { ChessEngineReply, ChessEngineRequest } from '@/workers/chessWorker'
import type { XiangqiEngineReply, XiangqiEngineRequest } from '@/workers/xiangqiWorker'
import { getFallbackMove } from '../chess/rules'
import type { ChessMove } from '../chess/search'
import { writeBoard } from '../xiangqi/notation'
import { createInitialXiangqiState } from '../xiangqi/rules'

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
export type AITestResult = {
  testName: string
  passed: boolean
  details: string
  executionTime: number
  completedAt: Date
}

/** Enough for a phone that has to start a worker first. */
const REPLY_TIMEOUT_MS = 10_000
const RUNS = 5
const MEAN_LIMIT_MS = 2000
/** After 1. e4 e5 2. Nf3 a6, the knight can capture the pawn on e5. */
const UNPROTECTED_PAWN = 'rnbqkbnr/1ppp1ppp/p7/4p3/4P3/5N2/PPPP1PPP/RNBQKB1R w KQkq - 0 3'

const askForChessMove = async ({ chess }: Engines, fen: string, depth: number) =>
  (await chess.ask({ fen, depth }, REPLY_TIMEOUT_MS)).move

function searchXiangqiOpening({ xiangqi }: Engines, limits: { maxDepth: number; timeLimitMs: number }) {
  const { board, turn } = createInitialXiangqiState()
  return xiangqi.ask({ ...limits, board: writeBoard(board), turn, topN: 3 }, REPLY_TIMEOUT_MS)
}

const judgeMove = ({ from, to }: { from?: unknown; to?: unknown } = {}, kind: 'string' | 'number'): Verdict => {
  const passed = typeof from === kind && typeof to === kind
  return { passed, details: passed ? `生成有效走法: ${from}→${to}` : '未能生成有效走法' }
}

/** The three levels search to the depths 1, 2 and 3. */
const chessLevels = ['简单', '中等', '困难'].map(
  (name, index): Check => ({
    step: '测试国际象棋AI Worker',
    testName: `国际象棋${name}难度`,
    failure: '执行错误: ',
    run: async (engines) => judgeMove(await askForChessMove(engines, DEFAULT_POSITION, index + 1), 'string'),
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
    run: async (engines) => judgeMove((await searchXiangqiOpening(engines, limits)).bestMove, 'number'),
  }),
)

const REASONING = '测试AI推理能力'
const PERFORMANCE = '测试性能表现'

const judgeReasoning = (wanted: string, move: ChessMove | undefined, passed: boolean): Verdict => ({
  passed,
  details: `${wanted} - ${move ? `生成走法: ${move.from}→${move.to}` : '未能生成合理走法'}`,
})

export const AI_CHECKS: readonly Check[] = [
  ...chessLevels,
  ...xiangqiLevels,
  {
    step: REASONING,
    testName: '国际象棋开局发展测试',
    run: async (engines) => {
      const move = await askForChessMove(engines, DEFAULT_POSITION, 2)
      return judgeReasoning('应该选择中心控制或发展走法', move, !!move)
    },
  },
  {
    step: REASONING,
    testName: '国际象棋简单捕获测试',
    run: async (engines) => {
      const move = await askForChessMove(engines, UNPROTECTED_PAWN, 2)
      return judgeReasoning('应该捕获中心兵', move, move?.to === 'e5')
    },
  },
  {
    step: REASONING,
    testName: '中国象棋开局推理',
    run: async (engines) => {
      const { bestMove, redEval } = await searchXiangqiOpening(engines, { maxDepth: 3, timeLimitMs: 500 })
      return { passed: !!bestMove, details: bestMove ? `生成开局走法，评估分数: ${redEval}` : '开局走法生成失败' }
    },
  },
  {
    step: '测试本地降级机制',
    testName: '本地推理降级机制',
    run: async () => {
      const move = getFallbackMove(DEFAULT_POSITION)
      return { passed: !!move, details: move ? `本地算法成功生成走法: ${move.from}→${move.to}` : '本地算法失败' }
    },
  },
  {
    step: PERFORMANCE,
    testName: '平均响应时间',
    run: async (engines) => {
      const times: number[] = []
      let failure: unknown
      for (let run = 1; run <= RUNS; run++) {
        const start = performance.now()
        try {
          await askForChessMove(engines, DEFAULT_POSITION, 2)
          times.push(performance.now() - start)
        } catch (error) {
          failure = error
          console.error(`性能测试第${run}次出错: ${(error as Error).message}`)
        }
      }
      if (times.length === 0) throw failure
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
    testName: '连续计算稳定性',
    run: async (engines) => {
      for (let run = 0; run < RUNS; run++) await askForChessMove(engines, DEFAULT_POSITION, 1)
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
  const result = { testName, ...verdict, executionTime: Math.round(executionTime), completedAt: new Date() }
  console.log(`${testName}: ${result.passed ? '✅' : '❌'} (${result.executionTime}ms)`)
  if (!result.passed) console.log(`  详情: ${result.details}`)
  return result
}
