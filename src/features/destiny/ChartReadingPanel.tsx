import type { ComponentProps } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import { Button } from '@/ui/buttons'

type ChartReadingPanelProps = Omit<ComponentProps<typeof AiPanel>, 'asksElsewhere' | 'children'> & { askLabel: string }

/** Shows the AI reading of a chart. If there is none, a button below the local text requests it. */
export function ChartReadingPanel({ askLabel, ...panel }: ChartReadingPanelProps) {
  const { answer, status, ask } = panel.reading
  const isMissing = answer === undefined && status !== 'waiting'
  return (
    <div className="mt-section">
      <AiPanel {...panel} asksElsewhere={isMissing}>
        {isMissing && (
          <Button small className="mt-3" onClick={ask}>
            {askLabel}
          </Button>
        )}
      </AiPanel>
    </div>
  )
}
