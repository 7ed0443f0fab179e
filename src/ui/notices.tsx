/**
 * Short messages and questions, callable from anywhere: `toast` shows a message for a moment, `confirmDialog` asks for
 * confirmation, `alertDialog` shows a message until the user closes it. `Notices` renders them.
 */

import { Check, Info, TriangleAlert } from 'lucide-react'
import { useEffect, useRef } from 'react'
import { createPortal } from 'react-dom'
import { observable } from '@/utils/observable'
import { Button } from './buttons'
import { isClickedByScreenReader } from './clickSource'
import { useStored } from './hooks/useStored'
import { focusSilently } from './lostFocus'
import { Modal } from './Modal'
import { TopDialogPortal, useTopDialog } from './TopDialogPortal'

type Toast = {
  id: number
  text: string
  tone: 'done' | 'info' | 'warning'
  action?: { label: string; run: () => void }
  onExpired?: () => void
  /** When it disappears, on the clock of `performance.now()`. Stored, as a dialog that opens or closes remounts it. */
  end?: number
  /** Whether a screen reader has been given the text. */
  isAnnounced?: boolean
}
type Question = {
  id: number
  /** The question; the buttons are its answers. */
  title: string
  text?: string
  confirm: string
  cancel?: string
  danger?: boolean
  answer: (confirmed: boolean) => void
}

const toasts = observable<readonly Toast[]>([])
const questions = observable<readonly Question[]>([])
let nextId = 0

const TOAST_MS = 3000
/** An offer to undo needs time to be read and reached. */
const ACTION_TOAST_MS = 6000
/** By ear, it also takes time to find the button. */
const ACTION_TOAST_BY_EAR_MS = 30_000
const MAX_TOASTS = 2

type ToastOptions = {
  tone?: Toast['tone']
  action?: Toast['action']
  /** Called when the toast disappears without a tap on its action. */
  onExpired?: () => void
}

/** Shows a message. Returns a function that removes it, for when it no longer applies. */
export function toast(text: string, { tone = 'done', action, onExpired }: ToastOptions = {}) {
  const id = nextId++
  // Replaces a toast with the same text, but not one with an action, which may belong to another record.
  const others = toasts.read().filter((shown) => shown.text !== text || shown.action)
  setToasts([...others, { id, text, tone, action, onExpired }].slice(-MAX_TOASTS))
  return () => setToasts(toasts.read().filter((shown) => shown.id !== id))
}

/** Also calls `onExpired` of the toasts that are no longer shown. */
function setToasts(next: readonly Toast[]) {
  const removed = toasts.read().filter((item) => !next.includes(item))
  toasts.change(() => next)
  for (const { onExpired } of removed) onExpired?.()
}

function runAction(item: Toast) {
  item.action?.run()
  // The offer was used, so it doesn't expire.
  item.onExpired = undefined
  setToasts(toasts.read().filter((other) => other !== item))
}

// Offers end when the application is hidden, as the phone may then end it without another event.
const endOffers = () => setToasts(toasts.read().filter(({ onExpired }) => !onExpired))
globalThis.addEventListener?.('pagehide', endOffers)
globalThis.document?.addEventListener('visibilitychange', () => document.hidden && endOffers())

type Announcement = { id: number; text: string }
const announcements = observable<readonly Announcement[]>([])
/** A dialog that is closing would otherwise keep the text from being heard. */
const ANNOUNCEMENT_DELAY_MS = 150
/** Long enough for a screen reader to notice the text, but gone before the user swipes to it. */
const ANNOUNCEMENT_MS = 1000

/** Announcements that wait for `ANNOUNCEMENT_DELAY_MS`. */
let waiting: readonly Announcement[] = []

/** Has a screen reader say something that others see, such as the complete answer in a chat. */
export function announce(text: string) {
  waiting = [...waiting, { id: nextId++, text }]
  setTimeout(() => {
    const due = waiting
    waiting = []
    announcements.change((current) => [...current, ...due])
    setTimeout(
      () => announcements.change((current) => current.filter((other) => !due.includes(other))),
      ANNOUNCEMENT_MS,
    )
  }, ANNOUNCEMENT_DELAY_MS)
}

const ask = (question: Omit<Question, 'id' | 'answer'>): Promise<boolean> =>
  new Promise((resolve) => {
    const entry: Question = {
      ...question,
      id: nextId++,
      answer: (confirmed) => {
        questions.change((open) => open.filter((item) => item !== entry))
        resolve(confirmed)
      },
    }
    questions.change((open) => [...open, entry])
  })

export const confirmDialog = (question: Omit<Question, 'id' | 'answer'> & { cancel: string }) => ask(question)

/** For `mayDismiss` of a form with unsaved changes. */
export const askToDiscard = () =>
  confirmDialog({
    title: '修改还没有保存',
    text: '现在离开，刚才填写的内容不会保留。',
    cancel: '继续编辑',
    confirm: '放弃修改',
    danger: true,
  })

