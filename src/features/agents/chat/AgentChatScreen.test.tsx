import { Activity } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { todoList } from '@/features/tools/todo/todos'
import { deleteDatabase } from '@/platform/indexedDatabase'
import { AGENT_MEMORY_DB_NAME, agentChatMemory } from '@/services/agents/agentChatMemory'
import { agentChatStore } from '@/services/agents/agentChatStore'
import { aiService } from '@/services/ai/aiService'
import { IncompleteAnswerError } from '@/services/ai/requests'
import { KB_DB_NAME, knowledgeBase } from '@/services/knowledge/knowledgeBase'
import { parseCSV, processCSVData } from '@/services/knowledge/knowledgeRows'
import { MAX_SAVED_ITEMS, savedContent } from '@/services/knowledge/savedContent'
import { DEFAULT_USER_PROFILE, type UserProfile } from '@/services/profile/userProfile'
import { Notices } from '@/ui/notices'
import { AgentChatScreen } from './AgentChatScreen'
import { favorites } from './messageFeedback'

/** A request to the mocked AI model; `stream` sends a part of the reply. */
type Request = {
  prompt: string
  stream: (text: string) => void
  end: (answer?: string) => void
  fail: (error: Error) => void
}
let requests: Request[]
const PERSON: UserProfile = {
  ...DEFAULT_USER_PROFILE,
  birthday: '1992-05-01',
  zodiac: '金牛座',
  mbti: 'ENTP',
  residencePlace: { city: '杭州', latitude: 30.27, longitude: 120.15 },
}

beforeEach(async () => {
  vi.restoreAllMocks()
  requests = []
  vi.spyOn(aiService, 'generateContentStream').mockImplementation(
    (prompt, stream, _history, signal) =>
      new Promise((resolve, reject) => {
        signal?.addEventListener('abort', () => reject(signal.reason))
        requests.push({ prompt, stream, end: (answer = '') => resolve(answer), fail: reject })
      }),
  )
  vi.spyOn(console, 'error').mockImplementation(() => {})
  await Promise.all([AGENT_MEMORY_DB_NAME, KB_DB_NAME].map(deleteDatabase))
})

const open = (options: { agentId?: string; seedText?: string; profile?: UserProfile } = {}) =>
  render(
    <div style={{ height: 800 }}>
      <AgentChatScreen
        profile={options.profile ?? PERSON}
        onUpdateProfile={() => {}}
        onBack={() => {}}
        initialAgentId={options.agentId}
        initialSeedText={options.seedText}
      />
      <Notices />
    </div>,
  )
type Screen = Awaited<ReturnType<typeof open>>

const write = async (screen: Screen, text: string) => {
  await screen.getByLabelText('输入').fill(text)
  await userEvent.keyboard('{Enter}')
}
/** Opens an earlier chat from the history. The title is also in the name of the button after it, which deletes it. */
const openChat = async (screen: Screen, title: string) => {
  await screen.getByRole('button', { name: '历史会话' }).click()
  await screen.getByRole('button', { name: title }).first().click()
}
const nextRequest = async (count = 1) => {
  await vi.waitFor(() => expect(requests).toHaveLength(count))
  return requests[count - 1]!
}
const listMessages = () => agentChatStore.listSessions()[0]!.messages
const listMemories = async () => (await agentChatMemory.getDB()).getAll('messages')

test('the chosen agent answers the first question from the knowledge base, and suggests a to-do', async () => {
  const { id } = await knowledgeBase.createCollection('水晶', 'csv')
  await knowledgeBase.addEntries(id, processCSVData(parseCSV('名称,功效\n紫水晶,安神'), '名称', ['功效']))
  const screen = await open()
  await write(screen, '卧室放紫水晶有什么功效？')
  await expect.element(screen.getByLabelText('输入')).toHaveValue('')
  // The chat has no agent yet.
  expect(requests).toHaveLength(0)
  await screen.getByRole('button', { name: /匹配：卧室/ }).click()
  const { prompt, stream, end } = await nextRequest()
  expect(prompt).toContain('当前时间：')
  expect(prompt).toContain('[资料1] (水晶) 紫水晶: 名称：紫水晶。功效：安神')
  expect(prompt).toContain('用户：卧室放紫水晶有什么功效？')
  stream('放在床头')
  await expect.element(screen.getByText('放在床头')).toBeVisible()
  stream('就好。\n可执行任务：\n- 把紫水晶放到床头')
  end()
  await screen.getByRole('button', { name: '把紫水晶放到床头' }).click()
  // A double tap adds it only once.
  await screen.getByRole('button', { name: '确认添加' }).dblClick()
  await expect.poll(() => todoList.read()).toMatchObject([{ description: '把紫水晶放到床头', tags: ['智能体'] }])
})

