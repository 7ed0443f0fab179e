import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { Notices } from '@/ui/notices'
import { TodoListScreen } from './TodoListScreen'
import { type TodoItem, todoList } from './todos'

beforeEach(() => void vi.useFakeTimers({ toFake: ['Date'], now: new Date(2026, 1, 6, 9) }))
afterEach(() => void vi.useRealTimers())

const todo = (fields: Partial<TodoItem>) =>
  ({
    description: fields.id,
    category: '生活',
    tags: [],
    dueDate: '',
    dueTime: '',
    completed: false,
    ...fields,
  }) as TodoItem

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
  await todoList.write([todo({ id: '报告' })])
  const screen = await open()
  await screen.getByRole('button', { name: '编辑 报告' }).click()
  const meanwhile = { completed: true, dueDate: '2026-02-07' }
  await todoList.change(([first]) => [todo({ id: '智能体的' }), { ...first!, ...meanwhile }])
  await screen.getByLabelText('任务描述').fill('周报')
  await screen.getByRole('button', { name: '保存修改' }).click()
  await expect.element(screen.getByRole('button', { name: '编辑 周报' })).toBeVisible()
  expect(todoList.read()).toMatchObject([{ id: '智能体的' }, { description: '周报', ...meanwhile }])
})

test('a double tap moves a repeating to-do by only one date, and undo keeps its other changes', async () => {
  const recurrence = { frequency: 'weekly', daysOfWeek: [1, 5], until: '2026-02-12' } as const
  await todoList.write([todo({ id: '跑步', dueDate: '2026-02-06', recurrence: { ...recurrence, daysOfWeek: [1, 5] } })])
  const screen = await open()
  await screen.getByRole('button', { name: '完成 跑步' }).dblClick()
  await expect.element(screen.getByText('已完成一次，下次 2026-02-09')).toBeVisible()
  await todoList.change(([first]) => [{ ...first!, description: '慢跑' }])
  await screen.getByRole('button', { name: '撤销' }).click()
  await expect.poll(() => todoList.read()).toMatchObject([{ description: '慢跑', dueDate: '2026-02-06', recurrence }])
})

test('the message names the due date of a to-do that is ticked off early', async () => {
  await todoList.write([todo({ id: '房租', dueDate: '2026-03-04', recurrence: { frequency: 'weekly' } })])
  const screen = await open()
  await screen.getByRole('button', { name: '完成 房租' }).click()
  await expect.element(screen.getByText('已提前完成 2026-03-04 的一次，下次 2026-03-11')).toBeVisible()
})
