import { useEffect, useState } from 'react'
import {
  computeDailyYiJi,
  type DailyYiJi,
  type DailyYiJiRequest,
  getDefaultDailyYiJi,
  readDailyYiJiCache,
  writeDailyYiJiCache,
} from '@/services/day/yiJi'
import { getMorningMeasurements } from '@/services/wellness/measurements'

/**
 * What the day favours and what it does not. The day's kept lists show at once; without them a default stands in while
 * they are computed. A result for a day that is over is neither shown nor kept.
 */
export function useDailyYiJi(dateKey: string, pillars: [string, string, string, string]): DailyYiJi {
  const [year, month, day] = pillars
  const signature = [year, month, day].join('|')
  const request: DailyYiJiRequest = { dateKey, dayPillar: day, pillars, signature }
  const [shown, setShown] = useState(() => readDailyYiJiCache(dateKey) ?? getDefaultDailyYiJi(request))

  // biome-ignore lint/correctness/useExhaustiveDependencies: the day and its pillars decide the rest of the request.
  useEffect(() => {
    const kept = readDailyYiJiCache(dateKey)
    if (kept?.meta.signature === signature) {
      setShown(kept)
      return
    }
    let superseded = false
    setShown(getDefaultDailyYiJi(request))
    void computeDailyYiJi({ ...request, physioMetrics: getMorningMeasurements(new Date()) }).then((computed) => {
      if (superseded) return
      setShown(computed)
      writeDailyYiJiCache(computed)
    })
    return () => {
      superseded = true
    }
  }, [dateKey, signature])
  return shown
}
