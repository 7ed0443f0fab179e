import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { createGameClock } from '@/services/games/gameClock'
import { createChessController } from './controller'
import { chessMatches } from './matches'
import type { ChessAnswer, ChessQuestion } from './opponent'
import { playChessMove, START_FEN } from './rules'
import { savedChessGame } from './savedGame'

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const toMove = (text: string) => ({ from: text.slice(0, 2), to: text.slice(2) })

/**
 * The opponent makes these moves one after the other, then thinks for ever. It may take 30 seconds for a move; the user
 * has 60 for a move, and 300 in total.
 */
function openController(...replies: string[]) {
  const ask = vi.fn((_: ChessQuestion) => {
    const reply = replies.shift()
    return reply ? Promise.resolve<ChessAnswer>({ move: toMove(reply) }) : new Promise<ChessAnswer>(() => {})
  })
  const clock = createGameClock()
  clock.start()
  const stop = vi.fn()
  const controller = createChessController({ clock, opponent: { start: vi.fn(), stop, ask }, onNoHint: vi.fn() })
  const close = controller.open()
  const play = async (...moves: string[]) => {
    for (const move of moves) {
      controller.play(move.slice(0, 2), move.slice(2))
      await vi.advanceTimersByTimeAsync(0)
    }
  }
  return { controller, clock, ask, stop, close, play }
}

test('records a checkmate once, even if the finished game is opened again', async () => {
  const { controller, play, close } = openController('e7e5', 'b8c6', 'g8f6')
  await play('e2e4', 'd1h5', 'f1c4')
  vi.advanceTimersByTime(5000)
  await play('h5f7')
  expect(controller.read().end).toEqual({ winner: 'w', reason: 'checkmate' })
  expect(chessMatches.read()).toMatchObject([
    { winner: 'w', reason: 'checkmate', difficulty: 'medium', stats: { moves: 7, userTotalUsed: 5, durationMs: 5000 } },
  ])
  close()
  const again = openController()
  expect(again.controller.read().end).toEqual({ winner: 'w', reason: 'checkmate' })
  // Neither the clocks nor the opponent continue.
  vi.advanceTimersByTime(120_000)
  expect(again.ask).not.toHaveBeenCalled()
  expect(chessMatches.read()).toHaveLength(1)
})

test('continues a game lost on time when it is opened again, without a second record', async () => {
  const { controller, play, close } = openController('e7e5')
  await play('e2e4')
  vi.advanceTimersByTime(60_000)
  expect(controller.read().end?.reason).toBe('user_move_timeout')
  close()
  const again = openController()
  vi.advanceTimersByTime(60_000)
  expect(again.controller.read().end?.reason).toBe('user_move_timeout')
  expect(chessMatches.read()).toHaveLength(1)
  // A new game gets its own record.
  again.controller.restart()
  await again.play('e2e4')
  vi.advanceTimersByTime(60_000)
  expect(chessMatches.read()).toHaveLength(2)
})

test('starts the clock with the first move, or at once in a resumed game', async () => {
  const { controller, play, close } = openController('e7e5')
  vi.advanceTimersByTime(600_000)
  expect(controller.read()).toMatchObject({ end: undefined, userMoveLeft: 60, userTotalUsed: 0 })
  await play('e2e4')
  close()
  const again = openController()
  vi.advanceTimersByTime(60_000)
  expect(again.controller.read().end?.reason).toBe('user_move_timeout')
})

test('threefold repetition is a draw without a winner', async () => {
  const { controller, play } = openController('g8f6', 'f6g8', 'g8f6', 'f6g8')
  await play('g1f3', 'f3g1', 'g1f3', 'f3g1')
  expect(controller.read().end).toEqual({ winner: '', reason: 'draw' })
  expect(chessMatches.read()).toMatchObject([{ winner: '', reason: 'draw' }])
})

test('stops the clocks while the game is hidden', async () => {
  const { controller, clock, play } = openController('e7e5')
  await play('e2e4')
  vi.advanceTimersByTime(59_000)
  clock.stop()
  vi.advanceTimersByTime(600_000)
  clock.start()
  expect(controller.read()).toMatchObject({ end: undefined, userMoveLeft: 1 })
})

