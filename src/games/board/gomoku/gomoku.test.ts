import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { resetStoreForTests } from '@/platform/keyValueStore'
import type { Engine } from '@/services/games/engine'
import { GAME_EVENTS, gameEventBus } from '@/services/games/eventBus'
import { createGameClock } from '@/services/games/gameClock'
import { GameRecordsStore } from '@/services/games/gameRecords'
import { createGomokuController, type GomokuReply, type GomokuRequest, getGomokuTime } from './controller'
import { createGomokuGame, type GomokuCells, playGomokuStone, undoGomokuMoves } from './rules'
import { pickGomokuMove, scoreGomokuLine } from './search'
import { addGomokuGame, type GomokuOutcome, gomokuStats, scoreGomokuGame } from './stats'

beforeEach(() => {
  resetStoreForTests()
  vi.useFakeTimers()
})
afterEach(() => {
  vi.useRealTimers()
  vi.restoreAllMocks()
})

const STONES: Readonly<Record<string, 'black' | 'white'>> = { b: 'black', w: 'white' }
/** Reads rows such as `..bw`. */
const read = (rows: string): GomokuCells => rows.split(' ').map((row) => [...row].map((cell) => STONES[cell] ?? null))
/** The middle of the first board, which has 15 lines. */
const MIDDLE = { row: 7, col: 7 }

test('scores longer and more open lines higher, and lines of five or more stones equally', () => {
  // `E` is a cell off the board. No pattern contains it, so the first line scores 0.
  const scores = ['E11110', '01101', '00111000', '011110', '211111'].map(scoreGomokuLine)
  expect(scores).toEqual([...new Set(scores)].sort((a, b) => a - b))
  expect(scoreGomokuLine('0111111')).toBe(scores.at(-1))
})

test.each(['easy', 'medium', 'hard'] as const)(
  'the %s level opens in the centre and completes a row of four',
  (level) => {
    expect(pickGomokuMove(createGomokuGame(15).board, level, 'black')).toEqual(MIDDLE)
    const board = read('...... .wwww. ..bb.. ...b.. ...... ......')
    const before = structuredClone(board)
    expect(pickGomokuMove(board, level, 'white', () => 0.5)).toMatchObject({ row: 1 })
    expect(board).toEqual(before)
  },
)

// It is careless if the random number is below 0.4.
test.each([
  ['usually stops a row of four', '...... .bbbb. ..ww.. ...w.. ...... ......', 0.4, true],
  ['sometimes overlooks a row of four', '...... .bbbb. ..ww.. ...w.. ...... ......', 0.39, false],
  ['never overlooks its own row of four', '...... .wwww. ..bb.. ...b.. ...... ......', 0.39, true],
])('the easy level %s', (_, rows, draw, isSeen) => {
  expect(pickGomokuMove(read(rows), 'easy', 'white', () => draw).row === 1).toBe(isSeen)
})

test('the hard level stops a row of four, and finds the only free point', () => {
  expect(pickGomokuMove(read('wbbbb. ..w... ...w.. ...... ...... ......'), 'hard', 'white')).toEqual({ row: 0, col: 5 })
  expect(pickGomokuMove(read('bwbw bwbw wbwb wb.b'), 'hard', 'white')).toEqual({ row: 3, col: 2 })
})

test('a full board without five in a row is a draw', () => {
  const cells = Array.from({ length: 16 }, (_, index) => ({ row: Math.floor(index / 4), col: index % 4 }))
  const full = cells.reduce(playGomokuStone, createGomokuGame(4))
  expect(full).toMatchObject({ gameOver: true, winner: undefined, moveCount: 16 })
})

test('an undo removes the last stone of each side', () => {
  const empty = createGomokuGame(15)
  const played = [MIDDLE, { row: 0, col: 0 }].reduce(playGomokuStone, empty)
  expect(undoGomokuMoves(played)).toEqual(empty)
})

const WIN: GomokuOutcome = { result: 'win', difficulty: 'hard', gameTime: 100, moveCount: 30, hasUndone: true }
const unlocked = (game: GomokuOutcome) => {
  const { achievements } = addGomokuGame(gomokuStats.read(), game)
  return Object.keys(achievements).filter((id) => achievements[id]?.unlocked)
}

test.each([
  [WIN, 54, ['first_win', 'beat_hard']],
  [{ ...WIN, difficulty: 'easy', gameTime: 40, moveCount: 9 }, 44, ['first_win', 'quick_win']],
  [{ ...WIN, difficulty: 'medium', gameTime: 600, moveCount: 50 }, 20, ['first_win', 'long_game']],
  [{ ...WIN, difficulty: 'easy', moveCount: 21, hasUndone: false }, 35, ['first_win', 'perfect_win']],
  [{ ...WIN, result: 'loss', gameTime: 900 }, 0, []],
] as const)('%j scores %i and unlocks %j', (game, score, ids) => {
  expect(scoreGomokuGame(game)).toBe(score)
  expect(unlocked(game)).toEqual(ids)
})

