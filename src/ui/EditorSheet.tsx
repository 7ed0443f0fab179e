import { type ReactNode, useId, useState } from 'react'
import { bringIntoView } from './bringIntoView'
import { Button } from './buttons'
import { Form } from './fields'
import { useAsyncAction } from './hooks/useAsyncAction'
import { Modal } from './Modal'
import { alertDialog, announce, askToDiscard } from './notices'
import { describeNotSaved, INPUT_STAYS } from './saving'
import { ErrorLine } from './states'

const NOT_SAVED = describeNotSaved(INPUT_STAYS)

type EditorSheetProps = {
  title: string
  onClose: () => void
  /**
   * Saves the record. Returns `true` on success, which closes the sheet, `false` if saving failed, or a message that
   * says what to correct. Not called again while it runs.
   */
  save: () => boolean | string | Promise<boolean | string>
  saveLabel?: string
  canSave?: boolean
  /** Alert shown if the user presses Enter while `canSave` is `false` and the save button is disabled. */
  cannotSaveReason?: string
  /** Whether closing would lose input, so that the user is asked first. Not needed if the input is kept as a draft. */
  changed?: boolean
  /** Called when the user discards the input, for a component that stays mounted and must reset its state. */
  onDiscard?: () => void
  /** Replaces the button "取消"; `null` removes it. */
  cancelButton?: ReactNode
  closeLabel?: string
  children: ReactNode
}

/** The sheet in which all records are added and edited. */
export function EditorSheet({
  title,
  onClose,
  save,
  saveLabel = '保存',
  canSave = true,
  cannotSaveReason,
  changed = false,
  onDiscard,
  cancelButton,
  closeLabel,
  children,
}: EditorSheetProps) {
  const formId = useId()
  const reasonId = useId()
  const { once, isRunning: isSaving } = useAsyncAction()
  const [problem, setProblem] = useState('')

  const trySaving = async () => {
    setProblem('')
    try {
      const outcome = await save()
      if (outcome !== true) return setProblem(outcome || NOT_SAVED)
      onClose()
      announce('已保存')
    } catch (error) {
      console.error('A record could not be saved:', error)
      setProblem(NOT_SAVED)
    }
  }
  const submit = () => {
    if (canSave) void once(trySaving)
    else void alertDialog(cannotSaveReason ?? '现在还不能保存')
  }
  const mayDismiss = async () => {
    // Saving may still succeed, and then closes the sheet.
    if (isSaving) return false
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
          {problem && (
            // Above the keyboard of a phone held sideways, the buttons may be out of sight.
            <div ref={bringIntoView} className="min-w-full">
              <ErrorLine text={problem} />
            </div>
          )}
          {cancelButton === undefined ? <Button onClick={cancel}>取消</Button> : cancelButton}
          <Button
            kind="primary"
            type="submit"
            form={formId}
            busy={isSaving}
            disabled={!canSave}
            aria-describedby={canSave ? undefined : reasonId}
          >
            {saveLabel}
          </Button>
          <span id={reasonId} hidden>
            {cannotSaveReason}
          </span>
        </>
      }
    >
      {/* The error disappears as soon as the user continues in the form. */}
      <Form id={formId} onSubmit={submit} onInput={() => setProblem('')} onClick={() => setProblem('')}>
        {/* With only a disabled submit button, Enter would do nothing; with this one, `submit` shows the reason. */}
        {!canSave && <button type="submit" hidden />}
        {children}
      </Form>
    </Modal>
  )
}
