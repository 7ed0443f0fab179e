import { shellPlugin } from './shell'

type Login = { address: string; port: number; username: string; hostKey?: string }

/** SSH sessions through the native shell. Its session and channel handles are opaque. */
export interface SshPlugin {
  /** Reads the fingerprint of a server without a login. */
  getHostKey(options: { address: string; port: number }): Promise<{ hostKey: string }>
  /** `tag` holds the private key. */
  startSessionByKey(options: Login & { tag: string }): Promise<unknown>
  startSessionByPasswd(options: Login & { password: string }): Promise<unknown>
  newChannel(options: { session: unknown }): Promise<{ id: unknown }>
  startShell(options: { channel: unknown }, onOutput: (output: unknown, failure?: unknown) => void): Promise<unknown>
  writeToChannel(options: { channel: unknown; s: string }): Promise<unknown>
  closeChannel(options: { channel: unknown }): Promise<unknown>
}

export const getSshPlugin = () => shellPlugin<SshPlugin>('SSH')

/** Whether a call failed because the plugin lacks the method. */
export const isMethodMissing = (error: unknown) => (error as { code?: unknown } | undefined)?.code === 'UNIMPLEMENTED'
