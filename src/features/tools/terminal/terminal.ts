/** The tabs of the terminal and their sessions, which end when the screen closes. */

import { isNativeShell } from '@/platform/shell'
import { confirmDialog } from '@/ui/notices'
import { createTimeId } from '@/utils/ids'
import { observable } from '@/utils/observable'
import { createSshClient } from './createSshClient'
import { describeGateway, type GatewaySearch, isInsecureGateway } from './gateway'
import { saveConnection } from './savedConnections'
import { DEFAULT_TERMINAL_CONFIG, type SshClient, type SshConnectionConfig, type SshEvent } from './sshClient'
import { type Display, openDisplay } from './terminalDisplay'

export type TerminalTab = {
  id: string
  title: string
  type: 'local' | 'ssh'
  config: SshConnectionConfig
  status: 'idle' | 'connecting' | 'connected' | 'error' | 'disconnected'
  output: string
  input: string
  /** The last text that was selected in the output. */
  selectedText: string
  lastError?: string
}

const NOT_SENT = '未连接 SSH，命令未发送。'
const KEEP_ALIVE_HINT = '提示: 连接被远程主机断开。已启用 Keep-Alive 策略，请尝试重新连接。'

const newTerminalId = () => `term_${createTimeId()}`

/** `name` is the name of the connection, `output` the first text in the tab. */
type TabStart = { title: string; name: string; output: string }

const createTab = ({ title, name, output }: TabStart): TerminalTab => ({
  id: newTerminalId(),
  title,
  type: 'local',
  config: { ...DEFAULT_TERMINAL_CONFIG, name },
  status: 'idle',
  output,
  input: '',
  selectedText: '',
})

type Session = { client: SshClient; stopListening: () => void }

const messageOf = (error: unknown) => (error as { message?: string } | undefined)?.message || String(error)

