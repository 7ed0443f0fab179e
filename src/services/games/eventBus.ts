/** Events from games to the code that counts them, such as achievements. `emit` calls the handlers synchronously. */

import type { AchievementProgressData, AchievementUnlockedData } from './achievements'

export const GAME_EVENTS = {
  GAME_STARTED: 'game:started',
  GAME_COMPLETED: 'game:completed',
  GAME_WON: 'game:won',
  SCORE_UPDATED: 'game:score_updated',
  PERFECT_GAME: 'game:perfect',
  SPEED_RUN_COMPLETED: 'game:speed_run',
  DAILY_LOGIN: 'user:daily_login',
  TASK_COMPLETED: 'user:task_completed',
  ITEM_COLLECTED: 'item:collected',
  COINS_EARNED: 'coins:earned',
  FRIEND_INVITED: 'friend:invited',
} as const

export type GameResult = 'win' | 'loss' | 'draw' | 'completed' | 'terminated'

export type GameCompletedData = {
  gameId?: string
  /** Used if `gameId` is missing. */
  gameType?: string
  score?: number
  /** Whole seconds. */
  duration?: number
  /** Games that can only be won or lost may send just `isWin`. `classifyGameResult` reads both. */
  result?: GameResult
  isWin?: boolean
  difficulty?: string
}
type GameStartedData = { gameId: string; difficulty?: string }
type GameWonData = { gameId?: string; gameType?: string; score?: number; difficulty?: string }

type EventData = {
  [GAME_EVENTS.GAME_STARTED]: GameStartedData
  [GAME_EVENTS.GAME_COMPLETED]: GameCompletedData
  [GAME_EVENTS.GAME_WON]: GameWonData
  [GAME_EVENTS.SCORE_UPDATED]: { score: number }
  [GAME_EVENTS.PERFECT_GAME]: { gameId: string; difficulty?: string }
  [GAME_EVENTS.SPEED_RUN_COMPLETED]: { gameId: string; difficulty?: string; time: number }
  [GAME_EVENTS.DAILY_LOGIN]: Record<string, never>
  [GAME_EVENTS.TASK_COMPLETED]: { taskId: string }
  [GAME_EVENTS.ITEM_COLLECTED]: { itemType: string; count: number }
  [GAME_EVENTS.COINS_EARNED]: { amount: number }
  [GAME_EVENTS.FRIEND_INVITED]: { friendId: string }
  // From the achievements, not from games.
  'achievement:unlocked': AchievementUnlockedData
  'achievement:progress': AchievementProgressData
}
type EventType = keyof EventData

export type BusEvent<Type extends EventType = EventType> = {
  type: Type
  data: EventData[Type]
  timestamp: Date
  userId: string
}
export type GameEvent<Name extends keyof typeof GAME_EVENTS> = BusEvent<(typeof GAME_EVENTS)[Name]>
/** Handlers of `*` are called for every event. */
type Handler<Type extends EventType | '*'> = (event: BusEvent<Type extends EventType ? Type : EventType>) => void

export const DEFAULT_USER_ID = 'default'

/** A singleton: games and the code that counts their events must use the same bus. */
class EventBus {
  private static instance?: EventBus
  /** By event type. All are typed as handlers of `*`, but `emit` calls each only for its own event. */
  private handlers = new Map<string, Handler<'*'>[]>()
  private systemInitializers: (() => void)[] = []

  private constructor() {}

  static getInstance(): EventBus {
    EventBus.instance ??= new EventBus()
    return EventBus.instance
  }

  /** Returns a function that unsubscribes the handler. */
  on<Type extends EventType | '*'>(type: Type, handler: Handler<Type>): () => void {
    this.handlers.set(type, [...this.getHandlers(type), handler as Handler<'*'>])
    return () => this.off(type, handler)
  }

  emit<Type extends EventType>(type: Type, data: EventData[Type], userId = DEFAULT_USER_ID) {
    const event: BusEvent = { type, data, timestamp: new Date(), userId }
    for (const handler of this.getHandlers(type)) {
      attempt(() => handler(event), `Error in event handler for ${type}:`)
    }
    for (const handler of this.getHandlers('*')) attempt(() => handler(event), 'Error in wildcard event handler:')
  }

  off<Type extends EventType | '*'>(type: Type, handler: Handler<Type>) {
    const handlers = this.getHandlers(type)
    const index = handlers.indexOf(handler as Handler<'*'>)
    if (index >= 0) this.handlers.set(type, handlers.toSpliced(index, 1))
  }

  /**
   * Removes the handlers of one event. Without `type`, as between tests, removes all handlers, and then runs the system
   * initializers.
   */
  clear(type?: EventType | '*') {
    if (type) {
      this.handlers.delete(type)
      return
    }
    this.handlers.clear()
    for (const initialize of this.systemInitializers) attempt(initialize, 'Error running system initializer:')
  }

  getHandlerCount(type: EventType | '*'): number {
    return this.getHandlers(type).length
  }

  /** For handlers that are subscribed only once, when their module loads: subscribes them again after `clear`. */
  registerSystemInitializer(initialize: () => void) {
    this.systemInitializers.push(initialize)
  }

  private getHandlers(type: string): readonly Handler<'*'>[] {
    return this.handlers.get(type) ?? []
  }
}

/** A handler that throws must affect neither the other handlers nor the game. */
function attempt(run: () => void, message: string) {
  try {
    run()
  } catch (error) {
    console.error(message, error)
  }
}

export const gameEventBus = EventBus.getInstance()

export const gameEvents = {
  gameStarted: (data: GameStartedData, userId?: string) => gameEventBus.emit(GAME_EVENTS.GAME_STARTED, data, userId),
  gameCompleted: (data: GameCompletedData, userId?: string) =>
    gameEventBus.emit(GAME_EVENTS.GAME_COMPLETED, data, userId),
  gameWon: (data: GameWonData, userId?: string) => gameEventBus.emit(GAME_EVENTS.GAME_WON, data, userId),
  scoreUpdated: (score: number, userId?: string) => gameEventBus.emit(GAME_EVENTS.SCORE_UPDATED, { score }, userId),
  coinsEarned: (amount: number, userId?: string) => gameEventBus.emit(GAME_EVENTS.COINS_EARNED, { amount }, userId),
  dailyLogin: (userId?: string) => gameEventBus.emit(GAME_EVENTS.DAILY_LOGIN, {}, userId),
  taskCompleted: (taskId: string, userId?: string) => gameEventBus.emit(GAME_EVENTS.TASK_COMPLETED, { taskId }, userId),
  itemCollected: (itemType: string, count: number, userId?: string) =>
    gameEventBus.emit(GAME_EVENTS.ITEM_COLLECTED, { itemType, count }, userId),
  friendInvited: (friendId: string, userId?: string) =>
    gameEventBus.emit(GAME_EVENTS.FRIEND_INVITED, { friendId }, userId),
}
