import { Activity, type ReactNode, useEffect, useState } from 'react'
import { ScreenCoverContext, useScreenCover } from '@/ui/hooks/useUnmount'
import { afterNextPaint } from '@/ui/nextPaint'

type CoveredProps = { covered: boolean; children: ReactNode }

/**
 * Hides a screen that another one covers; its state, input and scroll position stay. When it is uncovered, it appears
 * without a transition: only screens that open have one.
 */
export function Covered({ covered, children }: CoveredProps) {
  const cover = useScreenCover(covered)
  const [wasCovered, setWasCovered] = useState(covered)
  const [returning, setReturning] = useState(false)
  if (covered !== wasCovered) {
    setWasCovered(covered)
    setReturning(!covered)
  }
  useEffect(() => (returning ? afterNextPaint(() => setReturning(false)) : undefined), [returning])
  return (
    <ScreenCoverContext value={cover}>
      <Activity mode={covered ? 'hidden' : 'visible'}>
        <div className="contents" data-returning={returning || undefined}>
          {children}
        </div>
      </Activity>
    </ScreenCoverContext>
  )
}
