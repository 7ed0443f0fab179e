import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, resetStoreForTests, writeText } from '@/platform/keyValueStore'
import { createGameClock } from '@/services/games/gameClock'
import { createChessController } from './controller'
import { chessMatches } from './matches'
import { findMoveInText } from './modelMoves'
import { type ChessAnswer, type ChessQuestion, createChessOpponent } from './opponent'
import { playChessMove, START_FEN } from './rules'
import { savedChessGame } from './savedGame'

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => void vi.useRealTimers())

const toMove = (text: string) => ({ from: text.slice(0, 2), to: text.slice(2) })

/** The opponent makes these moves one after the other, then thinks for ever. */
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

test('stops the clocks while the game is hidden, and can undo a loss on time', async () => {
  const { controller, clock, play } = openController('e7e5')
  await play('e2e4')
  vi.advanceTimersByTime(59_000)
  clock.stop()
  vi.advanceTimersByTime(600_000)
  clock.start()
  expect(controller.read()).toMatchObject({ end: undefined, userMoveLeft: 1 })
  vi.advanceTimersByTime(1000)
  expect(controller.read().end).toEqual({ winner: 'b', reason: 'user_move_timeout' })
  controller.undo()
  expect(controller.read()).toMatchObject({ fen: START_FEN, history: [], end: undefined, userTotalUsed: 60 })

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
])('reports the total timeout if %s', async (_, lastMove, left) => {
  const { controller, play } = openController('e7e5', 'b8c6', 'g8f6', 'f8c5', 'd7d6', 'a7a6')
  for (const [move, seconds] of Object.entries({ e2e4: 90, g1f3: 59, f1c4: 59, d2d3: 59, c2c3: 59, a2a3: lastMove })) {
    vi.advanceTimersByTime(seconds * 1000)
    await play(move)
  }
  expect(controller.read().userMoveLeft).toBe(left)
  vi.advanceTimersByTime((left - 1) * 1000)
  expect(controller.read().end).toBeUndefined()
  vi.advanceTimersByTime(1000)
  expect(controller.read().end).toEqual({ winner: 'b', reason: 'user_total_timeout' })
  controller.undo()
  vi.advanceTimersByTime(2000)
  expect(chessMatches.read()).toHaveLength(1)
})

test('cancels pending requests on a restart or a move, and undoes a move with its reply', async () => {
  let answer = (_: ChessAnswer) => {}
  const { controller, ask, stop, play } = openController('e7e5')
  await play('e2e4', 'g1f3')
  expect(controller.play('b1', 'c3')).toBe('AI 思考中，请稍等')
  expect(stop).not.toHaveBeenCalled()
  controller.restart()
  expect(stop).toHaveBeenCalledOnce()
  expect(controller.read()).toMatchObject({ fen: START_FEN, thinking: undefined })

  ask.mockImplementation(() => new Promise((resolve) => (answer = resolve)))
  controller.askForHint()
  await play('d2d4')
  const [hint, reply] = [ask.mock.calls.at(-2)![0], ask.mock.calls.at(-1)![0]]
  expect([hint.isHint, reply.isHint]).toEqual([true, false])
  answer({ move: toMove('d7d5') })
  await vi.advanceTimersByTimeAsync(0)
  expect(controller.read().history).toHaveLength(2)
  controller.undo()
  expect(controller.read()).toMatchObject({ fen: START_FEN, history: [] })
})

test('lists the legal targets after an illegal move', () => {
  const { controller } = openController()
  expect(controller.play('e2', 'e5')).toBe('非法走法：从 e2 可走 e3、e4')
  expect(controller.play('e7', 'e5')).toBe('该棋子当前无合法走法')
})

test('migrates a game from the old key, and repairs or resets an invalid one', () => {
  const { fen } = playChessMove(START_FEN, 'e4')!
  void writeText('tt_chess_saved', JSON.stringify({ fen, history: [fen] }))
  expect(openController().controller.read().fen).toBe(fen)
  expect(JSON.parse(readText(savedChessGame.key)!)).toMatchObject({ version: 1, history: [fen] })
  const history = [START_FEN, 7, fen]
  void writeText(savedChessGame.key, JSON.stringify({ fen, history }))
  expect(openController().controller.read().history).toEqual([START_FEN, fen])
  void writeText(savedChessGame.key, '{"fen":"8/8/8/8 w","history":[]}')
  expect(openController().controller.read().fen).toBe(START_FEN)
})

const OPEN_GAME = 'r1bqkbnr/pppp1ppp/2n5/4p3/4P3/5N2/PPPP1PPP/RNBQKB1R w KQkq - 2 3'
test.each([
  ['{"move": "Bb5", "explanation": "e5"}', 'f1b5'],
  ['我建议 Nxe5，因为 e5 无人保护', 'f3e5'],
  ['```json\n{"move":"O-O"}\n```', undefined],
  ['{"move": 7}', undefined],
  ['', undefined],
])('parses the model answer %s as %s', (answer, move) => {
  expect(findMoveInText(OPEN_GAME, answer)).toEqual(move && { ...toMove(move), promotion: undefined })
})

test('falls back from the model to the engine, then to any legal move, but not for a hint', async () => {
  const log = vi.spyOn(console, 'warn').mockImplementation(() => {})
  const ask = vi.fn(async () => ({ move: toMove('d2d4') }))
  const question = { fen: START_FEN, history: [], difficulty: 'hard', isHint: false } as const
  const opponent = createChessOpponent({ start: vi.fn(), stop: vi.fn(), ask }, async () => undefined)
  expect(await opponent.ask(question)).toEqual({ move: toMove('d2d4') })
  expect(ask).toHaveBeenCalledWith({ fen: START_FEN, history: [], depth: 3 }, 5000)
  await opponent.ask({ ...question, difficulty: 'easy' })
  expect(ask).toHaveBeenLastCalledWith({ fen: START_FEN, history: [], depth: 1, leeway: 250 }, 5000)
  await opponent.ask({ ...question, difficulty: 'easy', isHint: true })
  expect(ask).toHaveBeenLastCalledWith({ fen: START_FEN, history: [], depth: 1 }, 5000)

  ask.mockRejectedValue(new Error('silent'))
  expect((await opponent.ask(question)).move).toBeDefined()
  expect(await opponent.ask({ ...question, isHint: true })).toEqual({})
  log.mockRestore()
})
