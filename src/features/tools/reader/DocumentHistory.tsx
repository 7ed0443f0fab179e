import { FileText, NotebookText, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { LongRows, RowText } from '@/ui/rows'
import { SearchField } from '@/ui/SearchField'
import { EmptyState } from '@/ui/states'
import { formatFileSize } from '@/utils/fileSize'
import type { ReaderHistoryEntry } from './documents'

type DocumentHistoryProps = {
  entries: readonly ReaderHistoryEntry[]
  onOpen: (entry: ReaderHistoryEntry) => void
  onRemove: (entry: ReaderHistoryEntry) => void
}

export function DocumentHistory({ entries, onOpen, onRemove }: DocumentHistoryProps) {
  const [query, setQuery] = useState('')
  const wanted = query.trim().toLowerCase()
  const found = entries.filter(({ name }) => name.toLowerCase().includes(wanted))
  return (
    <>
      <SearchField name="搜索历史文件" placeholder="搜索历史文件..." value={query} onChange={setQuery} />
      {found.length > 0 && (
        <LongRows
          items={found}
          draw={(entry) => <HistoryRow key={entry.id} entry={entry} onOpen={onOpen} onRemove={onRemove} />}
        />
      )}
      {entries.length === 0 && <EmptyState fills emblem="阅" heading="暂无阅读记录" />}
      {entries.length > 0 && found.length === 0 && <EmptyState fills emblem="寻" heading="没有找到匹配的文件" />}
    </>
  )
}

type HistoryRowProps = Pick<DocumentHistoryProps, 'onOpen' | 'onRemove'> & { entry: ReaderHistoryEntry }

function HistoryRow({ entry, onOpen, onRemove }: HistoryRowProps) {
  const { name, format, size, lastOpened } = entry
  const Icon = format === 'markdown' ? NotebookText : FileText
  return (
    <li className="flex items-center">
      <button
        type="button"
        className="flex min-w-0 flex-1 items-center gap-3 py-3 text-left"
        onClick={() => onOpen(entry)}
      >
        <Icon size={20} className="text-soft" />
        <RowText note={`${formatFileSize(size, 1)} • ${describeDay(lastOpened)}`}>
          <span className="line-clamp-2 wrap-anywhere">{name}</span>
        </RowText>
      </button>
      <IconButton icon={Trash2} size={18} label={`移除 ${name}`} className="at-edge" onClick={() => onRemove(entry)} />
    </li>
  )
}

function describeDay(moment: string): string {
  const date = new Date(moment)
  return Number.isNaN(date.getTime()) ? '日期不详' : date.toLocaleDateString('zh-CN')
}
