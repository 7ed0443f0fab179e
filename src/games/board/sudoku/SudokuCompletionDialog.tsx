import { Button } from '@/ui/buttons'
import { Modal } from '@/ui/Modal'
import { Figure } from '@/ui/measures'
import { Spoken } from '@/ui/Spoken'
import { formatMmSs } from '@/utils/durations'
import type { SudokuCompletionSummary } from './controller'

type SudokuCompletionDialogProps = {
  summary: SudokuCompletionSummary
  onNext: () => void
  onBack: () => void
  /** Leaves the solved grid on the screen. */
  onClose: () => void
}

export function SudokuCompletionDialog({
  summary: { timeSeconds, scoreGain, totalScoreBefore, totalScoreAfter, rankAfter },
  onNext,
  onBack,
  onClose,
}: SudokuCompletionDialogProps) {
  const time = formatMmSs(timeSeconds * 1000)
  return (
    <Modal
      kind="dialog"
      title="本局完成"
      onClose={onClose}
      footer={
        <>
          <Button onClick={onBack}>返回主页</Button>
          <Button kind="primary" onClick={onNext}>
            继续下一轮
          </Button>
        </>
      }
    >
      <p className="text-small text-soft">你已正确完成当前数独挑战</p>
      <Spoken text={`本次用时 ${time}，积分增长 +${scoreGain}，总积分 ${totalScoreBefore} → ${totalScoreAfter}`}>
        <dl className="mt-4 grid grid-cols-[auto_1fr] items-baseline gap-x-6 gap-y-3 [&>dd]:text-right [&>dt]:text-faint [&>dt]:text-small">
          <dt>本次用时</dt>
          <Figure as="dd" size="figure" className="nums">
            {time}
          </Figure>
          <dt>积分增长</dt>
          <Figure as="dd" size="heading">
            +{scoreGain}
          </Figure>
          <dt>总积分</dt>
          <Figure as="dd" size="heading">
            {totalScoreBefore} → {totalScoreAfter}
          </Figure>
        </dl>
      </Spoken>
      <p className="mt-4">当前段位：{rankAfter}</p>
    </Modal>
  )
}
