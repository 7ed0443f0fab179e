import { storedSettings } from '@/services/settings'
import { useStored } from '@/ui/hooks/useStored'
import { lazyPart } from '@/ui/lazyPart'

const ActiveConsole = lazyPart(async () => (await import('./ActiveConsole')).ActiveConsole, { unasked: true })

/** The log on the device itself. It is there, and loaded, only while debug mode is on. */
export function DebugConsole({ enabled }: { enabled?: boolean }) {
  const { debugEnabled } = useStored(storedSettings)
  if (!(enabled ?? debugEnabled)) return null
  return <ActiveConsole />
}
