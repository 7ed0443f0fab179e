import { wait } from '@/utils/wait'

/**
 * How long the first write waits for another tab's reply. A suspended tab replies late, but reads our message before it
 * writes.
 */
const REPLY_TIMEOUT_MS = 500

type Message = 'opened' | 'present' | 'replaced' | { changed: string[] }

type TabListeners = {
  /** Another tab has saved these keys. */
  onChanged: (keys: readonly string[]) => void
  /** Another tab has replaced the whole store. */
  onReplaced: () => void
}

/**
 * Finds the other browser tabs that have the store open, and exchanges messages with them. `name` is that of the
 * channel and of the lock that each tab holds.
 */
export function connectTabs(name: string, { onChanged, onReplaced }: TabListeners) {
  const channel = new BroadcastChannel(name)
  const send = (message: Message) => channel.postMessage(message)
  let hasOthers = false
  let onReply = () => {}
  const replied = new Promise<void>((resolve) => {
    onReply = resolve
  })
  channel.onmessage = ({ data }: MessageEvent<Message>) => {
    if (data === 'replaced') return onReplaced()
    hasOthers = true
    if (data === 'opened') send('present')
    if (data === 'present') onReply()
    if (typeof data !== 'string') onChanged(data.changed)
  }
  send('opened')
  return {
    hasOthers: () => hasOthers,
    /** Resolves when another tab has replied, or after `REPLY_TIMEOUT_MS`. Without other tabs, resolves immediately. */
    async waitForReply() {
      try {
        holdTabLock(name)
        if ((await countTabLocks(name)) < 2) return
      } catch {
        // Without Web Locks, only messages reveal other tabs.
        return
      }
      hasOthers = true
      await Promise.race([replied, wait(REPLY_TIMEOUT_MS)])
    },
    sendChanged: (keys: string[]) => send({ changed: keys }),
    sendReplaced: () => send('replaced'),
  }
}

export type StoreTabs = ReturnType<typeof connectTabs>

/** Every tab holds one shared lock while it is open, so there are as many locks as tabs. */
function holdTabLock(name: string) {
  const untilClosed = () => new Promise(() => {})
  navigator.locks.request(name, { mode: 'shared' }, untilClosed).catch(() => {})
}

async function countTabLocks(name: string): Promise<number> {
  const { held = [], pending = [] } = await navigator.locks.query()
  return [...held, ...pending].filter((lock) => lock.name === name).length
}
