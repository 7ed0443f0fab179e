import { useState } from 'react'
import { Button } from '@/ui/buttons'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'

/**
 * For fields on a page with a save button. Until they are saved, changes are stored as a draft under `name`, and are
 * still there when the page opens again.
 */
export function useUnsaved<Fields extends object>(stored: Fields, name: string) {
  const [storedDraft] = useState(() => createDraft({ changes: {} as Partial<Fields> }, name))
  const { draft, edit, clear } = useDraft(storedDraft)
  const fields = { ...stored, ...draft.changes }
  return {
    fields,
    isChanged: JSON.stringify(fields) !== JSON.stringify(stored),
    // Not `draft.changes`: it is outdated if this is called after `clear` or another change, before the next render.
    change: (changes: Partial<Fields>) => edit({ changes: { ...storedDraft.value.changes, ...changes } }),
    clear,
  }
}

/** Says that there are unsaved changes, and offers to discard them. */
export const UnsavedLine = ({ onRevert }: { onRevert: () => void }) => (
  <p role="status" className="flex flex-wrap items-center justify-between gap-x-4 text-small text-soft">
    修改还没有保存
    <Button kind="link" onClick={onRevert}>
      恢复原样
    </Button>
  </p>
)
