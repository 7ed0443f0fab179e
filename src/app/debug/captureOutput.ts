import { debugLog, toLogText } from '@/services/debugLog'

const LEVELS = { log: 'info', info: 'info', warn: 'warn', error: 'error' } as const
const METHODS = Object.keys(LEVELS) as (keyof typeof LEVELS)[]

/** Copies console output, uncaught errors and rejections to the debug log until the returned function is called. */
export function captureOutput() {
  const releases = [...METHODS.map(captureMethod), captureErrors(), captureRejections()]
  debugLog.info('Debug 模式已开启')
  return () => {
    for (const release of releases) release()
    debugLog.info('Debug 模式已关闭')
  }
}

function captureMethod(method: keyof typeof LEVELS) {
  const original = console[method]
  console[method] = (...values: unknown[]) => {
    original.apply(console, values)
    // The message joins the values; only `data` shows where each of them begins and ends.
    debugLog.log(values.map(toLogText).join(' '), values, LEVELS[method])
  }
  return () => {
    console[method] = original
  }
}

function captureErrors() {
  const onError = ({ message, filename, lineno, colno, error }: ErrorEvent) =>
    debugLog.error(message || 'window.error', { filename, lineno, colno, error: toLogText(error) })
  addEventListener('error', onError)
  return () => removeEventListener('error', onError)
}

function captureRejections() {
  const onRejection = ({ reason }: PromiseRejectionEvent) =>
    debugLog.error('unhandledrejection', { reason: toLogText(reason) })
  addEventListener('unhandledrejection', onRejection)
  return () => removeEventListener('unhandledrejection', onRejection)
}
