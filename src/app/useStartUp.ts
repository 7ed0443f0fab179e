import { useEffect, useState } from 'react'
import { followBirthday, keepProfile } from '@/services/profile/profileStore'
import { keepSettings } from '@/services/settings'
import type { UpdateInfo } from '@/services/update/updateService'
import { onWindowEvent } from '@/services/windowEvents'
import { useToday } from '@/ui/hooks/useToday'
import { fetchParts } from '@/ui/lazyPart'
import type { NavigationAction } from './navigation/navigation'

/** Any feature may ask for a screen by a window event; what it sends is checked, since anything can send it. */
export function useOpenOverlayRequests(dispatch: (action: NavigationAction) => void) {
  useEffect(
    () =>
      onWindowEvent('solvane_open_overlay', (detail) => {
        const { id, params } = (detail ?? {}) as { id?: unknown; params?: unknown }
        if (typeof id !== 'string' || id === '') return
        dispatch(id === 'settings' ? { type: 'more', category: 'SETTINGS' } : { type: 'push', id, params })
      }),
    [dispatch],
  )
}

/** A phone that is only put aside must not show yesterday's age. */
export function useBirthday() {
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: it may be the birthday.
  useEffect(() => followBirthday(), [today])
}

/**
 * Copies the newest weight of the diary into the body record, which all other screens read. An entry for a later day
 * counts from that day on.
 */
export function useNewestWeight() {
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: each day may have a weight that was entered before it.
  useEffect(() => {
    // Not part of the first load.
    import('@/services/wellness/weightTrend').then(
      ({ takeNewestWeight }) => takeNewestWeight(),
      (error) => console.warn('The weight diary could not be loaded:', error),
    )
  }, [today])
}

const UPDATE_CHECK_MS = 5000

/** Looks for a newer build a while after the start, and again after the setting was changed. */
export function useUpdateCheck(enabled: boolean) {
  const [update, setUpdate] = useState<UpdateInfo>()
  useEffect(() => {
    let cancelled = false
    const timer = setTimeout(async () => {
      if (!enabled) return console.log('Auto update is disabled')
      const { UpdateService } = await import('@/services/update/updateService')
      const info = await UpdateService.checkUpdate()
      if (info && !cancelled) setUpdate(info)
    }, UPDATE_CHECK_MS)
    return () => {
      cancelled = true
      clearTimeout(timer)
    }
  }, [enabled])
  return { update, closeUpdate: () => setUpdate(undefined) }
}

const SERVICES_AGAIN_MS = 5000

/** What works unseen needs no place in the first load. */
async function startServices() {
  try {
    ;(await import('./backgroundServices')).startBackgroundServices()
  } catch (error) {
    console.warn('The services could not be fetched:', error)
    setTimeout(startServices, SERVICES_AGAIN_MS)
  }
}

/** What runs once, when the application starts, behind the splash. */
export function useStartUp() {
  useEffect(() => {
    keepSettings()
    keepProfile()
    // Web views throw stored data away when a phone runs low, unless they were asked to keep it.
    void navigator.storage?.persist?.()
    void startServices()
    void fetchParts()
  }, [])
}
