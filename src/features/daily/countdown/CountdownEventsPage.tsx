import { Plus, Trash2 } from 'lucide-react'
import { useState } from 'react'
import { nullable, object, string } from 'valibot'
import { saveRecord, storedValue } from '@/platform/storedValue'
import { Button, IconButton } from '@/ui/buttons'
import { deleteRecord } from '@/ui/deletion'
import { Form, PickerField, TextField } from '@/ui/fields'
import { useClock, useNow } from '@/ui/hooks/useClock'
import { useStored } from '@/ui/hooks/useStored'
import { Chip } from '@/ui/measures'
import { PageFrame } from '@/ui/PageFrame'
import { Row, Rows } from '@/ui/rows'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { ignoreSecondTap } from '@/ui/secondTap'
import { EmptyState } from '@/ui/states'
import { createDateFormat } from '@/utils/dateFormat'
import { DAY_MS, MINUTE_MS, toDatetimeLocalValue } from '@/utils/days'
import { describeTimeLeft } from '../time/timeTexts'
import {
  type CountdownEvent,
  countdownEvents,
  createCountdownEvent,
  getTimeLeft,
  sortCountdownEvents,
} from './countdownEvents'

export function CountdownEventsPage({ onBack }: { onBack: () => void }) {
  const events = useStored(countdownEvents)
  // Events are at whole minutes, so their order changes at most once a minute.
  const now = useNow(MINUTE_MS)
  return (
    <PageFrame title="倒计时" subtitle="Custom Events" onBack={onBack} actions={<Chip>{events.length} 条</Chip>}>
      <AddEvent />
      <Rows as="ul" className="mt-8 border-line border-t">
        {sortCountdownEvents(events, now).map((event) => (
          <EventRow key={event.id} event={event} onDelete={() => deleteRecord(countdownEvents, event, event.title)} />
        ))}
      </Rows>
      {events.length === 0 && <EmptyState fills emblem="时" heading="还没有倒计时事件。先添加一个你关心的时间点。" />}
    </PageFrame>
  )
}

const getDefaultTarget = () => toDatetimeLocalValue(new Date(Date.now() + DAY_MS))

/**
 * The draft of the next event, which survives a restart. Not made with `createDraft`, whose default values are fixed:
 * the default target is always one day ahead.
 */
const storedDraft = storedValue(
  'solvane_countdown_unfinished_v1',
  nullable(object({ title: string(), target: string() })),
  () => null,
)

function AddEvent() {
  const [draft, setDraft] = useState(() => storedDraft.read() ?? { title: '', target: getDefaultTarget() })
  const edit = (change: Partial<typeof draft>) => {
    const next = { ...draft, ...change }
    void storedDraft.write(next.title ? next : null)
    setDraft(next)
  }
  const { title, target } = draft
  const add = async () => {
    const event = createCountdownEvent(title.trim(), new Date(target))
    // Called before saving, so that a second tap neither adds the event again nor reports the empty title.
    edit({ title: '' })
    ignoreSecondTap()
    const isSaved = await alertIfNotSaved(saveRecord(countdownEvents, event, 'last'), INPUT_STAYS)
    if (!isSaved) edit({ title })
  }
  return (
    <Form onSubmit={add} className="pt-6">
      <TextField
        label="新增倒计时事件"
        required
        placeholder="例如：春节回家 / 项目上线 / 生日"
        value={title}
        onChange={(typed) => edit({ title: typed })}
      />
      <PickerField
        type="datetime-local"
        label="目标时间"
        required
        value={target}
        onChange={(picked) => edit({ target: picked })}
      />
      <Button kind="primary" type="submit" icon={Plus}>
        添加事件
      </Button>
    </Form>
  )
}

const formatTarget = createDateFormat('zh-CN', { dateStyle: 'short', timeStyle: 'short', hourCycle: 'h23' })

/** Empty once the event has arrived. */
function describeRemaining(event: CountdownEvent, now: Date): string {
  const timeLeft = getTimeLeft(event, now)
  return timeLeft > 0 ? describeTimeLeft(timeLeft) : ''
}

type EventRowProps = { event: CountdownEvent; onDelete: () => void }

function EventRow({ event, onDelete }: EventRowProps) {
  const target = new Date(event.targetAt)
  const remaining = useClock((now) => describeRemaining(event, now))
  return (
    <Row as="li">
      <div className="min-w-0 flex-1">
        <p className="truncate text-heading">{event.title}</p>
        <p className={`nums mt-0.5 text-small ${remaining ? 'text-paper' : 'text-gold'}`}>
          {remaining ? `剩余 ${remaining}` : '已到时，庆祝一下这个时刻'}
        </p>
        <p className="nums text-label text-faint">
          目标时间：
          {Number.isNaN(target.getTime()) ? event.targetAt : formatTarget(target)}
        </p>
      </div>
      <IconButton icon={Trash2} label={`删除 ${event.title}`} title="删除" size={18} onClick={onDelete} />
    </Row>
  )
}
