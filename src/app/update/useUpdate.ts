import { useEffect, useState } from 'react'
import { describeFailure } from '@/services/failures'
import {
  DOWNLOAD_FINISHED,
  type DownloadProgress,
  type UpdateInfo,
  UpdateService,
} from '@/services/update/updateService'

type UpdateState = 'idle' | 'downloading' | 'installing' | 'error'

/** Starts an update, and shows its download progress from the events of the native installer. */
export function useUpdate(info: UpdateInfo, onLeave: () => void) {
  const [state, setState] = useState<UpdateState>('idle')
  const [progress, setProgress] = useState<DownloadProgress>()
  const [error, setError] = useState('')

  useEffect(() => {
    const subscription = UpdateService.addProgressListener((event) => {
      // Without a known size, there is no percentage to show.
      if (event.total > 0) setProgress(event)
      if (event.status === DOWNLOAD_FINISHED) setState('installing')
    })
    return () => {
      subscription.remove()
      UpdateService.removeAllListeners()
    }
  }, [])

  // If the user returns from the installer, they have cancelled it: a finished one would have restarted the app.
  useEffect(() => {
    const onReturn = () => {
      if (!document.hidden) setState((current) => (current === 'installing' ? 'idle' : current))
    }
    document.addEventListener('visibilitychange', onReturn)
    addEventListener('focus', onReturn)
    return () => {
      document.removeEventListener('visibilitychange', onReturn)
      removeEventListener('focus', onReturn)
    }
  }, [])

  const start = async () => {
    setState('downloading')
    setProgress(undefined)
    try {
      if ((await UpdateService.performUpdate(info)) === 'browser') onLeave()
    } catch (failure) {
      setError(describeFailure(failure, '启动下载失败，请稍后重试'))
      setState('error')
    }
  }
  return { state, progress, error, start }
}
