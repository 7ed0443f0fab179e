import { useEffect, useState } from 'react'
import { restoreProfileFromJson } from '@/services/backup/profileFile'
import { describeFailure } from '@/services/failures'
import { flushProfile } from '@/services/profile/profileStore'
import type { UpdateProfile } from '@/services/profile/userProfile'

const NOTICE_MS = 3500

/** State of the restore dialog and its notice. The typed text stays when the dialog closes, until it is restored. */
export function useRestore(onUpdateProfile: UpdateProfile | undefined) {
  const [isOpen, setOpen] = useState(false)
  const [text, setText] = useState('')
  const [notice, setNotice] = useState('')
  useEffect(() => {
    if (!notice) return
    const timer = setTimeout(() => setNotice(''), NOTICE_MS)
    return () => clearTimeout(timer)
  }, [notice])

  const onRestore = async () => {
    try {
      const count = restoreProfileFromJson(text, onUpdateProfile)
      if (!(await flushProfile())) return '资料已经更新，但还没有保存到这台设备上。'
      setNotice(`用户数据已还原：更新 ${count} 项（头像/背景图已自动忽略）。`)
      setText('')
      return true
    } catch (failure) {
      return describeFailure(failure)
    }
  }
  const open = () => setOpen(true)
  const dialog = isOpen ? { text, onChange: setText, onRestore, onClose: () => setOpen(false) } : undefined
  return { notice, open, dialog }
}
