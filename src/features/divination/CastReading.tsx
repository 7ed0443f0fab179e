import type { ComponentProps } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { Button } from '@/ui/buttons'

/** The AI reading of a cast. If it is missing, as in the record of an offline cast, a button requests it. */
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
