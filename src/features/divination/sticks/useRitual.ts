import { useState } from 'react'
import { reportBadgeAction } from '@/services/windowEvents'
import { ignoreSecondTap } from '@/ui/secondTap'
import { type CupThrowResult, dropCups, recordCupThrow } from './cupThrows'
import { drawFortuneStick, type FortuneStick } from './fortuneSticks'

const SHAKE_MS = 1500
const THROW_MS = 1200

/**
 * State and actions of the three steps: question, stick, cups. If the screen closes during a draw or a throw, it is
 * still completed: the draw counts for its badge, and the throw is saved in the history.
 */
export function useRitual(question: string, onConfirmed: () => void) {
  const [isPrayed, setIsPrayed] = useState(false)
  const [stick, setStick] = useState<FortuneStick>()
  const [result, setResult] = useState<CupThrowResult>()
  const [busy, setBusy] = useState(false)

  const after = (delay: number, finish: () => void) => {
    if (busy) return
    setBusy(true)
    setTimeout(() => {
      finish()
      setBusy(false)
    }, delay)
  }
  return {
    step: stick ? 2 : isPrayed ? 1 : 0,
    stick,
    result,
    busy,
    pray: () => {
      ignoreSecondTap()
      setIsPrayed(true)
    },
    drawStick: () =>
      after(SHAKE_MS, () => {
        setStick(drawFortuneStick())
        reportBadgeAction('draw_good_luck_sign')
      }),
    throwCups: (stick: FortuneStick) =>
      after(THROW_MS, () => {
        const thrown = recordCupThrow(dropCups(), question, stick)
        setResult(thrown)
        if (thrown.result === '圣杯') onConfirmed()
      }),
    pickUpCups: () => {
      ignoreSecondTap()
      setResult(undefined)
    },
    restart: () => {
      ignoreSecondTap()
      setIsPrayed(false)
      setStick(undefined)
      setResult(undefined)
    },
  }
}
