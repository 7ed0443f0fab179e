import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { readText, storedKeys, writeText } from '@/platform/keyValueStore'
import { createGameClock } from '@/services/games/gameClock'
import { xiangqiMatches } from '@/services/games/gameRecords'
import { createXiangqiController } from './controller'
import { canUndo } from './game'
import { readBoard } from './notation'
import type { XiangqiAnswer, XiangqiOpponent } from './opponent'
import { createInitialXiangqiState } from './rules'
import { encodeXiangqiSave, savedXiangqiGame } from './savedGame'
import { describeStatus } from './wording'

const NOW = new Date(2026, 0, 5, 21)
const HOUR = 3_600_000
const CENTRAL_CANNON = { from: 70, to: 67 }
const HORSE_REPLY = { from: 7, to: 24 }
const MATE = { from: 53, to: 8 }

const freshSave = savedXiangqiGame.read()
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

beforeEach(() => {
  vi.useFakeTimers({ now: NOW })
  void savedXiangqiGame.write(freshSave)
  void xiangqiMatches.write([])
})
afterEach(() => void vi.useRealTimers())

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
  expect(write).toHaveBeenCalledTimes(2)
  await answer({ move: HORSE_REPLY })
  expect(write).toHaveBeenCalledTimes(3)
  write.mockRestore()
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

test('ignores outdated replies', async () => {
  const { controller, answer, ask } = openGame()
  controller.play(CENTRAL_CANNON)
  controller.restart()
  await answer({ move: HORSE_REPLY })
  expect(controller.read().position).toEqual(createInitialXiangqiState())

  controller.askForHint()
  controller.play(CENTRAL_CANNON)
  expect(ask).toHaveBeenLastCalledWith(expect.objectContaining({ isHint: false }))
  expect(controller.read().position.history).toHaveLength(1)
})

test('reports that no hint was found, and makes no move', async () => {
  const { controller, answer, onNoHint } = openGame()
  controller.askForHint()
  await answer({ isOffline: true })
  expect(onNoHint).toHaveBeenCalledOnce()
  expect(controller.read().position).toEqual(createInitialXiangqiState())
})

test('the user loses after a minute without a move, counting only the time in view', async () => {
  const { clock, controller, answer } = openGame()
  controller.play(CENTRAL_CANNON)
  await answer({ move: HORSE_REPLY })
  await vi.advanceTimersByTimeAsync(30_000)
  clock.stop()
  await vi.advanceTimersByTimeAsync(HOUR)
  clock.start()
  await vi.advanceTimersByTimeAsync(29_500)
  expect(controller.read()).toMatchObject({ timeWinner: undefined, userMoveLeft: 1, userTotalUsed: 59 })
  await vi.advanceTimersByTimeAsync(500)
  expect(controller.read()).toMatchObject({ timeWinner: 'b', end: { userWon: false, durationMs: 60_000 } })
  await vi.advanceTimersByTimeAsync(500)
  expect(xiangqiMatches.read()).toMatchObject([{ winner: 'b', reason: 'timeout', stats: { moves: 2 } }])
})

test.each(['r', 'b'] as const)("the user's clock waits for their first move when they play %s", async (userColor) => {
  void savedXiangqiGame.write({ ...freshSave, userColor })
  const { controller, answer, close } = openGame()
  if (userColor === 'b') await answer({ move: CENTRAL_CANNON })
  await vi.advanceTimersByTimeAsync(HOUR)
  expect(controller.read()).toMatchObject({ timeWinner: undefined, userMoveLeft: 60, userTotalUsed: 0 })
  controller.play(userColor === 'r' ? CENTRAL_CANNON : HORSE_REPLY)
  await answer({ move: userColor === 'r' ? HORSE_REPLY : { from: 82, to: 65 } })
  close()
  const again = openGame().controller
  await vi.advanceTimersByTimeAsync(60_000)
  expect(again.read().end).toMatchObject({ userWon: false })
})

test('shows the total time left if it is less than a minute, and forbids an undo once it is used up', async () => {
  void savedXiangqiGame.write({ ...freshSave, userTotalUsed: 280 })
  const { controller, answer, close } = openGame()
  controller.play(CENTRAL_CANNON)
  await answer({ move: HORSE_REPLY })
  expect(controller.read().userMoveLeft).toBe(20)
  await vi.advanceTimersByTimeAsync(20_000)
  expect(controller.read()).toMatchObject({ timeWinner: 'b', userMoveLeft: 0 })
  expect(canUndo(controller.read())).toBe(false)
  close()

  const again = openGame().controller
  again.setUserColor('b')
  expect(describeStatus(again.read())).toBe('你超时 · AI 获胜')
})

test('records a win once, before an undo or a restart can change it', async () => {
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

  void savedXiangqiGame.write({ ...freshSave, state: encodeXiangqiSave(nearMate) })
  const next = openGame()
  next.controller.play(MATE)
  next.controller.restart()
  expect(xiangqiMatches.read()).toHaveLength(2)
})

test('resets only the board if the saved one has no general, and keeps a copy of the invalid save', () => {
  const chosen = { userColor: 'b', difficulty: 'hard', undosUsed: 2 } as const
  const text = JSON.stringify({ ...freshSave, ...chosen, state: encodeXiangqiSave(nearMate) })
  const damaged = text.replace('....k', '....?')
  void writeText(savedXiangqiGame.key, damaged)
  const game = openGame().controller.read()
  expect(game).toMatchObject(chosen)
  expect(game.position.board).toEqual(createInitialXiangqiState().board)
  expect(storedKeys().map(readText)).toContain(damaged)
})

test.each([
  [-2, 0],
  [7, 3],
])('clamps %i saved undos to %i', (stored, counted) => {
  void writeText(savedXiangqiGame.key, JSON.stringify({ ...freshSave, undosUsed: stored }))
  expect(savedXiangqiGame.read().undosUsed).toBe(counted)
})

test('without a first move, the duration of a lost game is the thinking time', async () => {
  void savedXiangqiGame.write({ ...freshSave, userTotalUsed: 10 })
  const { controller } = openGame()
  await vi.advanceTimersByTimeAsync(60_000)
  expect(controller.read().end?.durationMs).toBe(70_000)
})

test('the duration excludes the time between sessions, and the time until a restart is undone', async () => {
  const gameStartAt = NOW.getTime() - 10 * HOUR
  const used = { userTotalUsed: 100, aiTotalUsed: 20, gameStartAt }
  void savedXiangqiGame.write({ ...freshSave, ...used, state: encodeXiangqiSave(nearMate) })
  const { controller } = openGame()
  await vi.advanceTimersByTimeAsync(5000)
  const restorePrevious = controller.restart()
  await vi.advanceTimersByTimeAsync(4000)
  restorePrevious()
  controller.play(MATE)
  expect(controller.read().end?.durationMs).toBe(125_000)
})