test('a loss on time can be undone, but the time stays used', async () => {
  const { controller, play } = openController('e7e5')
  await play('e2e4')
  vi.advanceTimersByTime(60_000)
  expect(controller.read().end).toEqual({ winner: 'b', reason: 'user_move_timeout' })
  controller.undo()
  expect(controller.read()).toMatchObject({ fen: START_FEN, history: [], end: undefined, userTotalUsed: 60 })
})

test("only the opponent's clock runs during its move, and it can lose on time", async () => {
  const { controller, play } = openController('e7e5')
  await play('e2e4')
  vi.advanceTimersByTime(18_000)
  await play('d2d4')
  vi.advanceTimersByTime(29_000)
  expect(controller.read()).toMatchObject({ userMoveLeft: 42, aiMoveLeft: 1 })
  vi.advanceTimersByTime(1000)
  expect(controller.read().end).toEqual({ winner: 'w', reason: 'ai_move_timeout' })
})

test.each([
  ['both time limits run out at once', 4, 60],
  ['less than a minute of the total is left', 59, 5],
])('reports the total timeout if %s, and allows no undo', async (_, secondsForLastMove, left) => {
  const { controller, play } = openController('e7e5', 'b8c6', 'g8f6', 'f8c5', 'd7d6', 'a7a6')
  // The seconds before the first move don't count.
  const moves = { e2e4: 90, g1f3: 59, f1c4: 59, d2d3: 59, c2c3: 59, a2a3: secondsForLastMove }
  for (const [move, seconds] of Object.entries(moves)) {
    vi.advanceTimersByTime(seconds * 1000)
    await play(move)
  }
  expect(controller.read().userMoveLeft).toBe(left)
  vi.advanceTimersByTime((left - 1) * 1000)
  expect(controller.read().end).toBeUndefined()
  vi.advanceTimersByTime(1000)
  controller.undo()
  expect(controller.read().end).toEqual({ winner: 'b', reason: 'user_total_timeout' })
})

test('undoes a move together with its reply', async () => {
  const { controller, play } = openController('e7e5')
  await play('e2e4')
  expect(controller.read().history).toHaveLength(2)
  controller.undo()
  expect(controller.read()).toMatchObject({ fen: START_FEN, history: [] })
})

test("rejects a move during the opponent's turn, and cancels its search on a restart", async () => {
  const { controller, stop, play } = openController()
  await play('e2e4')
  expect(controller.play('b1', 'c3')).toBe('AI 思考中，请稍等')
  expect(stop).not.toHaveBeenCalled()
  controller.restart()
  expect(stop).toHaveBeenCalledOnce()
  expect(controller.read()).toMatchObject({ fen: START_FEN, thinking: undefined })
})

test('ignores a hint that arrives after the user has moved', async () => {
  const { controller, ask, play } = openController('d7d5')
  let answerHint = (_: ChessAnswer) => {}
  ask.mockImplementationOnce(() => new Promise((resolve) => (answerHint = resolve)))
  controller.askForHint()
  await play('d2d4')
  expect(ask.mock.calls.map(([{ isHint }]) => isHint)).toEqual([true, false])
  answerHint({ move: toMove('g1f3') })
  await vi.advanceTimersByTimeAsync(0)
  expect(controller.read().history).toHaveLength(2)
})

test('lists the legal targets after an illegal move', () => {
  const { controller } = openController()
  expect(controller.play('e2', 'e5')).toBe('非法走法：从 e2 可走 e3、e4')
  expect(controller.play('e7', 'e5')).toBe('该棋子当前无合法走法')
})

test('migrates a game from the old key', () => {
  const { fen } = playChessMove(START_FEN, 'e4')!
  void writeText('tt_chess_saved', JSON.stringify({ fen, history: [fen] }))
  expect(openController().controller.read().fen).toBe(fen)
  expect(JSON.parse(readText(savedChessGame.key)!)).toMatchObject({ version: 1, history: [fen] })
})

test('drops invalid positions from a saved history, and resets a game whose own position is invalid', () => {
  const { fen } = playChessMove(START_FEN, 'e4')!
  void writeText(savedChessGame.key, JSON.stringify({ fen, history: [START_FEN, 7, fen] }))
  expect(openController().controller.read().history).toEqual([START_FEN, fen])
  void writeText(savedChessGame.key, '{"fen":"8/8/8/8 w","history":[]}')
  expect(openController().controller.read().fen).toBe(START_FEN)
})
