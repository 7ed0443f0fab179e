import { type ReactNode, useId, useRef, useState } from 'react'
import { Button } from './buttons'
import { Form } from './fields'
import { Modal } from './Modal'
import { alertDialog, askToDiscard } from './notices'
import { describeNotSaved, INPUT_STAYS } from './saving'
import { ErrorLine } from './states'

const REFUSED = describeNotSaved(INPUT_STAYS)

type EditorSheetProps = {
  title: string
  onClose: () => void
  /**
   * Keeps the record, and answers whether it holds; a text says what is to be mended first. The sheet closes only when
   * it holds, and takes no second tap meanwhile.
   */
  save: () => boolean | string | Promise<boolean | string>
  saveLabel?: string
  canSave?: boolean
  /** What Enter is told while the record can't be saved: its button takes no tap then. */
  whySaveWaits?: string
  /**
   * Whether closing would lose something, which is asked about first. A sheet that keeps what was entered for its next
   * opening leaves it out.
   */
  changed?: boolean
  /** For a sheet that outlives its closing: what was entered is given up. */
  onDiscard?: () => void
  /** The button beside the one that saves, where it is not "取消". */
  beside?: ReactNode
  closeLabel?: string
  children: ReactNode
}

/** The one sheet in which a record is entered or changed. */
export function EditorSheet({
  title,
  onClose,
  save,
  saveLabel = '保存',
  canSave = true,
  whySaveWaits,
  changed = false,
  onDiscard,
  beside,
  closeLabel,
  children,
}: EditorSheetProps) {
  const form = useId()
  const saving = useRef(false)
  const [busy, setBusy] = useState(false)
  const [problem, setProblem] = useState('')

  const submit = async () => {
    if (!canSave) return void alertDialog(whySaveWaits ?? '现在还不能保存')
    if (saving.current) return
    saving.current = true
    setBusy(true)
    setProblem('')
    try {
      const outcome = await save()
      if (outcome === true) return onClose()
      setProblem(outcome || REFUSED)
    } catch (error) {
      console.error('A record could not be saved:', error)
      setProblem(REFUSED)
    } finally {
      saving.current = false
      setBusy(false)
    }
  }
  const mayDismiss = async () => {
    // Whether something would be lost is known once the store has answered.
    if (saving.current) return false
    if (!changed) return true
    const discarded = await askToDiscard()
    if (discarded) onDiscard?.()
    return discarded
  }
  const cancel = async () => {
    if (await mayDismiss()) onClose()
  }
  return (
    <Modal
      title={title}
      closeLabel={closeLabel}
      onClose={onClose}
      mayDismiss={mayDismiss}
      footer={
        <>
          <ErrorLine text={problem} className="min-w-full" />
          {beside === undefined ? <Button onClick={cancel}>取消</Button> : beside}
          <Button kind="primary" type="submit" form={form} busy={busy} disabled={!canSave}>
            {saveLabel}
          </Button>
        </>
      }
    >
      {/* Whoever goes on in the form has read what was to be mended. */}
      <Form id={form} onSubmit={submit} onInput={() => setProblem('')} onClick={() => setProblem('')}>
        {/* Enter does nothing in a form whose only submit button is disabled, and leaves the person guessing. */}
        {!canSave && <button type="submit" hidden />}
        {children}
      </Form>
    </Modal>
  )
}