test('a loss ends a streak, and a draw does not', () => {
  const results = (['win', 'win', 'draw', 'win', 'loss', 'win'] as const).map((result) => ({ ...WIN, result }))
  const stats = results.reduce((all, game) => addGomokuGame(all, game), gomokuStats.read())
  expect(stats).toMatchObject({ totalGames: 6, wins: 4, losses: 1, currentStreak: 1, bestStreak: 3, totalScore: 216 })
  expect(stats.achievements.three_streak?.unlocked).toBe(true)
})

/** A game in which `answer` stands in for the engine, and the computer waits a second before each move. */
function openController(answer: (request: GomokuRequest) => Promise<GomokuReply>) {
  const clock = createGameClock()
  clock.start()
  const engine: Engine<GomokuRequest, GomokuReply> = { start: vi.fn(), stop: vi.fn(), ask: answer }
  const controller = createGomokuController({ clock, engine, random: () => 0.5 })
  return { clock, controller, close: controller.open() }
}
const answerInRow = async ({ board }: GomokuRequest) => ({ move: { row: 0, col: board[0]!.indexOf(null) } })

test('records a win once, with its play time, and sends the events after saving', async () => {
  const { clock, controller } = openController(answerInRow)
  const reported: unknown[] = []
  const listener = ({ type }: { type: string }) => reported.push([type, gomokuStats.read().wins])
  const unsubscribe = [GAME_EVENTS.GAME_WON, GAME_EVENTS.GAME_COMPLETED].map((type) => gameEventBus.on(type, listener))
  for (let col = 2; col < 7; col++) {
    controller.play({ row: 7, col })
    // Ignored, as it is the computer's turn.
    controller.play({ row: 9, col })
    await vi.advanceTimersByTimeAsync(500)
    // The time out of view doesn't count.
    clock.stop()
    await vi.advanceTimersByTimeAsync(60_000)
    clock.start()
    await vi.advanceTimersByTimeAsync(500)
  }
  for (const stop of unsubscribe) stop()
  expect(controller.read()).toMatchObject({ winner: 'black', moveCount: 9, end: { result: 'win' } })
  expect(getGomokuTime(controller.read(), clock.now())).toBe(4)
  expect(GameRecordsStore.loadGomokuRecords()).toMatchObject([
    { result: 'win', difficulty: 'medium', playerColor: 'black', durationSec: 4, moveCount: 9, playerLevel: '新手' },
  ])
  expect(GameRecordsStore.loadGameTimeTotals().totalsMs.gomoku).toBe(4000)
  expect(reported).toEqual([
    ['game:won', 1],
    ['game:completed', 1],
  ])
})

test.each(['startNewGame', 'setPlayerColor', 'close'] as const)(
  'ignores an engine reply that arrives after %s',
  async (step) => {
    let answer = (_reply: GomokuReply) => {}
    const { controller, close } = openController(() => new Promise((resolve) => (answer = resolve)))
    controller.play(MIDDLE)
    await vi.advanceTimersByTimeAsync(1000)
    if (step === 'close') close()
    else if (step === 'startNewGame') controller.startNewGame()
    else controller.setPlayerColor('white')
    const { moveCount } = controller.read()
    answer({ move: { row: 1, col: 1 } })
    await vi.advanceTimersByTimeAsync(2000)
    expect(controller.read().moveCount).toBe(moveCount)
  },
)

test('restores an abandoned game with its play time, and lets the computer move', async () => {
  const { clock, controller } = openController(answerInRow)
  // The time before the first stone doesn't count.
  await vi.advanceTimersByTimeAsync(3000)
  controller.play(MIDDLE)
  await vi.advanceTimersByTimeAsync(400)
  const restorePrevious = controller.startNewGame()
  expect(controller.read()).toMatchObject({ moveCount: 0, aiThinking: false })
  await vi.advanceTimersByTimeAsync(5000)
  restorePrevious()
  await vi.advanceTimersByTimeAsync(1000)
  expect(controller.read()).toMatchObject({ moveCount: 2, aiThinking: false })
  // 400 ms before the game was abandoned, and the second in which the computer moved.
  expect(getGomokuTime(controller.read(), clock.now())).toBe(1)
})

test('without a worker, the computer plays on the main thread, and opens in the centre as black', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const { controller } = openController(() => Promise.reject(new Error('no workers here')))
  controller.setPlayerColor('white')
  expect(controller.read().aiThinking).toBe(true)
  await vi.advanceTimersByTimeAsync(1000)
  expect(controller.read()).toMatchObject({ aiThinking: false, moveHistory: [{ ...MIDDLE, player: 'black' }] })
})
