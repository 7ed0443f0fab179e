import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { LongRows, Row } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { firstCodeUnits } from '@/utils/characters'
import { getDateKey } from '@/utils/days'
import { getReflectMoodLabel, MOOD_TINTS, type ReflectEntry, reflectEntries } from './reflections'
import { showReview } from './reviewRequest'

/** In UTF-16 code units. */
const PREVIEW_LENGTH = 64

function getPreview({ aiSummary, wins, gap, next }: ReflectEntry): string {
  const text = [aiSummary, wins, gap, next].map((each) => each?.trim()).find(Boolean)
  if (!text) return '（无内容）'
  if (text.length <= PREVIEW_LENGTH) return text
  return `${firstCodeUnits(text, PREVIEW_LENGTH)}…`
}

/** All saved reviews, latest first. Tapping one closes the list and shows its day on the goals screen. */
export function ReflectDiaryList({ onBack }: { onBack: () => void }) {
  const entries = useStored(reflectEntries).toSorted((a, b) => (a.dateKey < b.dateKey ? 1 : -1))
  const open = (dateKey: string) => {
    showReview(dateKey)
    onBack()
  }
  return (
    <PageFrame title="复盘日记" subtitle="Reflect Diary" onBack={onBack}>
      <LongRows items={entries} draw={(entry) => <EntryRow key={entry.id} entry={entry} onOpen={open} />} />
      {entries.length === 0 && (
        <EmptyState fills emblem="省" heading="还没有复盘日记。先在 Reflect 页记录一次复盘吧。">
          <Button small onClick={() => open(getDateKey())}>
            记录复盘
          </Button>
        </EmptyState>
      )}
    </PageFrame>
  )
}

type EntryRowProps = { entry: ReflectEntry; onOpen: (dateKey: string) => void }

const EntryRow = ({ entry, onOpen }: EntryRowProps) => (
  <li>
    <Row as="button" onClick={() => onOpen(entry.dateKey)}>
      <span className="min-w-0 flex-[1_1_calc(9em*var(--text-zoom))]">
        <span className="nums block text-faint text-label">{entry.dateKey}</span>
        <span className="line-clamp-2 break-words text-small">{getPreview(entry)}</span>
      </span>
      <Chip tint={MOOD_TINTS[entry.mood]}>{getReflectMoodLabel(entry.mood)}</Chip>
    </Row>
  </li>
)
