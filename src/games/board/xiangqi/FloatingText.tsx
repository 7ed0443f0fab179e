import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { prefersReducedMotion } from '@/ui/reducedMotion'

type FloatingTextProps = { ms: number; className?: string; children: ReactNode }

const RISE: Keyframe[] = [
  { opacity: 0, transform: 'translateY(10px) scale(0.94)' },
  { opacity: 1, transform: 'scale(1.02)', offset: 0.2 },
  { opacity: 1, transform: 'scale(1.02)', offset: 0.7 },
  { opacity: 0, transform: 'scale(0.98)' },
]
const STILL: Keyframe[] = [{ opacity: 1 }, { opacity: 1 }]

/** Text that appears over the board and disappears after `ms`. */
export function FloatingText({ ms, className = '', children }: FloatingTextProps) {
  const text = useRef<HTMLSpanElement>(null)
  const [isVisible, setIsVisible] = useState(true)
  useLayoutEffect(() => {
    // The text may have disappeared: React runs this again when a screen that covered this one closes.
    if (!text.current) return
    const animation = text.current.animate(prefersReducedMotion() ? STILL : RISE, ms)
    animation.onfinish = () => setIsVisible(false)
    return () => animation.cancel()
  }, [ms])
  return (
    isVisible && (
      <span
        ref={text}
        className={`pointer-events-none rounded-control bg-ground/85 font-display font-semibold ${className}`}
      >
        {children}
      </span>
    )
  )
}
