import { ChevronLeft, ChevronRight } from 'lucide-react'
import { useState } from 'react'
import { IconButton } from '@/ui/buttons'
import { useToday } from '@/ui/hooks/useToday'
import { getMonthKey, parseMonthKey, shiftMonth } from './months'

/** The month shown on a screen: follows the current one until the user selects another. */
export function useShownMonth() {
  const current = getMonthKey(useToday())
  const [chosen, setChosen] = useState<string>()
  const shown = chosen ?? current
  const step = (by: number) => {
    const next = shiftMonth(shown, by)
    setChosen(next === current ? undefined : next)
  }
  return { shown, step }
}

type MonthBarProps = { monthKey: string; onStep: (by: number) => void }

export function MonthBar({ monthKey, onStep }: MonthBarProps) {
  const { year, month } = parseMonthKey(monthKey)
  return (
    <div className="flex items-center">
      <h2 className="flex-1 font-display font-semibold text-heading" aria-live="polite">
        {year}年{month}月
      </h2>
      <IconButton icon={ChevronLeft} label="上个月" onClick={() => onStep(-1)} />
      <IconButton icon={ChevronRight} label="下个月" className="at-edge" onClick={() => onStep(1)} />
    </div>
  )
}
