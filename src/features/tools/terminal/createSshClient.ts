import { isNativeShell } from '@/platform/shell'
import { GatewaySshClient } from './gatewaySshClient'
import { LocalShellClient } from './localShellClient'
import { NativeSshClient } from './nativeSshClient'
import type { SshClient } from './sshClient'

/** Only the gateway client uses the address. In a browser, always pass one for `ssh`. */
export function createSshClient(gatewayUrl = '', mode: 'ssh' | 'local' = 'ssh'): SshClient {
  if (mode === 'local') return new LocalShellClient()
  if (isNativeShell()) {
    console.log('Using Native SSH Client')
    return new NativeSshClient()
  }
  console.log('Using WebSocket SSH Client')
  return new GatewaySshClient(gatewayUrl)
}
