import { randomCharacters } from '@/utils/ids'
import { observable } from '@/utils/observable'

export type DebugLogLevel = 'info' | 'warn' | 'error'
export type DebugLogEntry = {
  id: string
  timestamp: number
  message: string
  data?: unknown
  level: DebugLogLevel
}

const MAX_LOGS = 1000

/** Recent log entries in memory, newest first. Never writes to the console, whose output is captured in this log. */
export class DebugLogStore {
  private readonly logs = observable<DebugLogEntry[]>([])

  log(message: string, data?: unknown, level: DebugLogLevel = 'info') {
    const entry = { id: randomCharacters(9), timestamp: Date.now(), message, data, level }
    this.logs.change((logs) => [entry, ...logs].slice(0, MAX_LOGS))
  }

  info(message: string, data?: unknown) {
    this.log(message, data, 'info')
  }

  warn(message: string, data?: unknown) {
    this.log(message, data, 'warn')
  }

  error(message: string, data?: unknown) {
    this.log(message, data, 'error')
  }

  getLogs() {
    return this.logs.read()
  }

  clear() {
    this.logs.change(() => [])
  }

  /** Also calls the listener at once. */
  subscribe(listener: (logs: DebugLogEntry[]) => void) {
    const notify = () => listener(this.getLogs())
    notify()
    return this.logs.subscribe(notify)
  }
}

export const debugLog = new DebugLogStore()

/** Returns a text unchanged, an error with its stack, and other values as JSON or, if that fails, by `String`. */
export function toLogText(value: unknown): string {
  if (typeof value === 'string') return value
  if (value instanceof Error) return describeError(value)
  try {
    return JSON.stringify(value, (_, part) => (part instanceof Error ? describeError(part) : part)) ?? String(value)
  } catch {
    return describePlainly(value)
  }
}

/** The stack contains the message only in some browsers. */
function describeError(error: Error) {
  const { name, message, stack = '' } = error
  return stack.includes(message || name) ? stack : `${error}\n${stack}`.trim()
}

function describePlainly(value: unknown) {
  try {
    return String(value)
  } catch {
    return Object.prototype.toString.call(value)
  }
}
