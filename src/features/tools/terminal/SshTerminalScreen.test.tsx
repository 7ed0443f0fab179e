import { beforeEach, expect, onTestFinished, test, vi } from 'vitest'
import { page, userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Notices } from '@/ui/notices'
import { SshTerminalScreen } from './SshTerminalScreen'

const ask = vi.hoisted(() => vi.fn())
vi.mock('@/services/ai/aiService', () => ({ aiService: { generateContentStream: ask } }))

/** A fake gateway, which doesn't echo commands. */
class FakeSocket {
  static OPEN = 1
  static opened: FakeSocket[] = []
  readyState = FakeSocket.OPEN
  sent: { type: string; payload: unknown }[] = []
  onopen = () => {}
  onmessage = (_: { data: string }) => {}
  onclose = () => {}
  constructor(readonly url: string) {
    FakeSocket.opened.push(this)
    setTimeout(() => this.onopen())
  }
  send(text: string) {
    this.sent.push(JSON.parse(text))
  }
  close() {
    this.readyState = 3
    this.onclose()
  }
}

beforeEach(() => {
  FakeSocket.opened = []
  vi.stubGlobal('WebSocket', FakeSocket)
  vi.stubGlobal('fetch', async () => Response.json({ wsUrl: 'ws://127.0.0.1:3001' }))
})

const open = () =>
  render(
    <div style={{ height: '100dvh' }}>
      <SshTerminalScreen onBack={() => {}} />
      <Notices />
    </div>,
  )

type Screen = Awaited<ReturnType<typeof open>>

async function enterCommand(screen: Screen, command: string) {
  await screen.getByPlaceholder('输入命令并回车').fill(command)
  await userEvent.keyboard('{Enter}')
}

async function askAssistant(screen: Screen, question: string) {
  await screen.getByRole('button', { name: '打开 AI 运维助手' }).click()
  await screen.getByPlaceholder('询问运维问题...').fill(question)
  await screen.getByRole('dialog').getByRole('button', { name: '发送' }).click()
}

test('the first tab only shows commands, as it is not connected', async () => {
  const screen = await open()
  await enterCommand(screen, 'help')
  await expect.element(screen.getByRole('log')).toHaveTextContent('[$] help 未连接 SSH，命令未发送。')
})

test('on the full screen, the command line stays above the keyboard of a phone held sideways', async () => {
  onTestFinished(() => page.viewport(390, 844))
  await page.viewport(844, 180)
  const screen = await open()
  await screen.getByRole('button', { name: '全屏查看' }).click()
  const commandLine = screen.getByRole('dialog').getByPlaceholder('输入命令并回车')
  for (const command of ['a', 'b', 'c', 'd']) {
    await commandLine.fill(command)
    await userEvent.keyboard('{Enter}')
  }
  await expect.element(screen.getByRole('dialog').getByRole('log')).toHaveTextContent(/d 未连接 SSH，命令未发送。$/)
  expect(commandLine.element().getBoundingClientRect().bottom).toBeLessThan(180)
})

test('a new tab runs local commands, and clears its output', async () => {
  const screen = await open()
  const output = screen.getByRole('log')
  // The first of two such buttons adds a tab, the other a connection.
  await screen.getByRole('button', { name: '新建' }).first().click()
  await expect.element(output).toHaveTextContent('Type "help" for available commands.')
  // The local shell responds before the command is shown.
  await enterCommand(screen, ' help ')
  await expect.element(output).toHaveTextContent(/Available commands: .* \$ help$/)
  await enterCommand(screen, 'clear')
  await expect.element(output).toHaveTextContent(/^\$ clear$/)
})

/** Enters a connection, and resolves to its socket once it is open. */
async function connect(screen: Screen): Promise<FakeSocket> {
  await screen.getByRole('button', { name: '配置 SSH' }).click()
  await screen.getByLabelText('主机地址').fill('srv')
  await screen.getByLabelText('用户名').fill('me')
  await screen.getByLabelText('密码').fill('a-secret')
  await screen.getByRole('button', { name: '保存并连接' }).click()
  await expect.element(screen.getByRole('log')).toHaveTextContent('连接已建立。')
  return FakeSocket.opened[0]!
}

test('sends the login and commands, and leaves their echo to the server, as a password must not be shown', async () => {
  const screen = await open()
  const socket = await connect(screen)
  expect(socket.sent[0]).toMatchObject({ type: 'connect', payload: { host: 'srv', port: 22, password: 'a-secret' } })
  socket.onmessage({ data: 'Passw' })
  socket.onmessage({ data: 'ord: ' })
  await expect.element(screen.getByRole('log')).toHaveTextContent(/Password:$/)
  await enterCommand(screen, 'hunter2')
  await expect.element(screen.getByPlaceholder('输入命令并回车')).toHaveValue('')
  expect(socket.sent[1]).toEqual({ type: 'command', payload: 'hunter2' })
  socket.close()
  await expect.element(screen.getByRole('log')).toHaveTextContent(/Password: 连接已关闭。$/)
})

test('sends no command after the session has closed, and leaves it in the command line', async () => {
  const screen = await open()
  const socket = await connect(screen)
  socket.close()
  await expect.element(screen.getByRole('log')).toHaveTextContent(/连接已关闭。$/)
  await enterCommand(screen, 'reboot')
  await expect.element(screen.getByRole('log')).toHaveTextContent(/未连接 SSH，命令未发送。$/)
  await expect.element(screen.getByPlaceholder('输入命令并回车')).toHaveValue('reboot')
  expect(socket.sent.map(({ type }) => type)).toEqual(['connect'])
})

test('puts a suggested command into the command line without sending it', async () => {
  ask.mockImplementation(async (_prompt: string, onPiece: (text: string) => void) => {
    onPiece('回答：看看磁盘。\n- `df -h`')
    return '回答：看看磁盘。\n- `df -h`'
  })
  const screen = await open()
  await askAssistant(screen, '磁盘满了吗')
  await screen.getByRole('button', { name: 'df -h' }).click()
  expect(ask.mock.calls[0]![0]).toMatch(/终端输出摘录：\nSolvane 终端已就绪。[\s\S]*\n用户提问：磁盘满了吗$/)
  await expect.element(screen.getByPlaceholder('输入命令并回车')).toHaveValue('df -h')
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(screen.getByRole('log')).not.toHaveTextContent('df -h')
})

test('shows why the assistant failed, without a button that would leave the terminal', async () => {
  ask.mockRejectedValue(new Error('请先在设置里填写 Kimi 的 API Key'))
  const screen = await open()
  await askAssistant(screen, '再看看')
  await expect.element(screen.getByRole('alert')).toHaveTextContent('API Key')
  await expect.element(screen.getByRole('button', { name: '去设置' })).not.toBeInTheDocument()
})

test('lists a recent chat by the beginning of its question, without splitting an emoji', async () => {
  ask.mockResolvedValue('')
  const screen = await open()
  // The emoji is the last of 40 characters that are shown.
  const shownText = `${'急'.repeat(39)}😭`
  await askAssistant(screen, `${shownText}怎么办`)
  await screen.getByRole('button', { name: '新建会话' }).click()
  await expect.element(screen.getByRole('button', { name: `${shownText}...` })).toBeVisible()
})
