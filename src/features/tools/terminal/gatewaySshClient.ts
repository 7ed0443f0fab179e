import { describeGateway } from './gateway'
import { type SshClient, type SshConnectionConfig, SshEvents } from './sshClient'

const HEARTBEAT_MS = 30_000

/** Browsers also accept relative URLs, such as `/api`, which could send a login to the wrong server. */
export const isGatewayAddress = (address: string) => /^wss?:\/\/[^/]/i.test(address) && URL.canParse(address)

/** An SSH session through a WebSocket gateway. `connect` resolves before the gateway has reached the server. */
export class GatewaySshClient extends SshEvents implements SshClient {
  private socket?: WebSocket
  private heartbeat?: ReturnType<typeof setInterval>

  constructor(private readonly address: string) {
    super()
  }

  async connect(config: SshConnectionConfig) {
    if (!isGatewayAddress(this.address)) throw new Error('网关地址不完整，要以 ws:// 或 wss:// 开头。')
    const socket = new WebSocket(this.address)
    this.socket = socket
    await new Promise<void>((resolve, reject) => {
      socket.onopen = () => {
        this.emit('connect')
        this.post({ type: 'connect', payload: config })
        this.startHeartbeat()
        resolve()
      }
      socket.onmessage = ({ data }) => this.emit('data', data)
      socket.onerror = () => {
        const failure = new Error(`连接不上网关 ${describeGateway(this.address)}`)
        this.emit('error', failure)
        reject(failure)
      }
      socket.onclose = () => {
        clearInterval(this.heartbeat)
        this.emit('close')
      }
    })
  }

  send(text: string) {
    this.post({ type: 'command', payload: text })
  }

  close() {
    clearInterval(this.heartbeat)
    this.socket?.close()
  }

  private startHeartbeat() {
    clearInterval(this.heartbeat)
    this.heartbeat = setInterval(() => this.post({ type: 'heartbeat', timestamp: Date.now() }), HEARTBEAT_MS)
  }

  private post(message: { type: string; payload?: unknown; timestamp?: number }) {
    if (this.socket?.readyState === WebSocket.OPEN) this.socket.send(JSON.stringify(message))
  }
}
