import { isNativeShell } from '@/platform/shell'
import { GatewaySshClient } from './gatewaySshClient'
import { LocalShellClient } from './localShellClient'
import { NativeSshClient } from './nativeSshClient'
import type { SshClient } from './sshClient'

/** The URL is only used for `ssh` in a browser. */
export function createSshClient(gatewayUrl: string, mode: 'ssh' | 'local' = 'ssh'): SshClient {
  if (mode === 'local') return new LocalShellClient()
  if (isNativeShell()) {
    console.log('Using Native SSH Client')
    return new NativeSshClient()
  }
  console.log('Using WebSocket SSH Client')
  return new GatewaySshClient(gatewayUrl)
}
