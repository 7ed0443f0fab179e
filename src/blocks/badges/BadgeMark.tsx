import { type ComponentType, lazy, Suspense } from 'react'
import type { Badge } from '@/services/badges/badges'
import { drawnSize } from '@/ui/textSize'

/** The drawings load when the first of them is shown. Where they can't be fetched, the emoji stands in. */
const Emblem = lazy<ComponentType<{ badge: Badge }>>(async () => {
  try {
    return { default: (await import('./emblems/Emblem')).Emblem }
  } catch {
    return { default: ({ badge }) => badge.icon }
  }
})

/** The badge's emblem, or else its emoji. */
export const BadgeMark = ({ badge, size }: { badge: Badge; size: number }) => (
  <span
    aria-hidden
    className="grid flex-none place-items-center leading-none"
    style={{ minWidth: size, minHeight: size, fontSize: drawnSize(size * 0.72) }}
  >
    <Suspense>{badge.series === 'agent_chat' ? badge.icon : <Emblem badge={badge} />}</Suspense>
  </span>
)
