import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { GAME_EVENTS, gameEventBus, gameEvents } from './eventBus'

beforeEach(() => gameEventBus.clear())
afterEach(() => void vi.restoreAllMocks())

test('a handler that throws stops neither the others nor the game', () => {
  const log = vi.spyOn(console, 'error').mockReturnValue()
  const received: string[] = []
  gameEventBus.on(GAME_EVENTS.GAME_STARTED, () => {
    throw new Error('broken')
  })
  gameEventBus.on(GAME_EVENTS.GAME_STARTED, ({ type }) => received.push(type))
  gameEvents.gameStarted({ gameId: 'snake' })
  expect(received).toEqual(['game:started'])
  expect(log).toHaveBeenCalledWith('Error in event handler for game:started:', expect.any(Error))
})

test('calls the handlers of all events after those of the event', () => {
  const received: string[] = []
  gameEventBus.on('*', ({ type }) => received.push(`* ${type}`))
  gameEventBus.on(GAME_EVENTS.GAME_STARTED, ({ type }) => received.push(type))
  gameEvents.gameStarted({ gameId: 'snake' })
  expect(received).toEqual(['game:started', '* game:started'])
})

test('unsubscribing a handler twice leaves the others', () => {
  const [stopped, other] = [vi.fn(), vi.fn()]
  gameEventBus.on(GAME_EVENTS.GAME_STARTED, other)
  const unsubscribe = gameEventBus.on(GAME_EVENTS.GAME_STARTED, stopped)
  unsubscribe()
  unsubscribe()
  expect(gameEventBus.getHandlerCount(GAME_EVENTS.GAME_STARTED)).toBe(1)
  gameEvents.gameStarted({ gameId: 'snake' })
  expect(stopped).not.toHaveBeenCalled()
  expect(other).toHaveBeenCalledOnce()
})
