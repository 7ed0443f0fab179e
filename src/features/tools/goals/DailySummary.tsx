import { useState } from 'react'
import { AiFailure } from '@/blocks/ai/AiFailure'
import { StopButton } from '@/blocks/ai/StopButton'
import { useAiAnswer } from '@/blocks/ai/useAiAnswer'
import { withoutSamplePerson } from '@/services/profile/samplePerson'
import type { UserProfile } from '@/services/profile/userProfile'
import { type DailyReflectReview, generateDailyReview } from '@/services/prompts/reflection'
import { Button, Buttons } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { toast } from '@/ui/notices'
import { WaitingLine } from '@/ui/states'
import { applyGraiTemplate, editReview, type Review } from './reflections'
import { describeReview } from './reviewForAi'

/** AI summaries by date key, until the user accepts or dismisses them. In memory only. */
const proposals = new Map<string, DailyReflectReview>()

type DailySummaryProps = { profile: UserProfile; dateKey: string; review: Review }

/** Fills a template into a day's review, or summarizes it with AI. The user previews the summary before it is used. */
export function DailySummary({ profile, dateKey, review }: DailySummaryProps) {
  const { answer, status, failure, ask, stop } = useAiAnswer({
    id: `daily review|${dateKey}`,
    ask: () => generateDailyReview({ ...withoutSamplePerson(profile), ...describeReview(dateKey, review) }),
    read: () => proposals.get(dateKey),
    keep: (proposal) => proposals.set(dateKey, proposal),
  })
  /** The last summary that was accepted or dismissed. `answer` still contains it. */
  const [closedProposal, setClosedProposal] = useState<DailyReflectReview>()
  const proposal = answer === closedProposal ? undefined : answer
  const isWaiting = status === 'waiting'

  const { wins, gap, next, biasTags, reasonTags } = review
  const hasContent = [wins, gap, next, ...biasTags, ...reasonTags].some((text) => text.trim())
  const summarize = () => (hasContent ? ask() : toast('先写几句复盘，再请 AI 总结。', { tone: 'info' }))
  const closePreview = () => {
    proposals.delete(dateKey)
    setClosedProposal(answer)
  }
  const acceptSummary = (summary: string) => {
    editReview(dateKey, { aiSummary: summary })
    closePreview()
  }
  return (
    <>
      <Buttons>
        <Button small onClick={() => editReview(dateKey, applyGraiTemplate(review))}>
          GRAI 模板
        </Button>
        <Button small busy={isWaiting} onClick={summarize}>
          AI 总结
        </Button>
      </Buttons>
      {isWaiting && (
        <div className="flex min-h-touch flex-wrap items-center justify-between gap-x-3">
          <WaitingLine text="正在总结这一天..." />
          <StopButton onStop={stop} />
        </div>
      )}
      {status === 'failed' && <AiFailure failure={failure} className="mt-3" />}
      {review.aiSummary && (
        <section className="ai mt-4">
          <div className="ai-head flex-wrap">
            <h3>AI 总结</h3>
            <Button kind="link" onClick={() => editReview(dateKey, { aiSummary: undefined })}>
              清除
            </Button>
            <Button kind="link" disabled={isWaiting} onClick={summarize}>
              重新生成
            </Button>
          </div>
          <p className="ai-text whitespace-pre-line">{review.aiSummary}</p>
          <p className="mt-1 text-faint text-label">确认满意后点击“保存”。</p>
        </section>
      )}
      {proposal && (
        <Modal
          title="AI 总结预览"
          onClose={closePreview}
          footer={
            <>
              <Button onClick={closePreview}>返回修改</Button>
              <Button kind="primary" onClick={() => acceptSummary(proposal.summary)}>
                确认采用
              </Button>
            </>
          }
        >
          <p className="ai-text whitespace-pre-line">{proposal.summary}</p>
          <p className="mt-4 text-faint text-label">确认采用后仍可继续修改复盘内容；满意后点击“保存”。</p>
        </Modal>
      )}
    </>
  )
}
