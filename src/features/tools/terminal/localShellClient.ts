import { getPlatform, isNativeShell } from '@/platform/shell'
import { type SshClient, SshEvents } from './sshClient'

const CLEAR_SCREEN = '\x1b[2J\x1b[H'

const COMMANDS: Readonly<Record<string, () => string>> = {
  help: () =>
    'Available commands: help, clear, date, whoami, version, status\nNote: This is a simulated local terminal. For full bash, please connect to a remote SSH server.',
  date: () => new Date().toString(),
  whoami: () => 'solvane-user',
  // A fixed text of the simulation, not the version of the app.
  version: () => 'Solvane v2.3.0 (Vite + Capacitor)',
  status: () => `Platform: ${getPlatform()}\nNative: ${isNativeShell()}`,
}

/** A simulated shell with a handful of commands. */
export class LocalShellClient extends SshEvents implements SshClient {
  private isConnected = false

  async connect() {
    this.isConnected = true
    this.emit('connect')
    this.emit('data', 'Solvane Local Terminal (Simulated)\nType "help" for available commands.\n')
  }

  send(text: string) {
    if (this.isConnected) this.emit('data', runCommand(text.trim()))
  }

  close() {
    this.isConnected = false
    this.emit('close')
  }
}

function runCommand(command: string): string {
  if (!command) return '\n'
  if (command === 'clear') return CLEAR_SCREEN
  const run = Object.hasOwn(COMMANDS, command) ? COMMANDS[command] : undefined
  return `\n${run ? run() : `sh: command not found: ${command}`}\n`
}
