import { useState } from 'react'
import { offerUndo } from '@/ui/deletion'
import { createDraft } from '@/ui/hooks/useDraft'
import type { QimenFocus, QimenRecord } from './qimen'

type QimenForm = {
  question: string
  focus: QimenFocus
  /** The time of the chart, as the value of a `datetime-local` field; `undefined` for the current time. */
  pickedMoment?: string
}

/** The typed question, saved until its reading has arrived. The question of a reopened record doesn't replace it. */
const questionDraft = createDraft({ question: '' }, 'qimen')

/** Clears the saved question after its reading has arrived, unless the user has typed another one meanwhile. */
export function clearSavedQuestion(answered: string) {
  if (questionDraft.value.question.trim() === answered) questionDraft.value = questionDraft.empty
}

/** The input of the form. `reopened` is the record whose reading is shown, if it is from the history. */
export function useQimenForm(reopened: QimenRecord | undefined) {
  const [form, setForm] = useState<QimenForm>({ question: questionDraft.value.question, focus: '综合' })
  /** The user's own input while that of reopened records replaces it. */
  const [replacedForm, setReplacedForm] = useState<QimenForm>()

  const changeQuestion = (question: string) => {
    questionDraft.value = { question }
    setReplacedForm(undefined)
    // A new question doesn't reuse the time of the reopened record.
    const isReopenedMoment = form.pickedMoment === reopened?.datetimeLocal
    setForm({ ...form, question, pickedMoment: isReopenedMoment ? undefined : form.pickedMoment })
  }
  const restore = (ownForm: QimenForm) => {
    // The question of the record may have been edited, which replaced the draft.
    questionDraft.value = { question: ownForm.question }
    setForm(ownForm)
    setReplacedForm(undefined)
  }
  /** Replaces the input by that of a record. If this hides a typed question, offers undo. */
  const fillIn = ({ question, focus, datetimeLocal }: QimenRecord) => {
    // The draft is empty once its question has been answered: there is nothing to restore then, and no undo.
    const ownForm = { ...(replacedForm ?? form), question: questionDraft.value.question }
    setReplacedForm(ownForm)
    setForm({ question, focus, pickedMoment: datetimeLocal })
    if (ownForm.question.trim()) offerUndo('已换成这条记录的问题', () => restore(ownForm))
  }
  return {
    ...form,
    changeQuestion,
    setFocus: (focus: QimenFocus) => setForm({ ...form, focus }),
    pickMoment: (pickedMoment: string) => setForm({ ...form, pickedMoment }),
    fillIn,
  }
}
