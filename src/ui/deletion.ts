import type { StoredValue } from '@/platform/storedValue'
import { firstCharacters } from '@/utils/characters'
import { announce, confirmDialog, toast } from './notices'
import { ignoreSecondTap } from './secondTap'

/**
 * Shows a toast with an undo button after a deletion, and returns a function that removes it. `afterwards` is called
 * when the toast disappears unused, or when the application is hidden. It can delete data that an undo would need, such
 * as a file.
 */
export function offerUndo(text: string, undo: () => void, afterwards?: () => void) {
  // The next row moves up under the finger, where a second tap would hit it.
  ignoreSecondTap()
  const run = () => {
    undo()
    announce('已撤销')
  }
  return toast(text, { action: { label: '撤销', run }, onExpired: afterwards })
}

/**
 * Deletes a record at once and offers to undo that. `afterwards`: see `offerUndo`. `undone` runs after an undo, to
 * restore related data.
 */
export function deleteRecord<Item extends { id: string }>(
  list: StoredValue<Item[]>,
  record: Item,
  name: string,
  afterwards?: () => void,
  undone?: () => void,
) {
  const isOther = ({ id }: Item) => id !== record.id
  const before = list.read()
  // Several, if imported records share an id.
  const deleted = before.filter((item) => !isOther(item))
  if (deleted.length === 0) return
  const index = before.indexOf(deleted[0]!)
  void list.change((items) => items.filter(isOther))
  const restore = () => {
    // Replaces the record if it was added again meanwhile.
    void list.change((items) => items.filter(isOther).toSpliced(index, 0, ...deleted))
    undone?.()
  }
  offerUndo(`已删除「${truncateName(name)}」`, restore, afterwards)
}

const MAX_NAME_LENGTH = 40

/** Keeps the toast small, even if the user has entered a whole recipe as a name. */
const truncateName = (name: string) => {
  const start = firstCharacters(name, MAX_NAME_LENGTH)
  return start === name ? name : `${start}…`
}

/** Asks for confirmation before a deletion that can't be undone. */
export const askToDelete = (question: string, name?: string) =>
  confirmDialog({ title: question, text: name, cancel: '保留', confirm: '删除', danger: true })
