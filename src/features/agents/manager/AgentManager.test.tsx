import { Activity } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { render } from 'vitest-browser-react'
import { agentChatStore } from '@/services/agents/agentChatStore'
import { aiService } from '@/services/ai/aiService'
import { Notices } from '@/ui/notices'
import { AgentIcon } from '../AgentIcon'
import { AgentManager } from './AgentManager'

/** The requests to the mocked AI model, which the test answers one by one. */
let requests: { prompt: string; answer: (text: string) => void; fail: (error: Error) => void }[]

beforeEach(() => {
  requests = []
  vi.spyOn(console, 'error').mockImplementation(() => {})
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(
    (prompt) => new Promise((answer, fail) => requests.push({ prompt, answer, fail })),
  )
})

const onChat = vi.fn()
const open = () =>
  render(
    <>
      <AgentManager onChat={onChat} />
      <Notices />
    </>,
  )
const listCustomAgents = () => agentChatStore.getAgents().filter(({ kind }) => kind === 'custom')
const makeAgent = (name: string) =>
  agentChatStore.upsertCustomAgent({ name, keywords: ['茶'], description: '推荐茶饮', systemPrompt: `你是${name}` })

test('validates a new agent, generates its system prompt, can undo that, and reports a failed save', async () => {
  const screen = await open()
  const press = (name: string) => screen.getByRole('button', { name, exact: true }).click()
  const prompt = screen.getByLabelText('系统提示词')
  await press('创建')
  await press('AI 生成提示词')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请输入智能体名称。')
  await screen.getByLabelText('智能体名称').fill(' 旅行规划师 ')
  // Keywords are separated in different ways, and one is repeated.
  await screen.getByLabelText('领域或关键字').fill('旅行规划、机票/酒店 , 行程 行程')
  await screen.getByLabelText('智能体作用描述').fill('安排轻松的路线')
  await press('保存')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('请先生成系统提示词，再保存。')

  await press('AI 生成提示词')
  await vi.waitFor(() => expect(requests).toHaveLength(1))
  expect(requests[0]!.prompt).toContain('旅行规划、机票、酒店、行程')
  requests[0]!.fail(new Error('没有网络'))
  await expect.element(screen.getByRole('alert')).toHaveTextContent('没有网络')
  await prompt.fill('我自己写的')
  await press('AI 生成提示词')
  await vi.waitFor(() => expect(requests).toHaveLength(2))
  requests[1]!.answer('你是旅行规划师。')
  await expect.element(prompt).toHaveValue('你是旅行规划师。')
  await press('换回原来的')
  await expect.element(prompt).toHaveValue('我自己写的')

  vi.spyOn(agentChatStore, 'upsertCustomAgent').mockResolvedValueOnce(null)
  await press('保存')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('没有保存成功')
  expect(listCustomAgents()).toEqual([])
  await press('保存')
  await expect.element(screen.getByText('已保存自定义智能体')).toBeVisible()
  expect(listCustomAgents()).toMatchObject([
    { name: '旅行规划师', icon: '🤖', keywords: ['旅行规划', '机票', '酒店', '行程'], systemPrompt: '我自己写的' },
  ])
})

test('ignores a generated prompt that arrives after its sheet has closed', async () => {
  await makeAgent('茶师')
  const screen = await open()
  await screen.getByRole('button', { name: '编辑智能体' }).click()
  await screen.getByRole('button', { name: 'AI 生成提示词' }).click()
  await vi.waitFor(() => expect(requests).toHaveLength(1))
  await screen.getByRole('button', { name: '取消' }).click()
  await screen.getByRole('button', { name: '创建', exact: true }).click()
  requests[0]!.answer('太晚了')
  // Long enough for the late answer to be shown by mistake.
  await new Promise((resolve) => setTimeout(resolve, 50))
  await expect.element(screen.getByRole('button', { name: 'AI 生成提示词' })).toBeEnabled()
  await expect.element(screen.getByLabelText('系统提示词')).toHaveValue('')
})

