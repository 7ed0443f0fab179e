import { AiFailure } from '@/blocks/ai/AiFailure'
import { StopButton } from '@/blocks/ai/StopButton'
import type { AiAnswer } from '@/blocks/ai/useAiAnswer'
import { WaitingLine } from '@/ui/states'

type QuestionProgressProps = Pick<AiAnswer<unknown>, 'status' | 'failure' | 'stop'> & {
  /** Text while the AI is working. */
  waiting: string
}

/** Shows that the AI is working, or why it failed. Always reserves a line, so that the content below stays in place. */
export const QuestionProgress = ({ status, failure, stop, waiting }: QuestionProgressProps) => (
  <div className="mt-2 min-h-touch">
    {status === 'waiting' && (
      <div className="flex flex-wrap items-center justify-between gap-x-3">
        <WaitingLine text={waiting} />
        <StopButton onStop={stop} />
      </div>
    )}
    {status === 'failed' && <AiFailure failure={failure} fallback="AI 没有给出可用的回答，可以换个说法再试。" />}
  </div>
)
