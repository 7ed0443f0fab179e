import { randomCharacters } from '@/utils/ids'

export type DebugLogLevel = 'info' | 'warn' | 'error'
export type DebugLogEntry = {
  id: string
  timestamp: number
  message: string
  data?: unknown
  level: DebugLogLevel
}
type LogListener = (logs: DebugLogEntry[]) => void

/** Recent log entries in memory, newest first. Never writes to the console, whose output is captured in this log. */
export class DebugLogStore {
  logs: DebugLogEntry[] = []
  readonly listeners = new Set<LogListener>()
  readonly maxLogs = 1000

  emit() {
    for (const listener of [...this.listeners]) listener(this.logs)
  }

  log(message: string, data?: unknown, level: DebugLogLevel = 'info') {
    const entry = { id: randomCharacters(9), timestamp: Date.now(), message, data, level }
    this.logs = [entry, ...this.logs].slice(0, this.maxLogs)
    this.emit()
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
    return this.logs
  }

  clear() {
    this.logs = []
    this.emit()
  }

  subscribe(listener: LogListener) {
    this.listeners.add(listener)
    listener(this.logs)
    return () => void this.listeners.delete(listener)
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