test('the names of two chats with the same question say which agent answered', async () => {
  const screen = await open()
  await write(screen, '卧室怎么布置')
  await screen.getByRole('button', { name: /匹配：卧室/ }).click()
  await nextRequest()
  await screen.getByRole('button', { name: '历史会话' }).click()
  for (const name of ['没有智能体', '栖居智者 · 堪舆']) {
    await expect.element(screen.getByRole('button', { name: `删除会话 卧室怎么布置，${name}` })).toBeVisible()
  }
})

test('asks before sending the profile, and sends nothing personal if the user declines', async () => {
  const screen = await open({ agentId: 'agent_yixue_mentor' })
  await write(screen, '你好')
  // The BaZi agent gets the chart without asking, but no exact place.
  const first = await nextRequest()
  expect(first.prompt).toContain('"pillars"')
  expect(first.prompt).toContain('杭州')
  expect(first.prompt).not.toContain('120.15')
  first.stream('你好。')
  first.end()

  await write(screen, '根据我的星座给点建议')
  await expect.element(screen.getByText(/一并提供：出生日期、出生时间、常住地坐标/)).toBeVisible()
  await screen.getByRole('button', { name: '暂不授权' }).click()
  await expect.element(screen.getByText(/我不会基于这些配置继续推断/)).toBeVisible()
  await write(screen, '那说说今天吧')
  const declined = await nextRequest(2)
  expect(declined.prompt).toContain('用户配置尚未确认')
  expect(declined.prompt).not.toMatch(/金牛座|pillars|USER_DATA/)
  declined.stream('好。')
  declined.end()

  await write(screen, '还是按我的体质说吧')
  await screen.getByRole('button', { name: '允许访问并继续' }).click()
  expect((await nextRequest(3)).prompt).toContain('"zodiac":"金牛座"')
  expect((await listMemories()).some(({ content }) => content.includes('金牛座'))).toBe(false)
})

test('does not send the data of the sample person', async () => {
  const screen = await open({ agentId: 'agent_yixue_mentor', profile: DEFAULT_USER_PROFILE })
  await write(screen, '你好')
  const { prompt, end } = await nextRequest()
  expect(prompt).toContain('用户配置尚未确认')
  end()
  await write(screen, '按我的体质说说')
  await expect.element(screen.getByText(/以上信息是否正确/)).not.toHaveTextContent('性别')
})

test('shows the emergency number for dangerous symptoms, and tells custom agents to name it first', async () => {
  const agent = await agentChatStore.upsertCustomAgent({
    name: '旅伴',
    keywords: [],
    description: '',
    systemPrompt: '你是旅伴',
  })
  const screen = await open({ agentId: agent!.id })
  await write(screen, '胸口痛半小时了还出冷汗')
  const { prompt, fail } = await nextRequest()
  expect(prompt).toMatch(/你是旅伴\n.*第一句就请对方马上拨打120/)
  fail(new Error('没有网络'))
  await expect.element(screen.getByRole('alert').filter({ hasText: '没有网络' })).toBeVisible()
  await expect.element(screen.getByRole('link', { name: '120' })).toBeVisible()
})

test('a permission request survives closing the screen, and blocks sending until it is answered', async () => {
  const first = await open({ agentId: 'agent_tcm_physician' })
  await write(first, '按我的体质推荐早餐')
  await expect.element(first.getByRole('button', { name: '允许访问并继续' })).toBeVisible()
  await first.unmount()
  const screen = await open()
  await openChat(screen, '按我的体质推荐早餐')
  await write(screen, '快一点')
  await expect.element(screen.getByRole('button', { name: '发送' })).toBeDisabled()
  await screen.getByRole('button', { name: '允许访问并继续' }).click()
  await nextRequest()
  expect(screen.getByRole('button', { name: '允许访问并继续' }).query()).toBeNull()
})

test('a reply contains no thoughts that arrived before it', async () => {
  await open({ agentId: 'agent_tcm_physician', seedText: '怎么睡好' })
  const { stream, end } = await nextRequest()
  stream('他睡不好。')
  stream('\n\n早点睡。')
  end('早点睡。')
  await expect.poll(() => listMessages().map(({ content }) => content)).toEqual(['怎么睡好', '早点睡。'])
})

