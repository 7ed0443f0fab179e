import { useState } from 'react'
import { DRINK_CATALOG, getDrinkById } from '@/services/wellness/drinkCatalogue'
import { DEFAULT_CUP_ML, teaLogStore } from '@/services/wellness/teaLog'
import { EditorSheet } from '@/ui/EditorSheet'
import { createDraft, useDraft } from '@/ui/hooks/useDraft'
import { type DrinkDraft, DrinkFields, toDrinkAmount } from './DrinkFields'

/** One cup of the drink's usual size. */
const getInitialDraft = (drinkId: string): DrinkDraft => ({
  drinkId,
  cupMl: getDrinkById(drinkId)?.standardCupMl ?? DEFAULT_CUP_ML,
  typedMl: undefined,
  servings: 1,
})

const unfinished = createDraft(getInitialDraft(DRINK_CATALOG[0].id))

type AddDrinkProps = { onClose: () => void; dateKey: string }

export function AddDrink({ onClose, dateKey }: AddDrinkProps) {
  const { draft, edit: editDraft } = useDraft(unfinished)
  // A drink begun before midnight is saved for that day.
  const [begunOn, setBegunOn] = useState<string>()
  const day = begunOn ?? dateKey
  const edit = (change: Partial<DrinkDraft>) => {
    setBegunOn(day)
    // Another drink has its own cup size, but the number of cups stays.
    editDraft(change.drinkId ? { ...getInitialDraft(change.drinkId), servings: draft.servings } : change)
  }
  const save = async () => {
    const saved = await teaLogStore.add({ dateKey: day, ...toDrinkAmount(draft) })
    if (saved) editDraft(getInitialDraft(draft.drinkId))
    return saved !== null
  }
  return (
    <EditorSheet title="添加饮用" onClose={onClose} save={save} saveLabel="确认添加" cancelButton={null}>
      <DrinkFields draft={draft} onChange={edit} />
      <p className="nums text-faint text-label">记在 {day}</p>
    </EditorSheet>
  )
}
