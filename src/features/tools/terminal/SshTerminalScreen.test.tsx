import { beforeEach, expect, test, vi } from 'vitest'
import { userEvent } from 'vitest/browser'
import { render } from 'vitest-browser-react'
import { Notices } from '@/ui/notices'
import { SshTerminalScreen } from './SshTerminalScreen'

const ask = vi.hoisted(() => vi.fn())
vi.mock('@/services/ai/aiService', () => ({ aiService: { generateContentStream: ask } }))

/** A fake gateway, which doesn't echo commands. */
class FakeSocket {
  static OPEN = 1
  static opened: FakeSocket[] = []
  readyState = 1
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

test('a new local tab runs commands; the first tab is not connected', async () => {
  const screen = await open()
  const line = screen.getByPlaceholder('输入命令并回车')
  const output = screen.getByRole('log')
  await line.fill('help')
  await userEvent.keyboard('{Enter}')
  await expect.element(output).toHaveTextContent('[$] help 未连接 SSH，命令未发送。')
  await screen.getByRole('button', { name: '新建' }).first().click()
  await expect.element(output).toHaveTextContent('Type "help" for available commands.')
  await line.fill(' help ')
  await userEvent.keyboard('{Enter}')
  await expect.element(output).toHaveTextContent(/Available commands: .* \$ help$/)
  await line.fill('clear')
  await userEvent.keyboard('{Enter}')
  await expect.element(output).toHaveTextContent(/^\$ clear$/)
})

test('leaves the echo of commands to the server, and sends no commands after the session has closed', async () => {
  const screen = await open()
  await screen.getByRole('button', { name: '配置 SSH' }).click()
  await screen.getByLabelText('主机地址').fill('srv')
  await screen.getByLabelText('用户名').fill('me')
  await screen.getByLabelText('密码').fill('a-secret')
  await screen.getByRole('button', { name: '保存并连接' }).click()
  const output = screen.getByRole('log')
  await expect.element(output).toHaveTextContent('连接已建立。')
  const socket = FakeSocket.opened[0]!
  expect(socket.sent[0]).toMatchObject({ type: 'connect', payload: { host: 'srv', port: 22, password: 'a-secret' } })
  socket.onmessage({ data: 'Passw' })
  socket.onmessage({ data: 'ord: ' })
  await expect.element(output).toHaveTextContent(/Password:$/)

  const line = screen.getByPlaceholder('输入命令并回车')
  await line.fill('hunter2')
  await userEvent.keyboard('{Enter}')
  await expect.element(line).toHaveValue('')
  expect(socket.sent[1]).toEqual({ type: 'command', payload: 'hunter2' })
  socket.close()
  await expect.element(output).toHaveTextContent(/Password: 连接已关闭。$/)
  await line.fill('reboot')
  await userEvent.keyboard('{Enter}')
  await expect.element(output).toHaveTextContent(/未连接 SSH，命令未发送。$/)
  await expect.element(line).toHaveValue('reboot')
  expect(socket.sent).toHaveLength(2)
})

test('puts a suggested command into the command line without sending it', async () => {
  ask.mockImplementation(async (_prompt: string, onPiece: (text: string) => void) => {
    onPiece('回答：看看磁盘。\n- `df -h`')
    return '回答：看看磁盘。\n- `df -h`'
  })
  const screen = await open()
  await screen.getByRole('button', { name: '打开 AI 运维助手' }).click()
  await screen.getByPlaceholder('询问运维问题...').fill('磁盘满了吗')
  await screen.getByRole('dialog').getByRole('button', { name: '发送' }).click()
  await screen.getByRole('button', { name: 'df -h' }).click()
  expect(ask.mock.calls[0]![0]).toMatch(/终端输出摘录：\nSolvane 终端已就绪。[\s\S]*\n用户提问：磁盘满了吗$/)
  await expect.element(screen.getByPlaceholder('输入命令并回车')).toHaveValue('df -h')
  await expect.element(screen.getByRole('dialog')).not.toBeInTheDocument()
  await expect.element(screen.getByRole('log')).not.toHaveTextContent('df -h')

  ask.mockRejectedValue(new Error('请先在设置里填写 Kimi 的 API Key'))
  await screen.getByRole('button', { name: '打开 AI 运维助手' }).click()
  await screen.getByPlaceholder('询问运维问题...').fill('再看看')
  await screen.getByRole('dialog').getByRole('button', { name: '发送' }).click()
  await expect.element(screen.getByRole('alert')).toHaveTextContent('API Key')
  await expect.element(screen.getByRole('button', { name: '去设置' })).not.toBeInTheDocument()
})

test('lists a recent chat by the beginning of its question, without splitting an emoji', async () => {
  ask.mockResolvedValue('')
  const screen = await open()
  await screen.getByRole('button', { name: '打开 AI 运维助手' }).click()
  await screen.getByPlaceholder('询问运维问题...').fill(`${'急'.repeat(39)}😭怎么办`)
  await screen.getByRole('dialog').getByRole('button', { name: '发送' }).click()
  await screen.getByRole('button', { name: '新建会话' }).click()
  await expect.element(screen.getByRole('button', { name: `${'急'.repeat(39)}😭...` })).toBeVisible()
})
