/** One session of a terminal tab, whatever carries it. */

export type SshConnectionConfig = {
  /** Only a saved connection has one. */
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

/** `data` comes with a piece of output, `error` with what went wrong. */
export type SshEvent = 'connect' | 'data' | 'error' | 'close'
type Handler = (value?: unknown) => void

export interface SshClient extends SshEvents {
  connect(config: SshConnectionConfig): Promise<void>
  /** Hands over one command, without a line end. */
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
