import { type ComponentType, lazy, Suspense } from 'react'
import type { Badge } from '@/services/badges/badges'
import { drawnSize } from '@/ui/textSize'

/** The emblems are loaded when the first one is shown. If that fails, the emoji replaces them. */
const Emblem = lazy<ComponentType<{ badge: Badge }>>(async () => {
  try {
    return { default: (await import('./emblems/Emblem')).Emblem }
  } catch {
    return { default: ({ badge }) => badge.icon }
  }
})

const EMOJI_SCALE = 0.72

export const BadgeMark = ({ badge, size }: { badge: Badge; size: number }) => (
  <span
    aria-hidden
    className="grid flex-none place-items-center leading-none"
    style={{ minWidth: size, minHeight: size, fontSize: drawnSize(size * EMOJI_SCALE) }}
  >
    <Suspense>{badge.series === 'agent_chat' ? badge.icon : <Emblem badge={badge} />}</Suspense>
  </span>
)