export const alertDialog = async (title: string, text?: string): Promise<void> => {
  await ask({ title, text, confirm: '知道了' })
}

/** Closes everything between tests: a dialog that a failed test leaves open would block those after it. */
export function resetNoticesForTests() {
  toasts.change(() => [])
  announcements.change(() => [])
  waiting = []
  questions.change(() => [])
}

const ICONS = { done: Check, info: Info, warning: TriangleAlert }
const COLOURS = { done: 'text-jade', info: 'text-azure', warning: 'text-ochre' }

export function Notices() {
  const shownToasts = useStored(toasts)
  const question = useStored(questions)[0]
  return (
    <>
      {question && <QuestionDialog key={question.id} question={question} />}
      <TopDialogPortal>
        <ToastList toasts={shownToasts} />
      </TopDialogPortal>
      <Announcements />
    </>
  )
}

/** Screen readers notice only texts that are added to an existing element, and none outside an open dialog. */
function Announcements() {
  const dialog = useTopDialog()
  const region = (
    <div aria-live="polite" className="sr-only">
      {useStored(announcements).map(({ id, text }) => (
        <p key={id}>{text}</p>
      ))}
    </div>
  )
  return (
    <>
      {region}
      {dialog && createPortal(region, dialog)}
    </>
  )
}

function QuestionDialog({ question: { title, text, confirm, cancel, danger, answer } }: { question: Question }) {
  return (
    <Modal
      kind="dialog"
      title={title}
      onClose={() => answer(false)}
      footer={
        <>
          {cancel && <Button onClick={() => answer(false)}>{cancel}</Button>}
          <Button kind={danger ? 'danger' : 'primary'} onClick={() => answer(true)}>
            {confirm}
          </Button>
        </>
      }
    >
      {text && <p className="whitespace-pre-line text-small text-soft wrap-anywhere">{text}</p>}
    </Modal>
  )
}

/** A popover is above only those dialogs that opened before it, so it is shown again for each new toast. */
function ToastList({ toasts: shown }: { toasts: readonly Toast[] }) {
  const list = useRef<HTMLDivElement>(null)
  const newest = shown.at(-1)
  useEffect(() => {
    const element = list.current
    // If the dialog around it has just closed, the list is no longer in the page, and is about to render outside.
    if (!newest || !element?.isConnected) return
    element.style.setProperty('--writing-height', `${measureMessageField()}px`)
    element.showPopover?.()
    announceToast(newest, element)
    return () => element.hidePopover?.()
  }, [newest])

  return (
    <div ref={list} popover="manual" className="toasts">
      {shown.map((item) => (
        <ToastLine key={item.id} item={item} />
      ))}
    </div>
  )
}

/**
 * If the focused button was deleted with its record, the focus moves to the text, as screen readers would take too long
 * to find the undo button. Not to that button itself: the space bar would undo instead of scroll.
 */
function announceToast(item: Toast, list: HTMLElement) {
  if (item.isAnnounced) return
  item.isAnnounced = true
  const text = list.querySelector<HTMLElement>('.toast:last-child > span')
  if (item.action && text && document.activeElement === document.body) focusSilently(text)
  else announce(item.action ? `${item.text}，可${item.action.label}` : item.text)
}

/** For browsers without anchor positioning: the height of the visible message field of a chat, or 0. */
function measureMessageField() {
  if (CSS.supports('anchor-name: --a')) return 0
  return Math.max(0, ...[...document.querySelectorAll('.compose')].map(({ clientHeight }) => clientHeight))
}

/** The time of a toast starts when it is rendered: behind the splash screen, it would otherwise be missed. */
function ToastLine({ item }: { item: Toast }) {
  const { text, tone, action } = item
  const words = useRef<HTMLSpanElement>(null)
  const button = useRef<HTMLButtonElement>(null)
  useEffect(() => {
    const actionMs = isClickedByScreenReader() ? ACTION_TOAST_BY_EAR_MS : ACTION_TOAST_MS
    item.end ??= performance.now() + (action ? actionMs : TOAST_MS)
    let timer: ReturnType<typeof setTimeout>
    const end = () => {
      if (button.current && button.current === document.activeElement) {
        timer = setTimeout(end, ACTION_TOAST_MS)
        return
      }
      // Screen readers have moved on from the text by now. If it disappeared while it had the focus, `lostFocus` would
      // call them back.
      if (isClickedByScreenReader()) words.current?.blur()
      setToasts(toasts.read().filter((other) => other !== item))
    }
    timer = setTimeout(end, item.end - performance.now())
    return () => clearTimeout(timer)
  }, [item, action])
  const Icon = ICONS[tone]
  return (
    <div className="toast">
      <Icon size={18} className={COLOURS[tone]} />
      <span ref={words} className="flex-1 wrap-anywhere">
        {text}
      </span>
      {action && (
        <Button ref={button} kind="link" onClick={() => runAction(item)}>
          {action.label}
        </Button>
      )}
    </div>
  )
}
