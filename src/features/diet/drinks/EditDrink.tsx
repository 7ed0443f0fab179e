import { useState } from 'react'
import { type TeaLogEntry, teaLogStore } from '@/services/wellness/teaLog'
import { Button } from '@/ui/buttons'
import { EditorSheet } from '@/ui/EditorSheet'
import { type DrinkDraft, DrinkFields, toDrinkAmount } from './DrinkFields'

type EditDrinkProps = { entry: TeaLogEntry; onClose: () => void; onRemove: () => void }

/** Corrects an entry. If the user chooses another drink, the recorded volume stays. */
export function EditDrink({ entry, onClose, onRemove }: EditDrinkProps) {
  const { drinkId, cupMl, servings } = entry
  const [draft, setDraft] = useState<DrinkDraft>({ drinkId, cupMl, servings })
  const next = toDrinkAmount(draft)
  const remove = () => {
    onClose()
    onRemove()
  }
  return (
    <EditorSheet
      title="编辑记录"
      onClose={onClose}
      save={() => teaLogStore.update(entry.id, next)}
      saveLabel="保存修改"
      changed={next.drinkId !== drinkId || next.cupMl !== cupMl || next.servings !== servings}
      cancelButton={
        <Button kind="danger" onClick={remove}>
          删除
        </Button>
      }
    >
      <DrinkFields draft={draft} onChange={(change) => setDraft({ ...draft, ...change })} />
    </EditorSheet>
  )
}