test('keeps the text of a cut-off reply, and adds no empty message after a failure', async () => {
  const screen = await open({ agentId: 'agent_tcm_physician', seedText: '怎么睡好' })
  const cut = await nextRequest()
  cut.stream('早点')
  cut.fail(new IncompleteAnswerError('早点', 'length'))
  await expect.element(screen.getByRole('alert')).toHaveTextContent('回答没有说完')
  expect(listMessages().map(({ content }) => content)).toEqual(['怎么睡好', '早点'])
  await expect.poll(async () => (await listMemories()).map(({ content }) => content)).toEqual(['早点'])

  await screen.getByRole('button', { name: '重试' }).click()
  const failed = await nextRequest(2)
  failed.fail(new Error('没有网络'))
  await expect.element(screen.getByRole('alert')).toHaveTextContent('没有网络')
  await screen.getByRole('button', { name: '重试' }).click()
  const empty = await nextRequest(3)
  empty.stream(' \n')
  empty.end()
  await expect.element(screen.getByText('我暂时没有生成到有效回复。')).toBeVisible()
  expect(listMessages().map(({ content }) => content)).toEqual(['怎么睡好', '早点', '我暂时没有生成到有效回复。'])
})

test('a reply continues after the screen closes, and stops when its chat is deleted', async () => {
  const first = await open({ agentId: 'agent_tcm_physician', seedText: '怎么睡好' })
  const { stream } = await nextRequest()
  stream('早')
  await first.unmount()
  stream('点睡')
  const screen = await open()
  await openChat(screen, '怎么睡好')
  await expect.element(screen.getByText('早点睡')).toBeVisible()
  await expect.element(screen.getByRole('button', { name: '停止' })).toBeVisible()

  await screen.getByRole('button', { name: '历史会话' }).click()
  await screen.getByRole('button', { name: '删除会话 怎么睡好' }).click()
  await screen.getByRole('button', { name: '删除', exact: true }).click()
  stream('，明天再说')
  await expect.element(screen.getByText('暂无历史会话')).toBeVisible()
  expect(agentChatStore.listSessions()).toEqual([])
  expect(await listMemories()).toEqual([])
})

test('offers to retry a question whose reply was lost when the app closed', async () => {
  const session = (await agentChatStore.createSession({ agentId: 'agent_tcm_physician', seedUserMessage: '怎么睡好' }))!
  await agentChatStore.appendMessage(session.id, { role: 'user', content: '怎么睡好' })
  const screen = await open()
  await openChat(screen, '怎么睡好')
  // A double tap sends only one request.
  await screen.getByRole('button', { name: '重试' }).dblClick()
  expect((await nextRequest()).prompt).toContain('用户：怎么睡好')
})

test('stays at the start of a long reply, and does not scroll when it ends', async () => {
  const screen = await open({ agentId: 'agent_tcm_physician', seedText: '怎么睡好' })
  const { stream, end } = await nextRequest()
  stream('开头。\n\n')
  await expect.element(screen.getByText('开头。')).toBeVisible()
  for (let line = 0; line < 60; line++) stream(`第${line}段。\n\n`)
  await expect.element(screen.getByText('第59段。')).toBeInTheDocument()
  await expect.element(screen.getByText('开头。')).toBeInViewport()
  const page = screen.getByText('开头。').element().closest('.overflow-y-auto')!
  // The user scrolls while reading.
  page.scrollTop += 300
  const scrollTop = page.scrollTop
  stream('猜你想问：\n- 我该几点睡？')
  end()
  await expect.element(screen.getByRole('button', { name: '我该几点睡？' })).toBeInTheDocument()
  expect(page.scrollTop).toBe(scrollTop)
})

test('the end of a reply does not remove the agents recommended in another chat', async () => {
  const screen = await open({ agentId: 'agent_tcm_physician', seedText: '怎么睡好' })
  const { stream, end } = await nextRequest()
  stream('早睡。')
  end()
  await write(screen, '再说说')
  const second = await nextRequest(2)
  // Starts another chat, which has no agent yet.
  await screen.getByRole('button', { name: '智能对话' }).click()
  await write(screen, '卧室怎么布局？')
  await expect.element(screen.getByRole('button', { name: /匹配：/ })).toBeVisible()
  second.stream('好。')
  second.end()
  await expect.poll(async () => (await listMemories()).some(({ content }) => content === '好。')).toBe(true)
  await expect.element(screen.getByRole('button', { name: /匹配：/ })).toBeVisible()
})

