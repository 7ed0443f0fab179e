import { useEffect, useState } from 'react'
import { copyText } from '@/platform/clipboard'
import { announce } from '@/ui/notices'

const COPIED_SHOWN_MS = 2000

/** Copies the text of a record. After that, `copiedId` is the id of the record for two seconds. */
export function useCopyToClipboard() {
  // An object, so that copying the same record again restarts the two seconds.
  const [copied, setCopied] = useState<{ id: string }>()
  useEffect(() => {
    if (!copied) return
    const timer = setTimeout(() => setCopied(undefined), COPIED_SHOWN_MS)
    return () => clearTimeout(timer)
  }, [copied])
  const copy = async (id: string, text: string) => {
    if (!(await copyText(text))) return
    setCopied({ id })
    announce('已复制')
  }
  return { copiedId: copied?.id, copy }
}
