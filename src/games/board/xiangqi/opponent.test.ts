import { afterEach, expect, test, vi } from 'vitest'
import { aiService } from '@/services/ai/aiService'
import { createGameClock } from '@/services/games/gameClock'
import type { XiangqiEngineReply, XiangqiEngineRequest } from '@/workers/xiangqiWorker'
import { RED } from './board'
import { CASUAL_LEEWAY, findCasualMove } from './casualMove'
import { createXiangqiOpponent } from './opponent'
import { applyXiangqiMove, createInitialXiangqiState, getLegalMoves } from './rules'
import { findBestMove } from './search'
import { readMove } from './testMoves'

/** A mock worker that always returns the moves in `bestMoves`. */
const engine = vi.hoisted(() => ({ bestMoves: [] as { from: number; to: number }[], requests: [] as unknown[] }))
vi.mock('@/workers/xiangqiWorker?worker', () => ({
  default: class extends EventTarget {
    postMessage({ id, ...request }: XiangqiEngineRequest & { id: number }) {
      engine.requests.push(request)
      const topMoves = engine.bestMoves.slice(0, request.topN).map((move) => ({ move, redEval: 0 }))
      const reply: XiangqiEngineReply = { bestMove: engine.bestMoves[0], redEval: 0, topMoves }
      queueMicrotask(() => this.dispatchEvent(Object.assign(new Event('message'), { data: { id, ...reply } })))
    }
    terminate() {}
  },
}))

const BACK = readMove('a1a0')
const SOLDIER = readMove('a3a4')

/** It is black's turn, and `BACK` would repeat the initial position. */
const position = ['a9a8', 'a0a1', 'b9c7', 'b0c2', 'a8a9', 'c2b0', 'c7b9'].reduce(
  (state, move) => applyXiangqiMove(state, readMove(move), 0),
  createInitialXiangqiState(),
)

afterEach(() => {
  vi.unstubAllGlobals()
  vi.restoreAllMocks()
})

function openOpponent(userAgent: string, hasWorkers = true) {
  vi.stubGlobal('navigator', { userAgent })
  if (hasWorkers) vi.stubGlobal('Worker', class {})
  const opponent = createXiangqiOpponent(createGameClock())
  opponent.start()
  return opponent
}

test.each([
  ['in a browser', ''],
  ['on a phone, even if such a move is cached', 'Android'],
])('%s, the computer avoids moves that repeat a position, but a hint does not', async (_, userAgent) => {
  const opponent = openOpponent(userAgent)
  const question = { position, difficulty: 'medium', isHint: false } as const
  engine.bestMoves = [BACK, SOLDIER]
  // Without the initial position in its history, `BACK` repeats nothing. On a phone, the move is then cached.
  const begunLater = { ...position, history: position.history.slice(-3) }
  expect((await opponent.ask({ ...question, position: begunLater })).move).toEqual(BACK)
  expect((await opponent.ask({ ...question, isHint: true })).move).toEqual(BACK)
  const answer = await opponent.ask(question)
  expect(answer.move).toEqual(SOLDIER)
  // The screen shows them as recommendations, which only a hint should bring.
  expect(answer.topMoves).toBeUndefined()
  // Without another move, it repeats the position. At `medium`, a phone would still play the cached `SOLDIER`.
  engine.bestMoves = [BACK]
  expect((await opponent.ask({ ...question, difficulty: 'hard' })).move).toEqual(BACK)
})

test('without workers, rejects a model move that repeats a position, except as a hint', async () => {
  const opponent = openOpponent('Android', false)
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  vi.spyOn(aiService, 'generateContent').mockResolvedValue('车1退1')
  const question = { position, difficulty: 'medium' } as const
  expect((await opponent.ask({ ...question, isHint: true })).move).toEqual(BACK)
  expect((await opponent.ask({ ...question, isHint: false })).move).not.toEqual(BACK)
})

test('plays casual moves at the easy level, but searches for the best ones as hints', async () => {
  const opponent = openOpponent('')
  engine.bestMoves = [SOLDIER]
  const question = { position, difficulty: 'easy', isHint: false } as const
  for (const isHint of [false, true]) await opponent.ask({ ...question, isHint })
  expect(engine.requests.slice(-2)).toMatchObject([{ isCasual: true }, { topN: 3 }])
  expect(engine.requests.at(-1)).not.toHaveProperty('isCasual')
})

test('picks a casual move at random from those nearly as good as the best', () => {
  const { board } = createInitialXiangqiState()
  const { evalScore } = findBestMove(board, RED, { maxDepth: 2, timeLimitMs: 60_000 })
  const allMoves = getLegalMoves(createInitialXiangqiState())
  const chosen = Array.from({ length: 30 }, (_, draw) => findCasualMove(board, RED, { maxDepth: 2 }, () => draw / 30))
  expect(new Set(chosen.map(({ bestMove }) => `${bestMove?.from} ${bestMove?.to}`)).size).toBeGreaterThan(1)
  for (const { evalScore: best, topMoves } of chosen) {
    expect(best).toBeCloseTo(evalScore)
    expect(topMoves[0]!.score).toBeGreaterThanOrEqual(best - CASUAL_LEEWAY)
    expect(topMoves).toHaveLength(allMoves.length)
  }
})
