import { useState } from 'react'
import { type AiAnswer, useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { mentionsHarm } from '@/blocks/chat/danger'
import { bringIntoView } from '@/ui/bringIntoView'
import { ChoiceGroup, Form, PickerField, SelectField, TextArea } from '@/ui/fields'
import { useClock } from '@/ui/hooks/useClock'
import { Chip } from '@/ui/measures'
import { SectionHead } from '@/ui/PageFrame'
import { RowText } from '@/ui/rows'
import { formatDateTimeZh, toDatetimeLocalValue } from '@/utils/days'
import { CastButton } from '../CastButton'
import { CastHistory, NoCasts } from '../CastHistory'
import { CastReading } from '../CastReading'
import { QuestionSafetyNotice } from '../QuestionSafetyNotice'
import { Explanations } from './Explanations'
import { QIMEN_FOCUSES, type QimenRecord, qimenHistory, requestQimenReading, saveQimenReading } from './qimen'
import { clearSavedQuestion, useQimenForm } from './useQimenForm'

const VIEWS = [
  { value: 'chart', label: '开始排盘' },
  { value: 'history', label: '历史记录' },
] as const

const TIPS = [
  ['问得具体：', '把时间范围、人物关系、目标写清楚。'],
  ['一事一占：', '同一个问题不要频繁反复起局。'],
  ['以行动应卦：', '把建议拆成小步骤，观察反馈再调整。'],
] as const

const FOCUS_OPTIONS = QIMEN_FOCUSES.map((focus) => ({ value: focus, label: focus }))

/** `isNew`: its reading is requested now; otherwise, it is from the history. */
type ShownCast = { cast: QimenRecord; isNew: boolean }

/** Asks the AI to compute the Qimen chart of a moment and to interpret it for one question. */
export function QimenPanel() {
  const [shown, setShown] = useState<ShownCast>()
  const form = useQimenForm(shown?.isNew ? undefined : shown?.cast)
  const now = useClock(toDatetimeLocalValue)
  const [error, setError] = useState<string>()
  const [view, setView] = useState<(typeof VIEWS)[number]['value']>('chart')
  const reading = useQimenReading(shown)
  const moment = form.pickedMoment ?? now
  const busy = reading.status === 'waiting'

  // Returns from the history when a request ends, so that its reading is visible.
  const [wasBusy, setWasBusy] = useState(busy)
  if (busy !== wasBusy) {
    setWasBusy(busy)
    if (!busy) setView('chart')
  }

  const ask = () => {
    const question = form.question.trim()
    setError(question ? undefined : '请先写下你想问的事（越具体越好）')
    if (!question) return
    const askedAt = new Date()
    const cast = {
      id: String(askedAt.getTime()),
      time: formatDateTimeZh(askedAt),
      question,
      focus: form.focus,
      datetimeLocal: form.pickedMoment ?? toDatetimeLocalValue(askedAt),
      result: '',
    }
    setShown({ cast, isNew: true })
  }
  const reopen = (cast: QimenRecord) => {
    form.fillIn(cast)
    setError(undefined)
    setView('chart')
    setShown({ cast, isNew: false })
  }
  return (
    <>
      <div className="mt-8">
        <div className="flex flex-wrap items-center gap-3">
          <h2 className="font-display text-title">奇门遁甲</h2>
          <Chip line wraps>
            终身命局 · 时空推演
          </Chip>
        </div>
        <p className="mt-1 text-small text-soft">立局观象 · 八门九星 · 以问定应</p>
        <p className="nums mt-3 font-display text-heading text-gold">{describeMoment(moment)}</p>
        <div className="mt-6">
          <ChoiceGroup label="奇门遁甲" value={view} options={VIEWS} onChange={setView} />
        </div>
      </div>
      {view === 'history' ? (
        <QimenHistory onOpen={reopen} />
      ) : (
        <>
          <section className="mt-section">
            <SectionHead title="起局信息" />
            <p className="mb-4 text-faint text-label">越具体越准：人/事/时间/期望</p>
            <Form onSubmit={ask}>
              <div>
                <TextArea
                  label="问事主题"
                  showLabel
                  rows={3}
                  placeholder="例如：下个月是否适合跳槽？我需要先补齐哪项能力？"
                  value={form.question}
                  onChange={form.changeQuestion}
                  error={error}
                />
                <QuestionSafetyNotice always text={form.question} className="mt-3" />
              </div>
              <SelectField label="问事方向" value={form.focus} options={FOCUS_OPTIONS} onChange={form.setFocus} />
              <PickerField type="datetime-local" label="起局时间" value={moment} onChange={form.pickMoment} />
              <CastButton type="submit" kind="primary" question={form.question} busy={busy}>
                {busy ? '正在排盘解卦...' : '生成奇门盘并 AI 解卦'}
              </CastButton>
            </Form>
          </section>
          {shown ? (
            <QimenResult
              key={shown.cast.id}
              reading={reading}
              // Hidden while a harmful question is typed. The question of a reopened record never hides its reading.
              hidden={form.question !== shown.cast.question && mentionsHarm(form.question)}
            />
          ) : (
            <Explanations title="使用小贴士" texts={TIPS} />
          )}
        </>
      )}
    </>
  )
}

const QimenHistory = ({ onOpen }: { onOpen: (cast: QimenRecord) => void }) => (
  <CastHistory
    list={qimenHistory}
    title="历史记录"
    clearLabel="清除"
    empty={<NoCasts emblem="奇" text="生成解读后会自动保存（最多 6 条）" />}
    note="最多保存 6 条，新的会覆盖旧的"
    draw={(cast) => (
      <>
        <Chip line>{cast.focus}</Chip>
        <RowText written="title" note={cast.time}>
          {cast.question}
        </RowText>
      </>
    )}
    onOpen={onOpen}
  />
)

const QimenResult = ({ reading, hidden }: { reading: AiAnswer<string>; hidden: boolean }) => (
  <div ref={bringIntoView} hidden={hidden} className="mt-section [&_td]:break-keep">
    <CastReading title="AI 盘局与解读" reading={reading} local="" waiting="正在推演时空，请稍候...">
      {reading.status !== 'waiting' && (
        <p className="mt-4 text-faint text-label">提示：结果仅供参考，重要决策建议结合现实信息综合判断</p>
      )}
    </CastReading>
  </div>
)

function describeMoment(datetimeLocal: string) {
  const moment = new Date(datetimeLocal)
  return Number.isNaN(moment.getTime()) ? '时间格式无效' : formatDateTimeZh(moment)
}

const useQimenReading = (shown: ShownCast | undefined) =>
  useAiAnswer({
    id: `qimen:${shown?.cast.id ?? ''}`,
    read: () => qimenHistory.read().find(({ id }) => id === shown?.cast.id)?.result,
    keep: (result) => {
      if (!shown) return
      saveQimenReading(shown.cast, result)
      clearSavedQuestion(shown.cast.question)
    },
    ask: async () => shown && requestQimenReading(shown.cast),
    asked: shown?.isNew,
  })
