import type { ReactNode } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { Button } from '@/ui/buttons'
import type { MayaReading } from '../useMayaReading'

type MayaPanelProps = {
  title: string
  subtitle?: string
  reading: MayaReading
  /** What a tap brings, while there is nothing yet. */
  hint?: string
  children?: ReactNode
}

/** The page's reading, as each tab shows it. */
export const MayaPanel = ({ title, subtitle, reading, hint = '', children }: MayaPanelProps) => (
  <AiPanel
    title={title}
    subtitle={subtitle}
    reading={reading.reading}
    local={reading.notice ?? hint}
    waiting="正在解读玛雅能量..."
    otherwise="抱歉，AI 暂时无法连接。你可以先根据页面信息自我感悟。"
    asksElsewhere
  >
    {children}
  </AiPanel>
)

type AskButtonProps = { reading: MayaReading; onAsk: () => void }

/** Stands beside the title of what it explains. */
export const AskButton = ({ reading, onAsk }: AskButtonProps) => (
  <Button kind="link" busy={reading.isBusy} onClick={onAsk}>
    AI解读
  </Button>
)
