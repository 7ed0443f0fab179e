import { useEffect, useEffectEvent, useState } from 'react'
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
 * The day's favourable (宜) and unfavourable (忌) activities: cached ones, or defaults while new ones are computed.
 * Results that arrive after the day has ended are discarded.
 */
export function useDailyYiJi(dateKey: string, pillars: [string, string, string, string]): DailyYiJi {
  const [year, month, day] = pillars
  // Without the hour pillar, which is always that of noon.
  const signature = [year, month, day].join('|')
  const request: DailyYiJiRequest = { dateKey, dayPillar: day, pillars, signature }
  // At first, this may be a cached result of other pillars, which the effect below replaces.
  const [shown, setShown] = useState(() => readDailyYiJiCache(dateKey) ?? getDefaultDailyYiJi(request))

  const showDefault = useEffectEvent(() => setShown(getDefaultDailyYiJi(request)))
  const compute = useEffectEvent(() =>
    computeDailyYiJi({ ...request, physioMetrics: getMorningMeasurements(new Date()) }),
  )
  useEffect(() => {
    const cached = readDailyYiJiCache(dateKey)
    if (cached?.meta.signature === signature) {
      setShown(cached)
      return
    }
    let superseded = false
    showDefault()
    void compute().then((computed) => {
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
