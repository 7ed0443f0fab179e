import { Brain, Coffee, Minus, Plus, Timer } from 'lucide-react'
import { Button, Buttons, IconButton } from '@/ui/buttons'
import { Form, Tabs, TextField } from '@/ui/fields'
import { useClock } from '@/ui/hooks/useClock'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { useStored } from '@/ui/hooks/useStored'
import { useToday } from '@/ui/hooks/useToday'
import { Modal } from '@/ui/Modal'
import { Figure, Ring } from '@/ui/measures'
import { confirmDialog } from '@/ui/notices'
import { PageFrame, SectionHead } from '@/ui/PageFrame'
import { Panel } from '@/ui/Panel'
import { Row, Rows, RowText } from '@/ui/rows'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { ignoreSecondTap } from '@/ui/secondTap'
import type { Tint } from '@/ui/tint'
import { formatMmSs } from '@/utils/durations'
import { type FocusClock, type FocusPhase, getProgress, getRemaining } from './focusClock'
import { type FocusSettings, focusSettings, type MinutesField } from './focusSettings'
import { type FocusTask, focusTaskStore, getTasksOfDay, selectedTaskId } from './focusTaskStore'
import { showFocusLockHint, useFocusClock } from './useFocusClock'

const MODES = [
  { id: 'pomodoro', label: '番茄钟' },
  { id: 'countdown', label: '专注倒计时' },
] as const

type FocusClockScreenProps = { onBack: () => void; onOpenCountdown: () => void }

export function FocusClockScreen({ onBack, onOpenCountdown }: FocusClockScreenProps) {
  const focus = useFocusClock()
  const { clock, settings, notice } = focus
  const { isRunning } = clock
  const tasks = getTasksOfDay(useStored(focusTaskStore), useToday())
  const selectedId = useStored(selectedTaskId)
  return (
    <PageFrame
      title="专注时钟"
      subtitle="Focus Clock"
      onBack={isRunning ? showFocusLockHint : onBack}
      actions={
        <Button kind="link" disabled={isRunning} onClick={onOpenCountdown}>
          倒计时
        </Button>
      }
    >
      <Tabs label="计时方式" value={clock.mode} tabs={MODES} onChange={focus.switchTo} />
      <Tasks tasks={tasks} selectedId={selectedId} isRunning={isRunning} onStart={focus.start} />
      <Dial focus={focus} task={tasks.find(({ id }) => id === selectedId)} />
      <Settings settings={settings} clock={clock} onAdjust={focus.adjust} />
      {notice && (
        <Modal
          kind="dialog"
          title={notice.title}
          onClose={focus.closeNotice}
          footer={
            <>
              <Button onClick={focus.closeNotice}>知道了</Button>
              {clock.mode === 'pomodoro' && (
                <Button kind="primary" onClick={focus.startNext}>
                  开始下一段
                </Button>
              )}
            </>
          }
        >
          <p className="text-soft">{notice.subtitle}</p>
        </Modal>
      )}
    </PageFrame>
  )
}

type TasksProps = {
  tasks: readonly FocusTask[]
  selectedId: string | undefined
  isRunning: boolean
  onStart: () => void
}

function Tasks({ tasks, selectedId, isRunning, onStart }: TasksProps) {
  const choose = (id: string) => {
    if (id === selectedId) return onStart()
    focusTaskStore.setSelected(id)
    // A tap on the selected task starts the clock.
    ignoreSecondTap()
  }
  const selectedHint = isRunning ? '已选中' : '已选中 · 点击开始专注'
  return (
    <section className="mt-6">
      <SectionHead title="今日专注任务">
        <span className="nums text-faint text-label">{tasks.length} 条</span>
      </SectionHead>
      <NewTask disabled={isRunning} />
      <Rows className="mt-2">
        {tasks.map(({ id, title }) => (
          <Row as="button" key={id} aria-pressed={id === selectedId} onClick={() => choose(id)}>
            <span className="min-w-0 flex-1">
              <span className="block truncate">{title}</span>
              <span className={`text-label ${id === selectedId ? 'text-gold' : 'text-faint'}`}>
                {id === selectedId ? selectedHint : '点击选中'}
              </span>
            </span>
          </Row>
        ))}
      </Rows>
      {tasks.length === 0 && <p className="py-4 text-small text-soft">先把今天最重要的一件事写下来，再开始计时。</p>}
    </section>
  )
}

const taskDraft = createDraft({ title: '' }, 'focus_task')

function NewTask({ disabled }: { disabled: boolean }) {
  const { draft, edit, clear } = useDraft(taskDraft)
  const { title } = draft
  const add = async () => {
    // Emptied before saving: a double tap must neither add the task twice nor report the empty field.
    clear()
    ignoreSecondTap()
    const id = await alertIfNotSaved(focusTaskStore.add(title), INPUT_STAYS)
    if (id) focusTaskStore.setSelected(id)
    else edit({ title })
  }
  return (
    <Form onSubmit={add}>
      <TextField
        label="新的专注任务"
        required
        disabled={disabled}
        placeholder="例如：把报告写完 1/3"
        value={title}
        onChange={(next) => edit({ title: next })}
        end={
          <Button kind="link" type="submit" disabled={disabled}>
            新建
          </Button>
        }
      />
    </Form>
  )
}

