import { lazyPart } from '@/ui/lazyPart'

const ActiveConsole = lazyPart(async () => (await import('./ActiveConsole')).ActiveConsole, {
  opensAutomatically: true,
})

/** The log console for phones without developer tools. */
export const DebugConsole = ({ enabled }: { enabled: boolean }) => enabled && <ActiveConsole />
