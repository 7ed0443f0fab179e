import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, storedKeys, writeText } from '@/platform/keyValueStore'
import { createGameClock } from '@/services/games/gameClock'
import { xiangqiMatches } from '@/services/games/gameRecords'
import { HOUR_MS } from '@/utils/days'
import { createXiangqiController } from './controller'
import { canUndo } from './game'
import { readBoard } from './notation'
import type { XiangqiAnswer, XiangqiOpponent } from './opponent'
import { createInitialXiangqiState } from './rules'
import { encodeXiangqiSave, savedXiangqiGame } from './savedGame'
import { readMove } from './testMoves'
import { describeStatus } from './wording'

const NOW = new Date(2026, 0, 5, 21)
const CENTRAL_CANNON = readMove('h7e7')
const HORSE_REPLY = readMove('h0g2')

const freshSave = savedXiangqiGame.read()
/** `MATE` wins this game for red. */
const nearMate = {
  ...createInitialXiangqiState(),
  board: readBoard(
    [
      '....k....',
      'R........',
      ...Array(3).fill('.........'),
      '........R',
      ...Array(3).fill('.........'),
      '...K.....',
    ].join(''),
  ),
}
const MATE = readMove('i5i0')

beforeEach(() => {
  vi.useFakeTimers({ now: NOW })
  void savedXiangqiGame.write(freshSave)
  void xiangqiMatches.write([])
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

/** The engine replies when the test calls `answer`. */
function openGame() {
  const clock = createGameClock()
  clock.start()
  let reply: (answer: XiangqiAnswer) => void = () => {}
  const ask = vi.fn<XiangqiOpponent['ask']>(
    () =>
      new Promise((resolve) => {
        reply = resolve
      }),
  )
  const onNoHint = vi.fn()
  const controller = createXiangqiController({ clock, onNoHint, opponent: { start: vi.fn(), stop: vi.fn(), ask } })
  const close = controller.open()
  const answer = async (result: XiangqiAnswer) => {
    reply(result)
    await vi.advanceTimersByTimeAsync(0)
  }
  return { clock, controller, ask, answer, onNoHint, close }
}

test('retries a failed save with each move, not every second', async () => {
  const write = vi.spyOn(savedXiangqiGame, 'write').mockResolvedValue(false)
  const { controller, answer } = openGame()
  controller.play(CENTRAL_CANNON)
  await vi.advanceTimersByTimeAsync(10_000)
  // When the game was opened, and after the move.
  expect(write).toHaveBeenCalledTimes(2)
  await answer({ move: HORSE_REPLY })
  expect(write).toHaveBeenCalledTimes(3)
})

test("undoes a move together with the engine's reply", async () => {
  const { controller, answer } = openGame()
  controller.play(CENTRAL_CANNON)
  expect(controller.read()).toMatchObject({ thinking: 'move', position: { turn: 'b' } })
  await answer({ move: HORSE_REPLY, redEval: 30 })
  expect(controller.read()).toMatchObject({ thinking: undefined, redEval: 30, position: { turn: 'r' } })
  controller.undo()
  expect(controller.read()).toMatchObject({ undosUsed: 1, position: createInitialXiangqiState() })
})

test("playing black, the user can undo the engine's opening, which it then chooses again", async () => {
  void savedXiangqiGame.write({ ...freshSave, userColor: 'b' })
  const { controller, ask, answer } = openGame()
  await answer({ move: CENTRAL_CANNON })
  controller.undo()
  expect(controller.read()).toMatchObject({ thinking: 'move', position: createInitialXiangqiState() })
  expect(ask).toHaveBeenCalledTimes(2)
})

test('ignores a reply to a game that has been restarted', async () => {
  const { controller, answer } = openGame()
  controller.play(CENTRAL_CANNON)
  controller.restart()
  await answer({ move: HORSE_REPLY })
  expect(controller.read().position).toEqual(createInitialXiangqiState())
})

test('the user can move while a hint is being searched', () => {
  const { controller, ask } = openGame()
  controller.askForHint()
  controller.play(CENTRAL_CANNON)
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining({ isHint: false }))
  expect(controller.read().position.history).toHaveLength(1)
})

test('reports that no hint was found, and makes no move', async () => {
  const { controller, answer, onNoHint } = openGame()
  controller.askForHint()
  await answer({ hasEngineFailed: true })
  expect(onNoHint).toHaveBeenCalledOnce()
  expect(controller.read().position).toEqual(createInitialXiangqiState())
})

test('records a loss after a minute without a move, which counts only the time in view', async () => {
  const { clock, controller, answer } = openGame()
  controller.play(CENTRAL_CANNON)
  await answer({ move: HORSE_REPLY })
  await vi.advanceTimersByTimeAsync(30_000)
  clock.stop()
  await vi.advanceTimersByTimeAsync(HOUR_MS)
  clock.start()
  await vi.advanceTimersByTimeAsync(29_500)
  expect(controller.read()).toMatchObject({ timeWinner: undefined, userMoveLeft: 1, userTotalUsed: 59 })
  await vi.advanceTimersByTimeAsync(500)
  expect(controller.read()).toMatchObject({ timeWinner: 'b', end: { userWon: false, durationMs: 60_000 } })
  // The record follows half a second later.
  await vi.advanceTimersByTimeAsync(500)
  expect(xiangqiMatches.read()).toMatchObject([{ winner: 'b', reason: 'timeout', stats: { moves: 2 } }])
})

test.each([
  { userColor: 'r', opening: undefined, move: CENTRAL_CANNON, reply: HORSE_REPLY },
  { userColor: 'b', opening: CENTRAL_CANNON, move: HORSE_REPLY, reply: readMove('b9c7') },
] as const)(
  "playing $userColor, the user's clock waits for their first move, but not in a resumed game",
  async (game) => {
    const { userColor, opening, move, reply } = game
    void savedXiangqiGame.write({ ...freshSave, userColor })
    const { controller, answer, close } = openGame()
    if (opening) await answer({ move: opening })
    await vi.advanceTimersByTimeAsync(HOUR_MS)
    expect(controller.read()).toMatchObject({ timeWinner: undefined, userMoveLeft: 60, userTotalUsed: 0 })
    controller.play(move)
    await answer({ move: reply })
    close()
    const again = openGame().controller
    await vi.advanceTimersByTimeAsync(60_000)
    expect(again.read().end).toMatchObject({ userWon: false })
  },
)

// The user has 300 seconds for all moves together.
test('shows the total time left if it is less than a minute, and forbids an undo once it is used up', async () => {
  void savedXiangqiGame.write({ ...freshSave, userTotalUsed: 280 })
  const { controller, answer } = openGame()
  controller.play(CENTRAL_CANNON)
  await answer({ move: HORSE_REPLY })
  expect(controller.read().userMoveLeft).toBe(20)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(controller.read()).toMatchObject({ timeWinner: 'b', userMoveLeft: 0 })
  expect(canUndo(controller.read())).toBe(false)
})

test('a game lost on the total time stays lost when the user reopens it and changes sides', () => {
  void savedXiangqiGame.write({ ...freshSave, userTotalUsed: 300 })
  const { controller } = openGame()
  controller.setUserColor('b')
  expect(describeStatus(controller.read())).toBe('你超时 · AI 获胜')
})

test('records a win before an undo changes it, and only once', async () => {
  void savedXiangqiGame.write({ ...freshSave, state: encodeXiangqiSave(nearMate) })
  const { controller, close } = openGame()
  controller.play(MATE)
  controller.undo()
  controller.play(MATE)
  await vi.advanceTimersByTimeAsync(1000)
  close()
  expect(openGame().controller.read().end).toMatchObject({ userWon: true })
  await vi.advanceTimersByTimeAsync(1000)
  expect(xiangqiMatches.read()).toMatchObject([{ winner: 'r', reason: 'checkmate', stats: { moves: 1, undosUsed: 0 } }])
})

test('records a win before a restart removes it', () => {
  void savedXiangqiGame.write({ ...freshSave, state: encodeXiangqiSave(nearMate) })
  const { controller } = openGame()
  controller.play(MATE)
  controller.restart()
  expect(xiangqiMatches.read()).toHaveLength(1)
})

test('starts a new game if the saved board has no general, and keeps the settings and a copy of the save', () => {
  const chosen = { userColor: 'b', difficulty: 'hard', undosUsed: 2 } as const
  const ended = { userTotalUsed: 300, aiTotalUsed: 20, gameStartAt: NOW.getTime() - HOUR_MS, recorded: true }
  const text = JSON.stringify({ ...freshSave, ...chosen, ...ended, state: encodeXiangqiSave(nearMate) })
  const invalid = text.replace('....k', '....?')
  void writeText(savedXiangqiGame.key, invalid)
  const game = openGame().controller.read()
  expect(game).toMatchObject(chosen)
  expect(game).toMatchObject({ userTotalUsed: 0, aiTotalUsed: 0, gameStartAt: null, recorded: false })
  expect(game.position.board).toEqual(createInitialXiangqiState().board)
  expect(storedKeys().map(readText)).toContain(invalid)
})

test.each([
  [-2, 0],
  [7, 3],
])('clamps %i saved undos to %i', (stored, counted) => {
  void writeText(savedXiangqiGame.key, JSON.stringify({ ...freshSave, undosUsed: stored }))
  expect(savedXiangqiGame.read().undosUsed).toBe(counted)
})

test('if the engine runs out of time before the first move, the duration is its thinking time', async () => {
  // The engine plays red. It had thought for 10 seconds when the user left the game, and now has 30 for its move.
  void savedXiangqiGame.write({ ...freshSave, userColor: 'b', aiTotalUsed: 10 })
  const { controller } = openGame()
  await vi.advanceTimersByTimeAsync(30_000)
  expect(controller.read().end).toMatchObject({ userWon: true, durationMs: 40_000 })
})

test('the duration excludes the time between sessions, and the time until a restart is undone', async () => {
  const gameStartAt = NOW.getTime() - 10 * HOUR_MS
  const used = { userTotalUsed: 100, aiTotalUsed: 20, gameStartAt }
  void savedXiangqiGame.write({ ...freshSave, ...used, state: encodeXiangqiSave(nearMate) })
  const { controller } = openGame()
  await vi.advanceTimersByTimeAsync(5000)
  const restorePrevious = controller.restart()
  await vi.advanceTimersByTimeAsync(4000)
  restorePrevious()
  controller.play(MATE)
  // 100 + 20 seconds before this session, and the first 5 of it.
  expect(controller.read().end?.durationMs).toBe(125_000)
})
