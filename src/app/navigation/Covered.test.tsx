import type { ReactNode } from 'react'
import { afterEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { useStickToBottom } from '@/blocks/chat/useStickToBottom'
import { GrowthGardenScreen } from '@/features/growth/garden/GrowthGardenScreen'
import { MoodDiaryScreen } from '@/features/tools/mood/MoodDiaryScreen'
import { TerminalOutput } from '@/features/tools/terminal/TerminalOutput'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { useMessageLine } from '@/ui/hooks/useMessageLine'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { QuestionPage } from '@/ui/QuestionPage'
import { useConnectionTest } from '../user/settings/useConnectionTest'
import { Covered } from './Covered'

afterEach(() => void vi.useRealTimers())

const close = vi.fn()

function Part() {
  useUnmount(close)
  return null
}

type AppProps = { open?: boolean; covered?: boolean; hasPart?: boolean }

function App({ open = true, covered = false, hasPart = true }: AppProps) {
  return open && <Covered covered={covered}>{hasPart && <Part />}</Covered>
}

test.each<[string, AppProps[], number]>([
  ['once when a screen closes', [{}, { open: false }], 1],
  ['never when a screen is covered and uncovered', [{}, { covered: true }, {}, { covered: true }, {}], 0],
  ['once when a screen closes while another one covers it', [{}, { covered: true }, { open: false }], 1],
  ['once when its component is removed', [{}, { hasPart: false }, { open: false }], 1],
  [
    'once when its component is removed while the screen is covered',
    [{}, { covered: true }, { covered: true, hasPart: false }, { hasPart: false }],
    1,
  ],
])('calls the callback of useUnmount %s', async (_name, [first, ...next], times) => {
  close.mockClear()
  const { rerender } = await render(<App {...first} />)
  for (const props of next) await rerender(<App {...props} />)
  expect(close).toHaveBeenCalledTimes(times)
})

const LINES = Array.from({ length: 100 }, (_, line) => `第${line}行`)

const Chat = () => (
  <div className="h-full overflow-y-auto">
    <pre>{LINES.join('\n')}</pre>
    <div ref={useStickToBottom(LINES.length)} />
  </div>
)

const Question = () => (
  <QuestionPage
    title="测试"
    onBack={() => {}}
    run={{
      index: 0,
      total: 2,
      answered: 0,
      chosen: undefined,
      finished: false,
      answer: () => {},
      goTo: () => {},
      next: undefined,
      advancesAutomatically: true,
      restart: () => {},
      resume: undefined,
    }}
    text="睡得好吗？"
    options={LINES.map((text) => ({ value: text, text }))}
    waiting={{ heading: '正在分析' }}
  />
)

const SCROLLED_PX = 150
/** Longer than any delay before a screen scrolls. */
const SCROLL_WAIT_MS = 150

/** Finds the element that scrolls the screen vertically, and has room for `SCROLLED_PX`. */
const findScroller = (container: HTMLElement) =>
  [...container.querySelectorAll('*')].find(
    (element) =>
      getComputedStyle(element).overflowY === 'auto' && element.scrollHeight > element.clientHeight + SCROLLED_PX,
  )

/** Resolves to the position once the element no longer scrolls. */
async function waitForPosition(scroller: Element): Promise<number> {
  const before = scroller.scrollTop
  await new Promise((resolve) => setTimeout(resolve, SCROLL_WAIT_MS))
  return scroller.scrollTop === before ? before : waitForPosition(scroller)
}

test.each<[string, ReactNode]>([
  ['a question of a test', <Question key="0" />],
  ['a chat', <Chat key="1" />],
  [
    'the output of a terminal',
    <TerminalOutput key="2" text={LINES.join('\n')} className="h-full" onSelect={() => {}} />,
  ],
  ['the mood diary', <MoodDiaryScreen key="3" focus="ai_summary" onBack={() => {}} />],
  ['the growth garden', <GrowthGardenScreen key="4" profile={DEFAULT_USER_PROFILE} onBack={() => {}} />],
])('%s stays scrolled to the same position when its screen is covered and uncovered', async (_name, content) => {
  const draw = (covered: boolean) => (
    <div style={{ height: 300 }}>
      <Covered covered={covered}>
        <div className="h-full overflow-y-auto">{content}</div>
      </Covered>
    </div>
  )
  const { container, rerender } = await render(draw(false))
  await vi.waitFor(() => expect(findScroller(container)).toBeDefined())
  const scroller = findScroller(container)!
  await waitForPosition(scroller)
  scroller.scrollTo({ top: SCROLLED_PX, behavior: 'instant' })
  await rerender(draw(true))
  await rerender(draw(false))
  expect(await waitForPosition(scroller)).toBe(SCROLLED_PX)
})

function Message() {
  const [message, show] = useMessageLine()
  return (
    <button type="button" onClick={() => show('已保存')}>
      {message || 'idle'}
    </button>
  )
}

function Connection() {
  const [state, run] = useConnectionTest(async () => true)
  return (
    <button type="button" onClick={run}>
      {state}
    </button>
  )
}

test.each<[string, ReactNode, string]>([
  ['a message', <Message key="0" />, '已保存'],
  ['the result of a connection test', <Connection key="1" />, 'success'],
])('%s disappears after three seconds even if its screen was covered meanwhile', async (_name, content, shown) => {
  vi.useFakeTimers({ toFake: ['setTimeout', 'clearTimeout'] })
  const draw = (covered: boolean) => <Covered covered={covered}>{content}</Covered>
  const screen = await render(draw(false))
  const button = screen.getByRole('button')
  await button.click()
  await expect.element(button).toHaveTextContent(shown)
  await screen.rerender(draw(true))
  await screen.rerender(draw(false))
  await vi.advanceTimersByTimeAsync(3000)
  await expect.element(button).toHaveTextContent('idle')
})
