import { useEffect, useState } from 'react'
import { saveMigratedProfile, updateAge } from '@/services/profile/profileStore'
import { saveMigratedSettings } from '@/services/settings'
import type { UpdateInfo } from '@/services/update/updateService'
import { onWindowEvent } from '@/services/windowEvents'
import { useToday } from '@/ui/hooks/useToday'
import { fetchParts } from '@/ui/lazyPart'
import type { NavigationAction } from './navigation/navigation'

/** Opens the screens that features request by a window event. Any script can send one, so its detail is validated. */
export function useOpenOverlayRequests(dispatch: (action: NavigationAction) => void) {
  useEffect(
    () =>
      onWindowEvent('solvane_open_overlay', (detail) => {
        const { id, params } = (detail ?? {}) as { id?: unknown; params?: unknown }
        if (typeof id !== 'string' || id === '') return
        dispatch(id === 'settings' ? { type: 'userPage', page: 'SETTINGS' } : { type: 'push', id, params })
      }),
    [dispatch],
  )
}

/** Updates the user's age on their birthday, even if the app has been open since the day before. */
export function useAgeUpdates() {
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: each new day may be the birthday.
  useEffect(() => updateAge(), [today])
}

/**
 * Copies the newest weight of the diary to the body metrics, which all other screens read. An entry for a later day
 * counts from that day on.
 */
export function useWeightUpdates() {
  const today = useToday()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a weight may have been entered in advance for the new day.
  useEffect(() => {
    // Imported here to keep the diary out of the first load.
    import('@/services/wellness/weightTrend').then(
      ({ copyNewestWeight }) => copyNewestWeight(),
      (error) => console.warn('The weight diary could not be loaded:', error),
    )
  }, [today])
}

const UPDATE_CHECK_DELAY_MS = 5000

/** Checks for a newer version five seconds after the start, and again when the setting changes. */
export function useUpdateCheck(enabled: boolean) {
  const [update, setUpdate] = useState<UpdateInfo>()
  useEffect(() => {
    let cancelled = false
    const timer = setTimeout(async () => {
      // For the debug console, which shows all output.
      if (!enabled) return console.log('Auto update is disabled')
      const info = await findUpdate()
      if (info && !cancelled) setUpdate(info)
    }, UPDATE_CHECK_DELAY_MS)
    return () => {
      cancelled = true
      clearTimeout(timer)
    }
  }, [enabled])
  return { update, closeUpdate: () => setUpdate(undefined) }
}

async function findUpdate() {
  try {
    const { UpdateService } = await import('@/services/update/updateService')
    return await UpdateService.checkUpdate()
  } catch (error) {
    console.warn('The update check could not be loaded:', error)
    return undefined
  }
}

const SERVICES_RETRY_MS = 5000

/** Imported separately to keep these services out of the first load; retried if loading them fails. */
function startServices() {
  import('./backgroundServices').then(
    ({ startBackgroundServices }) => startBackgroundServices(),
    (error) => {
      console.warn('The background services could not be loaded:', error)
      setTimeout(startServices, SERVICES_RETRY_MS)
    },
  )
}

/** Runs once at startup, behind the splash screen. */
export function useStartUp() {
  useEffect(() => {
    saveMigratedSettings()
    saveMigratedProfile()
    // Without this request, web views may delete stored data when the phone runs out of space.
    void navigator.storage?.persist?.()
    startServices()
    void fetchParts()
  }, [])
}
