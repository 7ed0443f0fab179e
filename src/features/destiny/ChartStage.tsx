import type { ReactNode } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { StopButton } from '@/blocks/ai/StopButton'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { Button } from '@/ui/buttons'
import { EmptyState, FailedState, WaitingState } from '@/ui/states'

type Words = { heading: string; lines?: readonly string[] }

type ChartStageProps<Chart> = {
  chart: AiAnswer<Chart>
  /** Shown before the first request. */
  empty: { emblem: string; heading: string; text: string; ask: string }
  waiting: Words
  failed: Words & { retry: string }
  /** The page has no other content. */
  fills?: boolean
  children: (chart: Chart) => ReactNode
}

/** Renders a chart that the AI computes or, until it is there, the state of the request. */
export function ChartStage<Chart>({ chart, empty, waiting, failed, fills, children }: ChartStageProps<Chart>) {
  if (chart.answer !== undefined) return children(chart.answer)
  if (chart.status === 'waiting') {
    return (
      <WaitingState text={waiting.heading} fills={fills}>
        <Lines lines={waiting.lines} />
        <StopButton onStop={chart.stop} className="mt-3" />
      </WaitingState>
    )
  }
  if (chart.status === 'failed') {
    return (
      <FailedState heading={failed.heading} fills={fills}>
        <Lines lines={failed.lines} />
        {chart.failure !== undefined && <AiFailure failure={chart.failure} className="mt-3 justify-center" />}
        <Button small className="mt-5" onClick={chart.ask}>
          {failed.retry}
        </Button>
      </FailedState>
    )
  }
  return (
    <EmptyState emblem={empty.emblem} heading={empty.heading} text={empty.text} fills={fills}>
      <Button small onClick={chart.ask}>
        {empty.ask}
      </Button>
    </EmptyState>
  )
}

const Lines = ({ lines = [] }: Pick<Words, 'lines'>) => lines.map((line) => <p key={line}>{line}</p>)
