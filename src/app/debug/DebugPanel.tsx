import { Copy, Trash2, X } from 'lucide-react'
import { memo, useEffect, useState } from 'react'
import { copyText } from '@/platform/clipboard'
import { type DebugLogEntry, type DebugLogLevel, debugLog, toLogText } from '@/services/debugLog'
import { Button, IconButton } from '@/ui/buttons'
import { useBack } from '@/ui/hooks/backStack'
import { Rows } from '@/ui/rows'

const FILTERS = ['all', 'error', 'warn', 'info'] as const
type Filter = (typeof FILTERS)[number]

const MAX_SHOWN = 200

export function DebugPanel({ onClose }: { onClose: () => void }) {
  const logs = useDebugLogs()
  const [filter, setFilter] = useState<Filter>('all')
  useBack(true, onClose)
  const shown = logs.filter(({ level }) => filter === 'all' || level === filter).slice(0, MAX_SHOWN)

  const filterLabel = filter === 'all' ? '全部' : filter.toUpperCase()

  const copy = async () => {
    const copied = await copyText(shown.map(formatEntry).join('\n'))
    if (copied) debugLog.info('已复制日志到剪贴板')
    else debugLog.warn('复制失败')
  }
  return (
    <section
      aria-label="系统日志"
      className="fixed inset-x-0 bottom-0 z-50 mx-auto flex h-[62dvh] max-w-page flex-col rounded-t-sheet bg-raised px-gutter pt-2 shadow-float"
    >
      <header className="flex items-center border-line border-b">
        <h2 className="flex-1 text-heading">
          系统日志 <span className="nums text-small text-faint">{logs.length}</span>
        </h2>
        <Button
          kind="link"
          aria-label={`Filter ${filterLabel}`}
          onClick={() => setFilter(FILTERS[(FILTERS.indexOf(filter) + 1) % FILTERS.length]!)}
        >
          {filterLabel}
        </Button>
        <IconButton icon={Copy} size={18} label="Copy" onClick={copy} />
        <IconButton icon={Trash2} size={18} label="Clear" onClick={() => debugLog.clear()} />
        <IconButton icon={X} label="Close" className="at-edge" onClick={onClose} />
      </header>
      {/* Focusable, so that the arrow keys can scroll it. */}
      <Rows as="ol" className="min-h-0 flex-1 overflow-y-auto overscroll-contain" tabIndex={0}>
        {shown.map((entry) => (
          <LogRow key={entry.id} entry={entry} />
        ))}
        {shown.length === 0 && <li className="py-8 text-center text-small text-faint">暂无日志</li>}
      </Rows>
    </section>
  )
}

/** Updates at most once per frame: a warning that is logged while rendering would otherwise cause an endless loop. */
function useDebugLogs() {
  const [logs, setLogs] = useState(debugLog.getLogs())
  useEffect(() => {
    let frame = 0
    const update = () => {
      frame = 0
      setLogs(debugLog.getLogs())
    }
    const unsubscribe = debugLog.subscribe(() => {
      frame ||= requestAnimationFrame(update)
    })
    return () => {
      unsubscribe()
      cancelAnimationFrame(frame)
    }
  }, [])
  return logs
}

const COLOURS: Record<DebugLogLevel, string> = { error: 'text-cinnabar', warn: 'text-ochre', info: 'text-jade' }

const LogRow = memo(({ entry: { level, timestamp, message, data } }: { entry: DebugLogEntry }) => (
  <li className="py-2 text-label">
    <span className={COLOURS[level]}>{level.toUpperCase()}</span>
    <time className="nums ml-2 text-faint">
      {new Date(timestamp).toLocaleTimeString('zh-CN', { hourCycle: 'h23' })}
    </time>
    <p className="mt-1 whitespace-pre-wrap break-words">{message}</p>
    {data !== undefined && <p className="mt-1 whitespace-pre-wrap break-all text-faint">{toLogText(data)}</p>}
  </li>
))

/** [2026-01-29T08:00:00.000Z] INFO Debug 模式已开启 */
function formatEntry({ timestamp, level, message, data }: DebugLogEntry) {
  const line = `[${new Date(timestamp).toISOString()}] ${level.toUpperCase()} ${message}`
  return data === undefined ? line : `${line} ${toLogText(data)}`
}
