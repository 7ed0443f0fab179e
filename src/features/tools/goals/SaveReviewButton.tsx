import { Button } from '@/ui/buttons'
import { useStored } from '@/ui/hooks/useStored'
import { toast } from '@/ui/notices'
import { alertIfNotSaved, INPUT_STAYS } from '@/ui/saving'
import { saveReview, unsavedReviews } from './reflections'

/** Saves a day's review, and shows the outcome; resolves to `false` if saving fails. */
export async function saveReviewWithToast(dateKey: string): Promise<boolean> {
  const isSaved = await alertIfNotSaved(saveReview(dateKey), INPUT_STAYS)
  if (isSaved) toast('保存成功')
  return isSaved
}

export function SaveReviewButton({ dateKey }: { dateKey: string }) {
  const isUnsaved = dateKey in useStored(unsavedReviews)
  return (
    <Button small kind={isUnsaved ? 'primary' : 'quiet'} title="保存复盘" onClick={() => saveReviewWithToast(dateKey)}>
      {isUnsaved ? '保存*' : '保存'}
    </Button>
  )
}
