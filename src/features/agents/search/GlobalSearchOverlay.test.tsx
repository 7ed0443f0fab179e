import { useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { todoList } from '@/features/tools/todo/todos'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { writeText } from '@/platform/keyValueStore'
import { aiService } from '@/services/ai/aiService'
import { KB_DB_NAME, knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { parseCSV, processCSVData } from '@/services/knowledge/knowledgeRows'
import { savedContent } from '@/services/knowledge/savedContent'
import { DEFAULT_USER_PROFILE } from '@/services/profile/userProfile'
import { searchHistory } from '@/services/search/searchHistory'
import { Notices } from '@/ui/notices'
import { getDateKey, moveDay } from '@/utils/days'
import { GlobalSearchOverlay } from './GlobalSearchOverlay'

type Request = { prompt: string; answer: (text: string) => void; signal?: AbortSignal }
let requests: Request[]

beforeEach(async () => {
  requests = []
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(
    (prompt, _say, _history, signal) => new Promise((answer) => requests.push({ prompt, answer, signal })),
  )
  await deleteDatabase(KB_DB_NAME)
})

async function open() {
  const onNavigate = vi.fn()
  const onClose = vi.fn()
  const screen = await render(
    <>
      <GlobalSearchOverlay open profile={DEFAULT_USER_PROFILE} onClose={onClose} onNavigate={onNavigate} />
      <Notices />
    </>,
  )
  // The dialog has the same label.
  const field = () => screen.getByLabelText('搜索', { exact: true }).last()
  await expect.element(field()).toHaveFocus()
  return { screen, field, onNavigate, onClose }
}

/** Opens the search from a button, which regains the focus when the search closes. */
function SearchBehindButton() {
  const [isOpen, setOpen] = useState(false)
  const [opened, setOpened] = useState('')
  return (
    <>
      <button type="button" onClick={() => setOpen(true)}>
        打开搜索
      </button>
      <p>已打开 {opened}</p>
      {isOpen && (
        <GlobalSearchOverlay
          open
          profile={DEFAULT_USER_PROFILE}
          onClose={() => setOpen(false)}
          onNavigate={({ id }) => setOpened(id)}
        />
      )}
    </>
  )
}

async function openAnswers() {
  const search = await open()
  await search.screen.getByRole('tab', { name: 'AI' }).click()
  return search
}
const nextRequest = async (count = 1) => {
  await vi.waitFor(() => expect(requests).toHaveLength(count))
  return requests[count - 1]!
}

test('arrow keys select a result, and Enter opens it', async () => {
  const { screen, field, onNavigate, onClose } = await open()
  await field().fill('心情')
  // The first result is selected already, so ArrowUp has no effect.
  await userEvent.keyboard('{ArrowUp}{ArrowDown}{ArrowDown}{ArrowDown}')
  await expect.element(screen.getByRole('option', { selected: true })).toHaveTextContent('记录今日心情')
  // This Enter only ends the input of a Chinese word.
  const composing = new KeyboardEvent('keydown', { key: 'Enter', bubbles: true, isComposing: true })
  field().element().dispatchEvent(composing)
  expect(onNavigate).not.toHaveBeenCalled()
  await userEvent.keyboard('{Enter}')
  expect(onNavigate).toHaveBeenCalledExactlyOnceWith({
    type: 'navigate',
    id: 'mood_diary',
    params: { initialTab: 'today' },
  })
  expect(onClose).toHaveBeenCalledOnce()
  expect(searchHistory.read().app).toEqual(['心情'])
})

test('Enter opens a result, but does not press the search button that regains the focus', async () => {
  const screen = await render(<SearchBehindButton />)
  await screen.getByRole('button', { name: '打开搜索' }).click()
  const field = screen.getByLabelText('搜索', { exact: true }).last()
  await expect.element(field).toHaveFocus()
  await field.fill('专注')
  await userEvent.keyboard('{Enter}')
  await expect.element(screen.getByText('已打开 focus_clock')).toBeVisible()
  expect(screen.getByRole('dialog').query()).toBeNull()
})

test('Enter on a focused button only presses that button', async () => {
  const { screen, field, onNavigate } = await open()
  await field().fill('专注')
  ;(screen.getByRole('tab', { name: 'AI' }).element() as HTMLElement).focus()
  await userEvent.keyboard('{Enter}')
  await expect.element(screen.getByRole('tab', { name: 'AI' })).toHaveAttribute('aria-selected', 'true')
  expect(onNavigate).not.toHaveBeenCalled()
  expect(requests).toHaveLength(0)
})

test('Enter on a focused link only follows that link, such as to an emergency number', async () => {
  const { screen, field } = await openAnswers()
  await field().fill('不想活了')
  const link = screen.getByRole('link', { name: '120' }).element() as HTMLElement
  const onFollow = vi.fn((event: Event) => event.preventDefault())
  link.addEventListener('click', onFollow)
  link.focus()
  await userEvent.keyboard('{Enter}')
  expect(onFollow).toHaveBeenCalledOnce()
  expect(requests).toHaveLength(0)
})

test('shows emergency numbers while the user types a query that mentions danger', async () => {
  const { screen, field } = await open()
  await field().fill('不想活了')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('12356')
})

test('after a question that mentions danger, still shows emergency numbers and recommends no agent', async () => {
  const { screen, field } = await openAnswers()
  // 运势 and 星座 would otherwise recommend the agent for astrology.
  await field().fill('胸口痛，看看我的运势和星座')
  await userEvent.keyboard('{Enter}')
  const { prompt, answer } = await nextRequest()
  expect(prompt).toContain('120')
  // The numbers belong to the question, and stay when the field is emptied for the next one.
  await field().fill('')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('120')
  answer('【概要】马上拨打 120。')
  await expect.element(screen.getByRole('button', { name: '收藏' })).toBeVisible()
  expect(screen.getByText('与该智能体继续对话').query()).toBeNull()
})

test('recommends no agent if only the headings of the answer match', async () => {
  const { screen, field } = await openAnswers()
  await field().fill('周末去哪里玩')
  await userEvent.keyboard('{Enter}')
  ;(await nextRequest()).answer('【概要】\n去公园。\n【建议】\n- 带水')
  await expect.element(screen.getByRole('button', { name: '收藏' })).toBeVisible()
  expect(screen.getByText('与该智能体继续对话').query()).toBeNull()
})

test('adds an opened feature to the history, and can undo clearing it', async () => {
  const { screen } = await open()
  await screen.getByRole('button', { name: /^黄历择吉/ }).click()
  expect(searchHistory.read().app).toEqual(['黄历择吉'])
  await screen.getByRole('button', { name: '清空记录' }).click()
  expect(searchHistory.read().app).toEqual([])
  await screen.getByRole('button', { name: '撤销' }).click()
  expect(searchHistory.read().app).toEqual(['黄历择吉'])
})

test('a double tap on a recent search does not open a result', async () => {
  void searchHistory.write({ version: 1, app: ['心情'], ai: [] })
  const { screen, field, onNavigate } = await open()
  await screen.getByRole('button', { name: '心情', exact: true }).dblClick()
  await expect.element(field()).toHaveValue('心情')
  expect(onNavigate).not.toHaveBeenCalled()
})

test('sends the matching rows of the knowledge bases with a question, and cites them', async () => {
  const { id } = await knowledgeBase.createCollection('水晶', 'csv')
  await knowledgeBase.addEntries(id, processCSVData(parseCSV('名称,功效\n紫水晶,安神'), '名称', ['功效']))
  const { screen, field } = await openAnswers()
  await field().fill('紫水晶有什么功效？')
  await userEvent.keyboard('{Enter}')
  const { prompt, answer } = await nextRequest()
  expect(prompt).toContain('用户问题：紫水晶有什么功效？')
  expect(prompt).toContain('[参考1] 紫水晶: 名称：紫水晶。功效：安神')
  answer('安神。')
  await expect.element(screen.getByText('引用知识库：水晶 (1 条记录)')).toBeVisible()
})

test('saves and continues an answer with its own question, even if the field has changed', async () => {
  const { screen, field, onNavigate } = await openAnswers()
  await field().fill('卧室放紫水晶有什么功效？')
  await userEvent.keyboard('{Enter}')
  const { answer } = await nextRequest()
  await field().fill('别的')
  answer('放在床头。')
  // A double tap saves it only once.
  await screen.getByRole('button', { name: '收藏' }).dblClick()
  await expect.element(screen.getByRole('button', { name: '已收藏' })).toBeDisabled()
  expect(savedContent.getAll()).toMatchObject([{ query: '卧室放紫水晶有什么功效？', content: '放在床头。', tags: [] }])
  await screen.getByRole('button', { name: /与该智能体继续对话/ }).click()
  expect(onNavigate).toHaveBeenCalledExactlyOnceWith({
    type: 'navigate',
    id: 'agent_chat',
    params: {
      agentId: 'agent_fengshui_master',
      seedText: expect.stringContaining('搜索关键词：卧室放紫水晶有什么功效？'),
    },
  })
})

test('a question is sent with the dates on which to-dos are due now', async () => {
  // A weekly to-do that was due yesterday is due again in six days.
  const dueDate = moveDay(getDateKey(), -1)
  await writeText(todoList.key, JSON.stringify([{ id: '浇花', dueDate, recurrence: { frequency: 'weekly' } }]))
  const { field } = await openAnswers()
  await field().fill('有什么逾期了')
  await userEvent.keyboard('{Enter}')
  expect((await nextRequest()).prompt).toContain(`"dueDate":"${moveDay(getDateKey(), 6)}"`)
})

test('treats an empty answer as a failure, which can be retried', async () => {
  const { screen, field } = await openAnswers()
  await field().fill('风水')
  await screen.getByRole('button', { name: '提问' }).click()
  ;(await nextRequest()).answer(' \n')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('AI 请求失败')
  expect(screen.getByRole('button', { name: '收藏' }).query()).toBeNull()
  await screen.getByRole('button', { name: '重试' }).click()
  ;(await nextRequest(2)).answer('通风。')
  await expect.element(screen.getByText('通风。')).toBeVisible()
})

test('tells the user if an answer is already saved', async () => {
  await savedContent.add('风水', '通风。')
  const { screen, field } = await openAnswers()
  await field().fill('风水')
  await screen.getByRole('button', { name: '提问' }).click()
  ;(await nextRequest()).answer('通风。')
  await screen.getByRole('button', { name: '收藏' }).click()
  await expect.element(screen.getByText('该内容已在收藏夹中。')).toBeVisible()
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(screen.getByRole('button', { name: '收藏' })).toBeEnabled()
})

test('cancels a question when the next one is asked, and when the search closes', async () => {
  const { screen, field } = await openAnswers()
  await screen.getByRole('button', { name: /睡不好/ }).click()
  const first = await nextRequest()
  await field().fill('')
  await screen.getByRole('button', { name: /25 分钟专注/ }).click()
  const second = await nextRequest(2)
  expect(first.signal?.aborted).toBe(true)
  first.answer('早点睡')
  second.answer('先定一件事')
  await expect.element(screen.getByText('先定一件事')).toBeVisible()
  expect(screen.getByText('早点睡').query()).toBeNull()

  await screen.getByRole('button', { name: '重新生成' }).click()
  const third = await nextRequest(3)
  await screen.unmount()
  expect(third.signal?.aborted).toBe(true)
  await openAnswers()
  third.answer('太迟了')
  await expect.element(screen.getByText('答案会显示在这里')).toBeVisible()
  expect(searchHistory.read().ai).toHaveLength(2)
})
