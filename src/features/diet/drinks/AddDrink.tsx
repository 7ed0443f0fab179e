import { useState } from 'react'
import { DRINK_CATALOG, getDrinkById } from '@/services/wellness/drinkCatalogue'
import { teaLogStore, USUAL_CUP_ML } from '@/services/wellness/teaLog'
import { EditorSheet } from '@/ui/EditorSheet'
import { type DrinkDraft, DrinkFields, readDraft } from './DrinkFields'

/** One cup as the drink is usually served. */
const beginWith = (drinkId: string): DrinkDraft => ({
  drinkId,
  cupMl: getDrinkById(drinkId)?.standardCupMl ?? USUAL_CUP_ML,
  servings: 1,
})

type AddDrinkProps = { isOpen: boolean; onClose: () => void; dateKey: string }

/** The sheet that notes a drink. What was entered in it stays for its next opening. */
export function AddDrink({ isOpen, onClose, dateKey }: AddDrinkProps) {
  const [draft, setDraft] = useState(() => beginWith(DRINK_CATALOG[0].id))
  // What was begun before midnight belongs to that day.
  const [begunOn, setBegunOn] = useState<string>()
  if (!isOpen && begunOn) setBegunOn(undefined)
  if (!isOpen) return null

  const day = begunOn ?? dateKey
  const edit = (change: Partial<DrinkDraft>) => {
    setBegunOn(day)
    const cup = change.drinkId && { cupMl: beginWith(change.drinkId).cupMl, typedMl: undefined }
    setDraft({ ...draft, ...change, ...cup })
  }
  const save = async () => {
    const kept = await teaLogStore.add({ dateKey: day, ...readDraft(draft) })
    if (kept) setDraft(beginWith(draft.drinkId))
    return kept !== null
  }
  return (
    <EditorSheet title="添加饮用" onClose={onClose} save={save} saveLabel="确认添加" beside={null}>
      <DrinkFields draft={draft} onChange={edit} />
      <p className="nums text-faint text-label">记在 {day}</p>
    </EditorSheet>
  )
}
