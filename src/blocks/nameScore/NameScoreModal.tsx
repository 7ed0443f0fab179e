import { useId, useState } from 'react'
import type { NameScore } from '@/services/profile/userProfile'
import { Button } from '@/ui/buttons'
import { Form } from '@/ui/fields'
import { Modal } from '@/ui/Modal'
import { askToDiscard } from '@/ui/notices'
import { ErrorLine } from '@/ui/states'
import { type FiveGrids, scoreFiveGrids } from '@/utils/names/fiveGrids'
import { NameEntryFields } from './NameEntryFields'
import { NameScoreResult } from './NameScoreResult'
import { computeGrids, type SplitName, splitName } from './nameEntry'

type NameScoreModalProps = {
  isOpen: boolean
  onClose: () => void
  /** The initial name, which applies again if the user empties the name field. */
  name: string
  /** Whether it is the user's own name. Only then is it split at once, and can its score be saved. */
  isPersonal?: boolean
  onSaveScore?: (score: NameScore) => void
  showMessage?: (message: string, kind: 'success') => void
}

/** Scores a Chinese name by its five grids. The user can correct the stroke counts from which they are computed. */
export const NameScoreModal = ({ isOpen, ...dialog }: NameScoreModalProps) =>
  // With a key, as the dialog copies the name to its state: for another name, it must start again.
  isOpen && <NameScoreDialog key={`${dialog.isPersonal} ${dialog.name}`} {...dialog} />

function NameScoreDialog({ onClose, name, isPersonal, onSaveScore, showMessage }: Omit<NameScoreModalProps, 'isOpen'>) {
  const [original] = useState(() => splitName(isPersonal ? name : ''))
  const [split, setSplit] = useState(original)
  const [typedName, setTypedName] = useState(name)
  const [grids, setGrids] = useState<FiveGrids>()
  const [showsResult, setShowsResult] = useState(false)
  const [error, setError] = useState('')
  const form = useId()

  const typeName = (typed: string) => {
    setTypedName(typed)
    // Without a name, there is nothing to split: surname and given name stay, and have fields of their own.
    if (typed.trim()) setSplit(splitName(typed))
  }
  const computeNameScore = () => {
    const computed = computeGrids(split)
    setError(computed ? '' : '姓名评分计算失败，请检查输入信息')
    if (!computed) return
    setGrids(computed)
    setShowsResult(true)
  }
  const save = (computed: FiveGrids) => {
    onSaveScore?.({ ...computed, ...scoreFiveGrids(computed), name: typedName || name })
    showMessage?.('评分已保存', 'success')
    onClose()
  }

  return (
    <Modal
      kind="page"
      title="姓名五格剖象评分"
      closeLabel="关闭评分"
      onClose={onClose}
      mayDismiss={() => !isPersonal || split === original || askToDiscard()}
      footer={
        grids && showsResult ? (
          <>
            {isPersonal && (
              <Button kind="primary" className="grow-2" onClick={() => save(grids)}>
                保存
              </Button>
            )}
            <Button className="px-0" onClick={() => setShowsResult(false)}>
              调整
            </Button>
            {/* Needs no question about unsaved changes, as 保存 is next to it. */}
            <Button className="px-0" onClick={onClose}>
              关闭
            </Button>
          </>
        ) : (
          <Button kind="primary" type="submit" form={form}>
            {grids ? '重新评分' : '开始评分'}
          </Button>
        )
      }
    >
      {grids && showsResult ? (
        <NameScoreResult name={getFullName(split)} grids={grids} />
      ) : (
        <Form id={form} onSubmit={computeNameScore}>
          <ErrorLine text={error} />
          <NameEntryFields
            isPersonal={isPersonal}
            typedName={typedName}
            onTypeName={typeName}
            onSplitAgain={() => setSplit(splitName(typedName || name))}
            split={split}
            onChange={setSplit}
          />
        </Form>
      )}
    </Modal>
  )
}

const getFullName = ({ surname, givenName }: SplitName) => surname.text + givenName.text
