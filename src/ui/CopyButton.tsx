import { Check, Copy } from 'lucide-react'
import { useEffect, useState } from 'react'
import { copyText } from '@/platform/clipboard'
import { Button } from './buttons'
import { announce } from './notices'

const CONFIRMATION_MS = 1200

type CopyButtonProps = { text: string | undefined; className?: string; label?: string }

/** Copies a text and confirms it for a moment. If copying fails, only the confirmation is missing. */
export function CopyButton({ text = '', className, label = '复制' }: CopyButtonProps) {
  const [copied, setCopied] = useState(false)
  useEffect(() => {
    if (!copied) return
    const timer = setTimeout(() => setCopied(false), CONFIRMATION_MS)
    return () => clearTimeout(timer)
  }, [copied])

  return (
    <Button
      kind="link"
      small
      icon={copied ? Check : Copy}
      className={className}
      onClick={async () => {
        const isCopied = await copyText(text)
        setCopied(isCopied)
        if (isCopied) announce('已复制')
      }}
    >
      {copied ? '已复制' : label}
    </Button>
  )
}
