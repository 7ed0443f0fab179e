import { useRef, useState } from 'react'
import { useUnmount } from '@/ui/hooks/useUnmount'
import { ignoreSecondTap } from '@/ui/secondTap'
import type { Cricket } from './cricketRecords'
import { CATCH_COST } from './cricketRules'
import { playClick, playError, playHover, playSuccess } from './cricketSound'
import { adoptCaughtCricket, catchCricket, cyberCricketStore } from './cricketStore'
import { CRICKET_TEXTS, interpolate } from './cricketTexts'

export const SCAN_MS = 2000
/** How long the last message stays before the dialog closes. */
export const CLOSING_MS = 800

type CatchNews = {
  good: boolean
  message: string
  /** Caught, but neither adopted nor released yet. */
  cricket?: Cricket
  /** The last message before the dialog closes. */
  isLast?: boolean
}

/** The scan for a new cricket. It continues if its dialog is closed, and reopens the dialog with the result. */
export function useCatch() {
  const [isOpen, setIsOpen] = useState(false)
  const [isCatching, setIsCatching] = useState(false)
  const [news, setNews] = useState<CatchNews>()
  const scanTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const closeTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  // The user could no longer adopt the cricket, so the scan is cancelled. It costs credits only when it ends.
  useUnmount(() => clearTimeout(scanTimer.current))
  const readTexts = () => CRICKET_TEXTS[cyberCricketStore.read().language]

  const open = () => {
    clearTimeout(closeTimer.current)
    setNews(undefined)
    setIsOpen(true)
  }
  const close = () => setIsOpen(false)

  const startCatchScan = () => {
    if (cyberCricketStore.read().credits < CATCH_COST) {
      setNews({ good: false, message: interpolate(readTexts().NO_CREDITS, { cost: CATCH_COST }) })
      return
    }
    setIsCatching(true)
    setNews(undefined)
    playHover()
    scanTimer.current = setTimeout(finishScan, SCAN_MS)
  }
  const finishScan = () => {
    const result = catchCricket(CATCH_COST)
    setIsCatching(false)
    setIsOpen(true)
    // Other buttons appear under the finger, where a double tap would hit them.
    ignoreSecondTap()
    if (result.success) {
      const { cricket } = result
      playSuccess()
      setNews({ good: true, message: interpolate(readTexts().CAUGHT_NEW, { name: cricket.name }), cricket })
    } else {
      playError()
      setNews({ good: false, message: result.error })
    }
  }
  const showLastMessage = (text: string, { name }: Cricket) => {
    setNews({ good: true, message: interpolate(text, { name }), isLast: true })
    closeTimer.current = setTimeout(() => {
      setNews(undefined)
      close()
    }, CLOSING_MS)
  }
  const keep = (cricket: Cricket) => {
    adoptCaughtCricket(cricket)
    showLastMessage(readTexts().CATCH_KEEP_SUCCESS, cricket)
    playSuccess()
  }
  const release = (cricket: Cricket) => {
    showLastMessage(readTexts().CATCH_RELEASE_SUCCESS, cricket)
    playClick()
  }
  return { isOpen, isCatching, news, open, close, startCatchScan, keep, release }
}

export type Catch = ReturnType<typeof useCatch>
