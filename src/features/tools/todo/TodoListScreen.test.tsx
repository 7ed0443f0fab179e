import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { Notices } from '@/ui/notices'
import { TodoListScreen } from './TodoListScreen'
import { type TodoItem, todoList } from './todos'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 1, 6, 9) }))
afterEach(() => void vi.useRealTimers())

const createTodo = (description: string, fields: Partial<TodoItem> = {}): TodoItem => ({
  id: description,
  description,
  category: '生活',
  tags: [],
  dueDate: '',
  dueTime: '',
  completed: false,
  createdAt: '',
  ...fields,
})

const open = () =>
  render(
    <>
      <TodoListScreen onBack={() => {}} />
      <Notices />
    </>,
  )

test('keeps the draft of a closed form, and saves one to-do on a double tap', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '新建待办' }).first().click()
  await screen.getByLabelText('任务描述').fill('买菜')
  await screen.getByRole('button', { name: '取消' }).click()
  await screen.getByRole('button', { name: '新建待办' }).first().click()
  await expect.element(screen.getByLabelText('任务描述')).toHaveValue('买菜')
  await screen.getByRole('button', { name: '保存任务' }).dblClick()
  await expect.element(screen.getByRole('listitem')).toHaveTextContent('买菜')
  expect(todoList.read()).toHaveLength(1)
})

test('an edit keeps changes made meanwhile to the list and to the same to-do', async () => {
  await todoList.write([createTodo('报告')])
  const screen = await open()
  await screen.getByRole('button', { name: '编辑 报告' }).click()
  const meanwhile = { completed: true, dueDate: '2026-02-07' }
  await todoList.change(([first]) => [createTodo('智能体的'), { ...first!, ...meanwhile }])
  await screen.getByLabelText('任务描述').fill('周报')
  await screen.getByRole('button', { name: '保存修改' }).click()
  await expect.element(screen.getByRole('button', { name: '编辑 周报' })).toBeVisible()
  expect(todoList.read()).toMatchObject([{ description: '智能体的' }, { description: '周报', ...meanwhile }])
})

test('a double tap moves a repeating to-do by only one date', async () => {
  const recurrence: TodoItem['recurrence'] = { frequency: 'daily' }
  await todoList.write([createTodo('跑步', { dueDate: '2026-02-06', recurrence })])
  const screen = await open()
  await screen.getByRole('button', { name: '完成 跑步' }).dblClick()
  await expect.element(screen.getByText('已完成一次，下次 2026-02-07')).toBeVisible()
  expect(todoList.read()).toMatchObject([{ dueDate: '2026-02-07' }])
})

test('undo restores a repetition that a tick has ended, and keeps changes made since', async () => {
  const recurrence: TodoItem['recurrence'] = { frequency: 'daily', until: '2026-02-06' }
  await todoList.write([createTodo('跑步', { dueDate: '2026-02-06', recurrence })])
  const screen = await open()
  await screen.getByRole('button', { name: '完成 跑步' }).click()
  await expect.element(screen.getByText('已完成，重复到此结束')).toBeVisible()
  await todoList.change(([first]) => [{ ...first!, description: '慢跑' }])
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.poll(() => todoList.read()).toMatchObject([{ description: '慢跑', completed: false, recurrence }])
})

test('the message names the due date of a repeating to-do that is ticked off early', async () => {
  await todoList.write([createTodo('房租', { dueDate: '2026-03-04', recurrence: { frequency: 'weekly' } })])
  const screen = await open()
  await screen.getByRole('button', { name: '完成 房租' }).click()
  await expect.element(screen.getByText('已提前完成 2026-03-04 的一次，下次 2026-03-11')).toBeVisible()
})