const PHASES: Record<FocusPhase, { name: string; icon: typeof Brain; tint: Tint }> = {
  work: { name: '专注', icon: Brain, tint: 'jade' },
  short_break: { name: '短休息', icon: Coffee, tint: 'azure' },
  long_break: { name: '长休息', icon: Coffee, tint: 'azure' },
  countdown: { name: '倒计时', icon: Timer, tint: 'ochre' },
}

type DialProps = { focus: ReturnType<typeof useFocusClock>; task: FocusTask | undefined }

function Dial({ focus, task }: DialProps) {
  const { clock, start, pause, reset, endEarly } = focus
  const { name, icon: Icon, tint } = PHASES[clock.phase]
  const askToEnd = async () => {
    const confirmed = await confirmDialog({
      title: '正在专注中，确定要紧急结束吗？',
      cancel: '继续专注',
      confirm: '紧急结束',
      danger: true,
    })
    if (confirmed) endEarly()
  }
  return (
    <Panel as="section" className="mt-6">
      <div className="flex flex-wrap items-center justify-between gap-2">
        <h2 className="flex items-center gap-2 font-display font-semibold text-heading">
          <Icon size={20} />
          {name}
        </h2>
        <span className="text-label text-soft">{clock.isRunning ? '锁定中' : '未锁定'}</span>
      </div>
      {task && <p className="mt-2 break-words text-small text-soft">当前任务：{task.title}</p>}
      <div className="my-6 flex justify-center">
        <Time clock={clock} tint={tint} />
      </div>
      <Buttons>
        {clock.isRunning ? (
          <Button kind="primary" onClick={pause}>
            暂停
          </Button>
        ) : (
          <Button kind="primary" onClick={start}>
            开始
          </Button>
        )}
        <Button disabled={clock.isRunning} onClick={reset}>
          重置
        </Button>
      </Buttons>
      {clock.isRunning && (
        <Button kind="danger" className="mt-3 w-full" onClick={askToEnd}>
          紧急结束
        </Button>
      )}
    </Panel>
  )
}

/** A component of its own, so that nothing else re-renders each second. */
function Time({ clock, tint }: { clock: FocusClock; tint: Tint }) {
  const seconds = useClock((now) => Math.floor(getRemaining(clock, now.getTime()) / 1000))
  const remaining = seconds * 1000
  return (
    <Ring size={260} tint={tint} percent={getProgress(remaining, clock.totalMs)}>
      <Figure size="display" role="timer">
        {formatMmSs(remaining)}
      </Figure>
      {clock.mode === 'pomodoro' && (
        <span className="nums mt-3 text-label text-soft">已完成 {clock.pomodoroCompleted} 个番茄</span>
      )}
    </Ring>
  )
}

const POMODORO_MINUTES = [
  { field: 'workMinutes', name: '专注' },
  { field: 'shortBreakMinutes', name: '短休' },
  { field: 'longBreakMinutes', name: '长休' },
] as const

type SettingsProps = {
  settings: FocusSettings
  clock: FocusClock
  onAdjust: (field: MinutesField, minutes: number) => void
}

function Settings({ settings, clock, onAdjust }: SettingsProps) {
  const { pomodoro, countdownMinutes, soundEnabled, vibrationEnabled } = settings
  return (
    <section className="mt-section">
      <SectionHead title="设置">
        <span className="flex gap-2">
          <Toggle name="声音" on={soundEnabled} field="soundEnabled" />
          <Toggle name="震动" on={vibrationEnabled} field="vibrationEnabled" />
        </span>
      </SectionHead>
      {clock.mode === 'pomodoro' ? (
        <Rows>
          {POMODORO_MINUTES.map(({ field, name }) => (
            <Row key={field} className="flex-nowrap">
              <RowText>{name}</RowText>
              <span className="flex items-center">
                <IconButton
                  icon={Minus}
                  label={`${name}减一分钟`}
                  disabled={clock.isRunning}
                  onClick={() => onAdjust(field, -1)}
                />
                <Minutes>{pomodoro[field]}</Minutes>
                <IconButton
                  icon={Plus}
                  label={`${name}加一分钟`}
                  className="at-edge"
                  disabled={clock.isRunning}
                  onClick={() => onAdjust(field, 1)}
                />
              </span>
            </Row>
          ))}
        </Rows>
      ) : (
        <>
          <Row>
            <RowText>倒计时分钟</RowText>
            <Minutes>{countdownMinutes}</Minutes>
          </Row>
          <Buttons>
            {[-1, 1, 5].map((minutes) => (
              <Button
                key={minutes}
                small
                disabled={clock.isRunning}
                onClick={() => onAdjust('countdownMinutes', minutes)}
              >
                {minutes > 0 ? `+${minutes}` : minutes}
              </Button>
            ))}
          </Buttons>
        </>
      )}
    </section>
  )
}

const Minutes = ({ children }: { children: number }) => (
  <span className="min-w-14 text-center">
    <Figure size="heading">{children}</Figure>
    <span className="text-faint text-small">m</span>
  </span>
)

type ToggleProps = { name: string; on: boolean; field: 'soundEnabled' | 'vibrationEnabled' }

const Toggle = ({ name, on, field }: ToggleProps) => (
  <button
    type="button"
    className="choice"
    aria-pressed={on}
    onClick={() => focusSettings.change((settings) => ({ ...settings, [field]: !on }))}
  >
    {name}
  </button>
)