test('the prompt includes related messages from other chats, with their replies', async () => {
  const earlierMessages = [
    ['user', '我最近失眠，总在凌晨三点醒来'],
    ['assistant', '睡前泡脚一刻钟。'],
    ['user', '好的'],
  ] as const
  for (const [minute, [role, content]] of earlierMessages.entries()) {
    const message = { id: `old${minute}`, role, content, createdAt: `2026-12-22T13:0${minute}:00Z`, agentId: undefined }
    await agentChatMemory.saveMessage('yesterday', message, 'agent_tcm_physician')
  }
  const screen = await open({ agentId: 'agent_tcm_physician' })
  await write(screen, '失眠好些了，不过凌晨三点还会醒')
  const { prompt } = await nextRequest()
  expect(prompt).toMatch(/\[历史1\] 用户：我最近失眠，总在凌晨三点醒来\n\[历史2\] .*睡前泡脚一刻钟。\n(?!\[)/)
})

test('saving an answer as a favourite reports each failure, and a later tap saves it', async () => {
  for (let index = 0; index < MAX_SAVED_ITEMS; index++) await savedContent.add(`问${index}`, '答')
  const screen = await open({ agentId: 'agent_tcm_physician', seedText: '怎么睡好' })
  const { stream, end } = await nextRequest()
  stream('早睡。')
  end()
  await screen.getByRole('button', { name: '收藏' }).click()
  await expect.element(screen.getByText(/收藏夹已满/)).toBeVisible()
  await screen.getByRole('button', { name: '知道了' }).click()
  await savedContent.remove(savedContent.getAll()[0]!.id)
  vi.spyOn(favorites, 'change').mockResolvedValueOnce(false)
  await screen.getByRole('button', { name: '收藏' }).click()
  await expect.element(screen.getByRole('dialog', { name: '没有保存成功', exact: true })).toBeVisible()
  await screen.getByRole('button', { name: '知道了' }).click()
  await screen.getByRole('button', { name: '收藏' }).click()
  await expect.element(screen.getByText('已收藏')).toBeVisible()
  expect(savedContent.isSaved('怎么睡好', '早睡。')).toBe(true)
})

test('keeps a message in the input field if it could not be saved', async () => {
  const screen = await open({ agentId: 'agent_tcm_physician' })
  // Waits until the screen has saved the new chat: only the message must fail.
  await expect.poll(() => agentChatStore.listSessions()).toHaveLength(1)
  vi.spyOn(agentChatStore, 'appendMessage').mockResolvedValueOnce(null)
  await write(screen, '怎么睡好')
  await expect.element(screen.getByRole('dialog')).toHaveTextContent('填写的内容还在这里')
  await screen.getByRole('button', { name: '知道了' }).click()
  await expect.element(screen.getByLabelText('输入')).toHaveValue('怎么睡好')
  await userEvent.keyboard('{Enter}')
  await nextRequest()
})

test('does not ask the first question again when a screen that covered the chat closes', async () => {
  const draw = (mode: 'visible' | 'hidden') => (
    <Activity mode={mode}>
      <AgentChatScreen
        profile={PERSON}
        onUpdateProfile={() => {}}
        onBack={() => {}}
        initialAgentId="agent_tcm_physician"
        initialSeedText="怎么睡好"
      />
    </Activity>
  )
  const screen = await render(draw('visible'))
  await nextRequest()
  await screen.rerender(draw('hidden'))
  await screen.rerender(draw('visible'))
  await expect.element(screen.getByLabelText('输入')).toBeVisible()
  // Each start would create its own chat.
  expect(agentChatStore.listSessions()).toHaveLength(1)
  expect(requests).toHaveLength(1)
})

test('saves a reply later if it could not be saved at first', async () => {
  const screen = await open({ agentId: 'agent_tcm_physician', seedText: '怎么睡好' })
  const { stream, end } = await nextRequest()
  const failSaving = vi.spyOn(agentChatStore, 'appendMessage').mockResolvedValue(null)
  stream('早睡。')
  end()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('这条回复还在这里')
  failSaving.mockRestore()
  await write(screen, '还有呢')
  await nextRequest(2)
  expect(listMessages().map(({ content }) => content)).toEqual(['怎么睡好', '早睡。', '还有呢'])
})
