import type { ReactNode } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { Button } from '@/ui/buttons'
import type { MayaReading } from '../useMayaReading'

type MayaPanelProps = {
  title: string
  subtitle?: string
  reading: MayaReading
  /** Shown while there is no reading. */
  hint?: string
  children?: ReactNode
}

/** Shows the AI reading, which all tabs share. */
export const MayaPanel = ({ title, subtitle, reading, hint = '', children }: MayaPanelProps) => (
  <AiPanel
    title={title}
    subtitle={subtitle}
    reading={reading.aiAnswer}
    local={reading.notice ?? hint}
    waiting="正在解读玛雅能量..."
    fallback="抱歉，AI 暂时无法连接。你可以先根据页面信息自我感悟。"
    asksElsewhere
  >
    {children}
  </AiPanel>
)

type AskButtonProps = { reading: MayaReading; onAsk: () => void }

/** For the heading of a section. */
export const AskButton = ({ reading, onAsk }: AskButtonProps) => (
  <Button kind="link" busy={reading.isBusy} onClick={onAsk}>
    AI解读
  </Button>
)
