import { storedSettings } from '@/services/settings'
import { useStored } from '@/ui/hooks/useStored'
import { lazyPart } from '@/ui/lazyPart'

const ActiveConsole = lazyPart(async () => (await import('./ActiveConsole')).ActiveConsole, {
  opensAutomatically: true,
})

/** The log console for phones without developer tools. */
export function DebugConsole({ enabled }: { enabled?: boolean }) {
  const { debugEnabled } = useStored(storedSettings)
  if (!(enabled ?? debugEnabled)) return null
  return <ActiveConsole />
}
