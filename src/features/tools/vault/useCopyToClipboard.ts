import { useEffect, useState } from 'react'
import { copyText } from '@/platform/clipboard'

const MARK_MS = 2000

/** Copies the text of a record. After that, `copiedId` is the id of the record for two seconds. */
export function useCopyToClipboard() {
  const [copied, setCopied] = useState<{ id: string }>()
  useEffect(() => {
    if (!copied) return
    const timer = setTimeout(() => setCopied(undefined), MARK_MS)
    return () => clearTimeout(timer)
  }, [copied])
  const copy = async (id: string, text: string) => {
    if (await copyText(text)) setCopied({ id })
  }
  return { copiedId: copied?.id, copy }
}
