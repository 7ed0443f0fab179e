import { getSshPlugin, type SshPlugin } from '@/platform/sshPlugin'
import { readHostKey, verifyHostKey } from './hostKeys'
import { type SshClient, type SshConnectionConfig, SshEvents } from './sshClient'

const KEEP_ALIVE_MS = 20_000
/** The plugin sends an SSH keep-alive message instead of this character. */
const NUL = '\0'

/** An SSH session through the plugin of the native shell. */
export class NativeSshClient extends SshEvents implements SshClient {
  private readonly plugin = getSshPlugin()
  private channel: unknown
  private keepAlive?: ReturnType<typeof setInterval>
  private isClosed = false

  async connect(config: SshConnectionConfig) {
    const { plugin } = this
    if (!plugin) throw new Error('SSH Plugin not available')
    const { host, port, username } = config
    console.log('Connecting via native SSH plugin...', { host, port, username })
    try {
      await this.openShell(plugin, config)
      console.log('Shell started successfully')
      this.startKeepAlive(plugin)
      this.emit('connect')
    } catch (error) {
      console.error('SSH connection failed:', error)
      clearInterval(this.keepAlive)
      this.emit('error', error)
      throw error
    }
  }

  private async openShell(plugin: SshPlugin, config: SshConnectionConfig) {
    const hostKey = await readHostKey(plugin, config)
    this.throwIfClosed()
    await verifyHostKey(config, hostKey)
    this.throwIfClosed()
    const session = await startSession(plugin, config, hostKey || undefined)
    console.log('Session established:', session)
    const { id: channel } = await plugin.newChannel({ session })
    console.log('Channel opened:', channel)
    // If the client was closed meanwhile, `close` didn't know this channel yet.
    if (this.isClosed) await plugin.closeChannel({ channel })
    this.throwIfClosed()
    this.channel = channel
    await plugin.startShell({ channel }, (output, failure) => this.receive(output, failure))
    this.throwIfClosed()
  }

  /** Called after each step of connecting, as the client may have been closed meanwhile. */
  private throwIfClosed() {
    if (this.isClosed) throw new Error('连接已取消。')
  }

  private receive(output: unknown, failure: unknown) {
    if (failure) {
      console.error('SSH shell error:', failure)
      clearInterval(this.keepAlive)
      this.emit('error', failure)
      return
    }
    // The plugin sends the text itself, or an object with it.
    const text = typeof output === 'string' ? output : (output as { data?: unknown } | null | undefined)?.data
    if (text) this.emit('data', text)
  }

  private startKeepAlive(plugin: SshPlugin) {
    clearInterval(this.keepAlive)
    this.keepAlive = setInterval(async () => {
      try {
        await plugin.writeToChannel({ channel: this.channel, s: NUL })
      } catch (error) {
        console.error('Keep-alive failed:', error)
        clearInterval(this.keepAlive)
      }
    }, KEEP_ALIVE_MS)
  }

  async send(text: string) {
    if (this.channel === undefined) return
    try {
      await this.plugin?.writeToChannel({ channel: this.channel, s: text })
    } catch (error) {
      console.error('Failed to write to SSH channel:', error)
      this.emit('error', error)
    }
  }

  async close() {
    this.isClosed = true
    clearInterval(this.keepAlive)
    try {
      if (this.channel !== undefined) await this.plugin?.closeChannel({ channel: this.channel })
    } catch (error) {
      console.error('Failed to close SSH channel:', error)
    }
    this.emit('close')
  }
}

/** Logs in, and resolves to the handle of the session, which the plugin may wrap in an object. */
async function startSession(plugin: SshPlugin, config: SshConnectionConfig, hostKey: string | undefined) {
  const { host: address, port, username, password, privateKey } = config
  const login = { address, port, username, hostKey }
  const started = privateKey
    ? await plugin.startSessionByKey({ ...login, tag: privateKey })
    : await plugin.startSessionByPasswd({ ...login, password })
  return (started as { session?: unknown } | undefined)?.session ?? started
}
