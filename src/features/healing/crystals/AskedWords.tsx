import type { ReactNode } from 'react'
import { AiPanel } from '@/blocks/ai/AiPanel'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { Button } from '@/ui/buttons'

type AskedWordsProps = {
  reading: AiAnswer<string>
  title: string
  askLabel: string
  waiting: string
  /** Stands by the button that asks. */
  note?: string
  /** A button of its own to ask again. */
  again?: string
}

/** Words that a model writes once somebody asks for them. */
export function AskedWords({ reading, title, askLabel, waiting, note, again }: AskedWordsProps): ReactNode {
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
  return (
    <AiPanel
      title={title}
      reading={{ ...reading, showsText: status !== 'waiting' }}
      local=""
      waiting={waiting}
      asksElsewhere={again !== undefined}
    >
      {again && status !== 'waiting' && (
        <Button kind="link" onClick={ask}>
          {again}
        </Button>
      )}
    </AiPanel>
  )
}
