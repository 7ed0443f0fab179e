import { record, string } from 'valibot'
import { isMethodMissing, type SshPlugin } from '@/platform/sshPlugin'
import { storedValue } from '@/platform/storedValue'
import { confirmDialog } from '@/ui/notices'
import type { SshConnectionConfig } from './sshClient'

/** Fingerprints of the servers that the user trusts, by `host:port`; empty if the shell could not read it. */
export const knownHosts = storedValue<Readonly<Record<string, string>>>(
  'solvane_ssh_known_hosts_v1',
  record(string(), string()),
  () => ({}),
)

type Server = Pick<SshConnectionConfig, 'host' | 'port'>

/** Asks the user about an unknown or changed fingerprint, and rejects if they don't trust it. */
export async function verifyHostKey({ host, port }: Server, shown: string) {
  const server = `${host}:${port}`
  const known = knownHosts.read()[server]
  if (shown === known) return
  const isTrusted = await confirmDialog(describeTrustQuestion({ server, known, shown }))
  if (!isTrusted) throw new Error('服务器没有得到信任，没有发送登录信息。')
  // A shell that can't read fingerprints must not replace a trusted one.
  if (!shown && known) return
  await knownHosts.change((hosts) => ({ ...hosts, [server]: shown }))
}

/** Resolves to the fingerprint of a server, or to an empty string if the shell can't read fingerprints. */
export async function readHostKey(plugin: SshPlugin, { host: address, port }: Server): Promise<string> {
  try {
    const { hostKey } = await plugin.getHostKey({ address, port })
    if (!hostKey) throw new Error('服务器没有出示指纹。')
    return hostKey
  } catch (error) {
    if (isMethodMissing(error)) return ''
    throw error
  }
}

/** `known` is the trusted fingerprint, `shown` the one that the server presents now; empty if it can't be read. */
type Fingerprints = { server: string; known: string | undefined; shown: string }

function describeTrustQuestion({ server, known, shown }: Fingerprints): Parameters<typeof confirmDialog>[0] {
  if (!shown)
    return {
      title: '无法核对这台服务器',
      text: `手机应用的当前版本读不到 ${server} 的指纹，分不清对面是不是有人冒充。只在信得过的网络里继续。`,
      cancel: '先不连接',
      confirm: '仍然连接',
    }
  if (!known)
    return {
      title: '第一次连接这台服务器',
      text: `${server} 的指纹是\n${shown}\n\n和服务器管理员给的指纹对一对，一致再连接。登录信息在你同意之后才会发出。`,
      cancel: '先不连接',
      confirm: '信任并连接',
    }
  return {
    title: '服务器的指纹变了',
    text: `${server} 原来的指纹是\n${known}\n现在是\n${shown}\n\n可能是服务器重装过，也可能有人在冒充它。问清楚之前不要连接，否则密码会交到对方手里。`,
    cancel: '不连接',
    confirm: '重新信任',
    danger: true,
  }
}
