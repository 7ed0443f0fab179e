import type { ReactNode } from 'react'
import { useUrgentAdvice } from '@/services/wellness/useUrgentAdvice'
import { ErrorLine } from '@/ui/states'

/** Whoever needs a doctor is not sent out to move: what the newest readings call for stands in place of such words. */
export function UnlessUrgent({ children }: { children: ReactNode }) {
  const advice = useUrgentAdvice()
  if (advice.length === 0) return children
  return advice.map(({ title, text }) => (
    <ErrorLine key={title} text={`${title}：${text}`} className="not-first:mt-3" />
  ))
}
