/** The common interface of all terminal sessions: native SSH, SSH through a gateway, and the simulated shell. */

export type SshConnectionConfig = {
  /** Only saved connections have an id. */
  id?: string
  name: string
  host: string
  port: number
  username: string
  password: string
  /** Used instead of the password. */
  privateKey: string
  lastUsedAt?: string
}

export const DEFAULT_TERMINAL_CONFIG: Readonly<SshConnectionConfig> = {
  name: '新终端',
  host: '',
  port: 22,
  username: '',
  password: '',
  privateKey: '',
}

/** Handlers of `data` receive a piece of output, those of `error` the error. */
export type SshEvent = 'connect' | 'data' | 'error' | 'close'
type Handler = (value?: unknown) => void

export interface SshClient extends SshEvents {
  connect(config: SshConnectionConfig): Promise<void>
  /** Sends a command. `text` has no line break: the gateway or the plugin adds it. */
  send(text: string): void
  close(): void
}

export class SshEvents {
  private readonly handlers = new Map<SshEvent, readonly Handler[]>()

  on(event: SshEvent, handler: Handler) {
    this.handlers.set(event, [...(this.handlers.get(event) ?? []), handler])
  }

  off(event: SshEvent, handler: Handler) {
    this.handlers.set(event, this.handlers.get(event)?.filter((other) => other !== handler) ?? [])
  }

  emit(event: SshEvent, value?: unknown) {
    for (const handler of this.handlers.get(event) ?? []) handler(value)
  }
}