test('keeps changes to a generated prompt when a screen that covered the sheet closes', async () => {
  await makeAgent('茶师')
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <AgentManager onChat={onChat} />
    </Activity>
  )
  const screen = await render(draw('visible'))
  const prompt = screen.getByLabelText('系统提示词')
  await screen.getByRole('button', { name: '编辑智能体' }).click()
  await screen.getByRole('button', { name: 'AI 生成提示词' }).click()
  await vi.waitFor(() => expect(requests).toHaveLength(1))
  requests[0]!.answer('你是茶师。')
  await expect.element(prompt).toHaveValue('你是茶师。')
  await prompt.fill('你是茶师，只谈绿茶。')
  await screen.rerender(draw('hidden'))
  await screen.rerender(draw('visible'))
  await expect.element(prompt).toBeVisible()
  await expect.element(prompt).toHaveValue('你是茶师，只谈绿茶。')
})

test('keeps the draft when the screen closes, and discards it when the sheet is cancelled', async () => {
  const first = await open()
  await first.getByRole('button', { name: '创建', exact: true }).click()
  await first.getByLabelText('智能体名称').fill('花匠')
  await first.unmount()
  const screen = await open()
  await screen.getByRole('button', { name: '创建', exact: true }).click()
  await expect.element(screen.getByLabelText('智能体名称')).toHaveValue('花匠')
  await screen.getByRole('button', { name: '取消' }).click()
  await screen.getByRole('button', { name: '放弃修改' }).click()
  await screen.getByRole('button', { name: '创建', exact: true }).click()
  await expect.element(screen.getByLabelText('智能体名称')).toHaveValue('')
})

const BUILT_IN_COUNT = 5

test('starts a chat with an agent, and lets the user copy the system prompt of each', async () => {
  await makeAgent('茶师')
  const screen = await open()
  expect(screen.getByRole('button', { name: '复制提示词' }).elements()).toHaveLength(BUILT_IN_COUNT + 1)
  await screen.getByRole('button', { name: '对话' }).first().click()
  expect(onChat).toHaveBeenCalledWith('agent_fengshui_master')
})

test('custom agents can be edited, and deleted after confirmation; the newest comes first', async () => {
  const first = (await makeAgent('茶师'))!
  // The agents are sorted by the millisecond of their last change.
  await new Promise((resolve) => setTimeout(resolve, 2))
  await makeAgent('花匠')
  const screen = await open()
  const names = () =>
    screen
      .getByRole('heading', { level: 3 })
      .elements()
      .slice(BUILT_IN_COUNT)
      .map(({ textContent }) => textContent)
  expect(names()).toEqual(['花匠自定义', '茶师自定义'])
  expect(screen.getByRole('button', { name: '编辑智能体' }).elements()).toHaveLength(2)

  await screen.getByRole('button', { name: '编辑智能体' }).last().click()
  await screen.getByLabelText('智能体作用描述').fill('只推荐热茶')
  await screen.getByRole('button', { name: '保存' }).click()
  await expect.poll(names).toEqual(['茶师自定义', '花匠自定义'])
  const { id, createdAt } = first
  expect(listCustomAgents().at(-1)).toMatchObject({ id, createdAt, description: '只推荐热茶' })

  await screen.getByRole('button', { name: '删除智能体' }).first().click()
  await screen.getByRole('button', { name: '保留' }).click()
  expect(names()).toHaveLength(2)
  await screen.getByRole('button', { name: '删除智能体' }).first().click()
  await expect.element(screen.getByText('确定删除智能体「茶师」吗？')).toBeVisible()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  await expect.poll(names).toEqual(['花匠自定义'])
})

test.each(['旅伴', 'ABC', '我的旅行伙伴'])('the icon text %s fits into its square', async (icon) => {
  const screen = await render(<AgentIcon icon={icon} size={20} />)
  const sign = screen.getByText(icon).element()
  expect(sign.scrollWidth).toBeLessThanOrEqual(20)
  expect(sign.scrollHeight).toBeLessThanOrEqual(20)
})
