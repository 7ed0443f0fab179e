import type { ComponentProps } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { Button } from '@/ui/buttons'

/** The reading of a cast. Where none came, as in an earlier record, one tap asks for it. */
export function CastReading({ reading, children, ...panel }: ComponentProps<typeof AiPanel>) {
  const isMissing = reading.status === 'idle' && reading.answer === undefined
  return (
    <AiPanel {...panel} reading={reading} asksElsewhere={isMissing || panel.asksElsewhere}>
      {isMissing && (
        <Button small className="mt-3" onClick={reading.ask}>
          获取洞察
        </Button>
      )}
      {children}
    </AiPanel>
  )
}
