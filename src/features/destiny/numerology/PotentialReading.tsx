import { useState } from 'react'
import { OnDemandAiPanel } from '@/blocks/ai/OnDemandAiPanel'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { Button } from '@/ui/buttons'

type PotentialReadingProps = {
  title: string
  /** The data on which the reading is based. If they change, it disappears. */
  subject: unknown
  ask: () => Promise<string | null>
}

/** An AI reading that is requested by a tap, and not saved. */
export function PotentialReading({ title, subject, ask }: PotentialReadingProps) {
  // Part of the question's id: each round starts without a reading.
  const [round, setRound] = useState(0)
  const reading = useAiAnswer<string>({ id: `potential|${title}|${JSON.stringify(subject)}|${round}`, ask })
  const isIdle = reading.status === 'idle'
  return (
    <div className="mt-section">
      <OnDemandAiPanel
        title={title}
        reading={reading}
        askLabel="获取 AI 深度潜能分析"
        waiting="正在解读你的潜能..."
        asksElsewhere={isIdle}
      >
        {isIdle && (
          <Button kind="link" className="mt-2" onClick={() => setRound(round + 1)}>
            重新生成
          </Button>
        )}
      </OnDemandAiPanel>
    </div>
  )
}
