import { Trash2 } from 'lucide-react'
import { IconButton } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Chip } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { LongRows, Row } from '@/ui/rows'
import { EmptyState } from '@/ui/states'
import { toCalendarDay } from '@/utils/days'
import { Petals } from './FlowerCard'
import { deleteFlowerRecord, type FlowerRecord, findFlowerOfDay, flowerRecords } from './flowerRecords'

const SHOWN_TAGS = 3

export function FlowerRecordsScreen({ onBack }: { onBack: () => void }) {
  const records = useStored(flowerRecords)
  const todaysRecord = findFlowerOfDay(records, useToday())
  return (
    <PageFrame title="花语记录" subtitle={`${records.length} 条记录`} onBack={onBack}>
      {records.length === 0 ? (
        <EmptyState emblem="花" heading="还没有花语记录" text="每天选择心情，获取专属花语" fills />
      ) : (
        <LongRows
          items={records}
          draw={(record) => <RecordRow key={record.date} record={record} isToday={record === todaysRecord} />}
        />
      )}
    </PageFrame>
  )
}

function RecordRow({ record, isToday }: { record: FlowerRecord; isToday: boolean }) {
  const { date, mood, flower, energyTags } = record
  const { month, day } = toCalendarDay(new Date(date))
  return (
    <Row as="li" className="items-start py-4">
      <Petals color={flower.color} />
      <div className="min-w-0 flex-1">
        <p className="flex items-baseline justify-between gap-3">
          <span className="font-display font-semibold text-heading">{flower.name}</span>
          <span className={`nums text-label ${isToday ? 'text-gold' : 'text-faint'}`}>
            {isToday ? '今天' : `${month}/${day}`}
          </span>
        </p>
        <p className="mt-1 text-small">{flower.flowerLanguage}</p>
        <p className="mt-1 text-small text-soft leading-relaxed">{flower.healingMessage}</p>
        <p className="mt-2 flex flex-wrap items-center gap-2 text-faint text-label">
          心情: {mood}
          {energyTags.slice(0, SHOWN_TAGS).map((tag) => (
            <Chip key={tag} wraps>
              {tag}
            </Chip>
          ))}
        </p>
      </div>
      <IconButton
        icon={Trash2}
        size={18}
        label={`删除 ${month}/${day} 的${flower.name}`}
        className="-mt-2"
        onClick={() => deleteFlowerRecord(record)}
      />
    </Row>
  )
}
