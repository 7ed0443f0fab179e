import { afterEach, expect, test, vi } from 'vitest'
import { findMoveInText } from './modelMoves'
import { createChessOpponent } from './opponent'
import { START_FEN } from './rules'

afterEach(() => void vi.restoreAllMocks())

const QUESTION = { fen: START_FEN, history: [], difficulty: 'hard', isHint: false } as const
const ENGINE_MOVE = { from: 'd2', to: 'd4' }
const createTestEngine = () => ({ start: vi.fn(), stop: vi.fn(), ask: vi.fn(async () => ({ move: ENGINE_MOVE })) })

test('asks the engine if the model names no move', async () => {
  const opponent = createChessOpponent(createTestEngine(), async () => undefined)
  expect(await opponent.ask(QUESTION)).toEqual({ move: ENGINE_MOVE })
})

test('searches less deeply at the easy level, and accepts worse moves there, except as hints', async () => {
  const engine = createTestEngine()
  const opponent = createChessOpponent(engine)
  await opponent.ask(QUESTION)
  await opponent.ask({ ...QUESTION, difficulty: 'easy' })
  await opponent.ask({ ...QUESTION, difficulty: 'easy', isHint: true })
  const position = { fen: START_FEN, history: [] }
  expect(engine.ask.mock.calls.map(([request]: unknown[]) => request)).toEqual([
    { ...position, depth: 3 },
    { ...position, depth: 1, leeway: 250 },
    { ...position, depth: 1 },
  ])
})

test('plays any legal move if the engine fails, but gives no hint', async () => {
  vi.spyOn(console, 'warn').mockImplementation(() => {})
  const engine = createTestEngine()
  engine.ask.mockRejectedValue(new Error('silent'))
  const opponent = createChessOpponent(engine)
  expect(await opponent.ask(QUESTION)).toEqual({ move: expect.anything(), hasEngineFailed: true })
  expect(await opponent.ask({ ...QUESTION, isHint: true })).toEqual({})
})

const OPEN_GAME = 'r1bqkbnr/pppp1ppp/2n5/4p3/4P3/5N2/PPPP1PPP/RNBQKB1R w KQkq - 2 3'
test.each([
  ['{"move": "Bb5", "explanation": "e5"}', { from: 'f1', to: 'b5' }],
  ['我建议 Nxe5，因为 e5 无人保护', { from: 'f3', to: 'e5' }],
  ['```json\n{"move":"O-O"}\n```', undefined],
  ['{"move": 7}', undefined],
  ['', undefined],
])('parses the model answer %s as %j', (answer, move) => {
  expect(findMoveInText(OPEN_GAME, answer)).toEqual(move)
})
