import { useEffect, useState } from 'react'
import { copyText } from '@/platform/clipboard'

const MARK_MS = 2000

/** Copies a text, and marks for a moment the record that it belongs to, once it is on the clipboard. */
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
