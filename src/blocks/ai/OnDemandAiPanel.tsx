import type { ComponentProps } from 'react'
import { Button } from '@/ui/buttons'
import { AiPanel } from './AiPanel'

type OnDemandAiPanelProps = Pick<
  ComponentProps<typeof AiPanel>,
  'reading' | 'title' | 'waiting' | 'asksElsewhere' | 'children'
> & {
  askLabel: string
  /** Shown below the button. */
  note?: string
}

/** An AI answer that is generated only after a tap on a button. The children are hidden while it is generated. */
export function OnDemandAiPanel({ reading, askLabel, note, children, ...panel }: OnDemandAiPanelProps) {
  const { answer, status, ask } = reading
  if (answer === undefined && status === 'idle') {
    return (
      <div>
        <Button className="w-full" onClick={ask}>
          {askLabel}
        </Button>
        {note && <p className="mt-2 text-center text-faint text-label">{note}</p>}
      </div>
    )
  }
  // While waiting without a previous answer there is no text to show, only the line that names the current work.
  return (
    <AiPanel {...panel} reading={{ ...reading, showsText: status !== 'waiting' }} local="">
      {status !== 'waiting' && children}
    </AiPanel>
  )
}
