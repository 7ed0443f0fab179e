import { createHash } from 'node:crypto'
import { StringDecoder } from 'node:string_decoder'
import { Client } from 'ssh2'

const KEEP_ALIVE_MS = 20_000
const CONNECT_TIMEOUT_MS = 20_000
const TERMINAL = { term: 'xterm-256color', cols: 80, rows: 24 }

/**
 * Handles one WebSocket and its SSH session. First reads the server's fingerprint over a separate connection: only a
 * trusted server receives the login. Errors are shown in the terminal, and nothing is logged, as messages contain
 * passwords.
 */
export function openSession(socket, knownHosts) {
  const sendLine = (text) => {
    if (socket.readyState === socket.OPEN) socket.send(`${text}\r\n`)
  }
  const rejectCommand = () => sendLine('还没有登录服务器，命令未发送。')
  let handleCommand = rejectCommand
  let client
  const closeWithMessage = (text) => {
    sendLine(text)
    socket.close()
  }
  /** Opens a new SSH connection. Any error ends the session. */
  const connect = (options) => {
    client = new Client()
    client.on('error', ({ level, message }) =>
      closeWithMessage(`连接失败：${level === 'client-authentication' ? '用户名、密码或私钥不对。' : message}`),
    )
    client.on('close', () => socket.close())
    client.connect({ readyTimeout: CONNECT_TIMEOUT_MS, keepaliveInterval: KEEP_ALIVE_MS, ...options })
    return client
  }

  /** Logs in to a trusted server. An unknown one becomes trusted if the user types "yes". */
  const start = async (config) => {
    const { host, port, username } = config
    const server = `${host}:${port}`
    const fingerprint = await readFingerprint({ host, port, username }, (reader) => {
      // So that this connection also ends if the page disconnects.
      client = reader
    })
    const known = knownHosts.find(server)
    if (known === fingerprint) return logIn(config, fingerprint)
    if (known !== undefined) {
      return closeWithMessage(
        `${server} 的指纹变了，没有发送登录信息。\r\n原来：${known}\r\n现在：${fingerprint}\r\n可能有人在冒充这台服务器。确认它确实换过密钥后，从网关电脑上的 ${knownHosts.file} 里删掉原来的指纹，再重新连接。`,
      )
    }
    sendLine(`第一次连接 ${server}，它的指纹是\r\n${fingerprint}\r\n核对无误请输入 yes，其他回答会取消连接。`)
    handleCommand = (answer) => {
      handleCommand = rejectCommand
      if (answer.trim() !== 'yes') return closeWithMessage('已取消，没有发送登录信息。')
      knownHosts.trust(server, fingerprint)
      logIn(config, fingerprint)
    }
  }

  const logIn = ({ host, port, username, password, privateKey }, fingerprint) => {
    if (socket.readyState !== socket.OPEN) return
    const credentials = privateKey ? { privateKey } : { password, tryKeyboard: true }
    const hostVerifier = (key) => fingerprintOf(key) === fingerprint
    connect({ host, port, username, hostVerifier, ...credentials })
      .on('keyboard-interactive', (_name, _instructions, _language, prompts, answer) =>
        // Many servers ask for the password this way. With `echo`, they ask for something that isn't secret.
        answer(prompts.map(({ echo }) => (echo ? '' : password))),
      )
      .on('ready', openShell)
  }

  const openShell = () =>
    client.shell(TERMINAL, (error, shell) => {
      if (error) return closeWithMessage(`打不开终端：${error.message}`)
      handleCommand = (command) => shell.write(`${command}\n`)
      for (const output of [shell, shell.stderr]) {
        const decoder = new StringDecoder('utf8')
        output.on('data', (chunk) => {
          const text = decoder.write(chunk)
          if (!text || socket.readyState !== socket.OPEN) return
          // Backpressure: reads on only once this text has been sent.
          output.pause()
          socket.send(text, () => output.resume())
        })
      }
      shell.on('close', () => client.end())
    })

  socket.on('error', () => socket.terminate())
  socket.on('close', () => client?.destroy())
  socket.on('message', async (data) => {
    try {
      const { type, payload } = JSON.parse(data)
      if (type === 'command') handleCommand(String(payload))
      // A WebSocket carries only one session, so further requests to connect are ignored.
      if (type === 'connect' && !client) await start(parseConfig(payload))
    } catch (error) {
      closeWithMessage(`连接失败：${error.message}`)
    }
  })
}

function parseConfig({ host, port, username, password, privateKey }) {
  if (!host || !username) throw new Error('请先填写主机地址和用户名')
  const text = (value) => (typeof value === 'string' ? value : '')
  return {
    host: text(host),
    port: Number(port) || 22,
    username: text(username),
    password: text(password),
    privateKey: text(privateKey),
  }
}

const fingerprintOf = (key) => `SHA256:${createHash('sha256').update(key).digest('base64').replace(/=+$/, '')}`

/** Rejects the server as soon as it has sent its key, so that it never receives a login. */
const readFingerprint = (server, onOpen) =>
  new Promise((resolve, reject) => {
    const reader = new Client()
    onOpen(reader)
    const hostVerifier = (key) => {
      resolve(fingerprintOf(key))
      return false
    }
    reader.on('error', reject)
    reader.on('close', () => reject(new Error('服务器断开了连接')))
    reader.connect({ ...server, readyTimeout: CONNECT_TIMEOUT_MS, hostVerifier })
  })