export function openTerminal(gateway: GatewaySearch) {
  const state = observable<{ tabs: readonly TerminalTab[]; activeId: string }>({ tabs: [], activeId: '' })
  const displays = new Map<string, Display>()
  const sessions = new Map<string, Session>()

  const find = (id: string) => state.read().tabs.find((tab) => tab.id === id)
  const update = (id: string, changes: Partial<TerminalTab>) =>
    state.change((current) => ({
      ...current,
      tabs: current.tabs.map((tab) => (tab.id === id ? { ...tab, ...changes } : tab)),
    }))
  const appendTerminalOutput = (id: string, text: string) => displays.get(id)?.append(text)

  const addTab = (tab: TerminalTab) => {
    displays.set(
      tab.id,
      openDisplay((output) => update(tab.id, { output })),
    )
    appendTerminalOutput(tab.id, tab.output)
    state.change(({ tabs }) => ({ tabs: [...tabs, tab], activeId: tab.id }))
  }

  /** Closes a session, and ignores its later events. */
  const dropSession = (id: string) => {
    const session = sessions.get(id)
    sessions.delete(id)
    session?.stopListening()
    session?.client.close()
  }

  /** Closes the old session first, or commands would still reach the old server. */
  const changeServer = (id: string, title: string, config: SshConnectionConfig) => {
    dropSession(id)
    update(id, { title, type: 'ssh', config, status: 'idle', lastError: undefined })
  }

  /** Shows the events of a client in its tab, until the returned function is called. */
  const followClient = (client: SshClient, { id, type, config }: TerminalTab) => {
    const isLocal = type === 'local'
    const handlers: Record<SshEvent, (value?: unknown) => void> = {
      connect() {
        update(id, { status: 'connected', lastError: undefined })
        appendTerminalOutput(id, isLocal ? '本地终端已就绪。' : '连接已建立。')
        if (!isLocal) void saveConnection(config)
      },
      // The native plugin may also send objects.
      data: (value) => displays.get(id)?.write(typeof value === 'string' ? value : JSON.stringify(value)),
      error(error) {
        const message = messageOf(error)
        update(id, { status: 'error', lastError: message })
        appendTerminalOutput(id, `连接错误: ${message}`)
        if (message.includes('closed by foreign host')) appendTerminalOutput(id, KEEP_ALIVE_HINT)
      },
      close() {
        update(id, { status: 'disconnected' })
        appendTerminalOutput(id, isLocal ? '本地会话已结束。' : '连接已关闭。')
      },
    }
    const events = Object.keys(handlers) as SshEvent[]
    for (const event of events) client.on(event, handlers[event])
    return () => {
      for (const event of events) client.off(event, handlers[event])
    }
  }

  const connectTerminalSession = async (id: string) => {
    const tab = find(id)
    if (!tab) return
    const { type, config } = tab
    const isLocal = type === 'local'
    const usesGateway = !isLocal && !isNativeShell()
    /** Whether the tab was closed or got another server meanwhile. Each change of server sets a new object. */
    const isStale = () => find(id)?.config !== config

    const gatewayUrl = usesGateway ? await gateway.ensureGatewayUrl() : ''
    if (isStale()) return
    if (usesGateway && !gatewayUrl) {
      appendTerminalOutput(id, 'WebSocket 网关创建失败，无法建立 SSH 连接。')
      return update(id, { status: 'error', lastError: '网关创建失败' })
    }
    const needsConfirmation = usesGateway && isInsecureGateway(gatewayUrl)
    const mayConnect = !needsConfirmation || (await confirmInsecureGateway(gatewayUrl))
    if (!mayConnect) return
    if (isStale()) return

    dropSession(id)
    update(id, { status: 'connecting', lastError: undefined })
    if (isLocal) appendTerminalOutput(id, '正在初始化本地终端...')
    else if (usesGateway) appendTerminalOutput(id, `正在连接网关 ${describeGateway(gatewayUrl)}...`)
    else appendTerminalOutput(id, `正在通过原生插件连接 ${config.host}...`)

    const client = createSshClient(gatewayUrl, type)
    sessions.set(id, { client, stopListening: followClient(client, tab) })
    try {
      await client.connect(config)
    } catch (error) {
      const hasOtherSession = sessions.get(id)?.client !== client
      if (hasOtherSession) return
      update(id, { status: 'error', lastError: String(error) })
      appendTerminalOutput(id, `初始化异常: ${error}`)
    }
  }

  const openNewTerminalTab = () => {
    const name = `终端 ${state.read().tabs.length + 1}`
    const tab = createTab({ title: name, name, output: '本地终端已就绪。\n' })
    addTab(tab)
    void connectTerminalSession(tab.id)
  }

  const quickConnect = (connection: SshConnectionConfig) => {
    const id = state.read().activeId
    changeServer(id, connection.name || connection.host, { ...connection })
    void connectTerminalSession(id)
  }

  addTab(
    createTab({
      title: '本地终端',
      name: DEFAULT_TERMINAL_CONFIG.name,
      output: 'Solvane 终端已就绪。\n输入命令或从下方选择 SSH 连接以开始。\n',
    }),
  )

  return {
    read: state.read,
    subscribe: state.subscribe,
    update,
    connectTerminalSession,
    openNewTerminalTab,
    quickConnect,

    activate: (id: string) => state.change((current) => ({ ...current, activeId: id })),

    disconnect(id: string) {
      update(id, { status: 'disconnected' })
      // The session stays in `sessions`, so that the `close` event still adds a message to the output.
      sessions.get(id)?.client.close()
    },

    closeTerminalTab(id: string) {
      dropSession(id)
      displays.get(id)?.close()
      displays.delete(id)
      state.change(({ tabs, activeId }) => {
        const others = tabs.filter((tab) => tab.id !== id)
        return { tabs: others, activeId: activeId === id ? (others[0]?.id ?? '') : activeId }
      })
    },

    sendTerminalCommand(id: string, text: string) {
      const tab = find(id)
      const command = text.trim()
      if (!tab || !command) return
      const client = sessions.get(id)?.client
      const isLocal = tab.type === 'local'
      // The first tab, which is not connected when the screen opens.
      const isUnconnectedShell = isLocal && !client
      if (isUnconnectedShell) {
        appendTerminalOutput(id, `[$] ${command}\n${NOT_SENT}`)
        return update(id, { input: '' })
      }
      if (!client || tab.status !== 'connected') return appendTerminalOutput(id, NOT_SENT)
      client.send(command)
      // An SSH server echoes commands itself, except passwords. That of the local shell is written after its output, or
      // `clear` would remove it.
      if (isLocal) appendTerminalOutput(id, `$ ${command}`)
      update(id, { input: '' })
    },

    loadConnectionIntoTab({ name, host, port, username, password, privateKey }: SshConnectionConfig) {
      changeServer(state.read().activeId, name || host, { name, host, port, username, password, privateKey })
    },

    /** Applies the settings of a form to the active tab, unless it has an open SSH session. Cancels connecting. */
    applySettings(connection: SshConnectionConfig) {
      const tab = find(state.read().activeId)
      if (!tab) return
      const hasOpenSession = tab.type === 'ssh' && tab.status === 'connected'
      if (hasOpenSession) return
      const title = connection.name || tab.title
      const config = { ...connection }
      if (tab.status === 'connecting') changeServer(tab.id, title, config)
      else update(tab.id, { title, config })
    },

    close() {
      for (const { id } of state.read().tabs) {
        dropSession(id)
        displays.get(id)?.close()
      }
      displays.clear()
      state.change(() => ({ tabs: [], activeId: '' }))
    },
  }
}

export type Terminal = ReturnType<typeof openTerminal>

const confirmInsecureGateway = (gatewayUrl: string) =>
  confirmDialog({
    title: '登录信息会明文经过互联网',
    text: `网关 ${describeGateway(gatewayUrl)} 不在本机，也不在局域网，而且没有加密。密码和终端里的内容在路上都可能被人看到。最好换成 wss:// 地址。`,
    cancel: '先不连接',
    confirm: '仍然连接',
    danger: true,
  })
