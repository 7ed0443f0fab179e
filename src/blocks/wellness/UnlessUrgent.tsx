import type { ReactNode } from 'react'
import { useUrgentAdvice } from '@/services/wellness/useUrgentAdvice'
import { ErrorLine } from '@/ui/states'

/** Replaces its children, such as exercise tips, by urgent advice if the user's newest readings are critical. */
export function UnlessUrgent({ children }: { children: ReactNode }) {
  const advice = useUrgentAdvice()
  if (advice.length === 0) return children
  return advice.map(({ title, text }) => (
    <ErrorLine key={title} text={`${title}：${text}`} className="not-first:mt-3" />
  ))
}
