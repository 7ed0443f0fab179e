import type { StoredValue } from '@/platform/storedValue'
import { confirmDialog, toast } from './notices'
import { ignoreSecondTap } from './secondTap'

/**
 * Offers to take back what was just deleted. `afterwards` runs once the offer has passed, or when the application
 * closes before that: for what only then may go, such as a file.
 */
export function offerUndo(text: string, undo: () => void, afterwards?: () => void) {
  // What comes next moves up under the finger.
  ignoreSecondTap()
  return toast(text, { action: { label: '撤销', run: undo }, onPassed: afterwards })
}

/** Deletes a record at once, and offers to put it back in its place; `undone` is for what else belongs to that. */
export function deleteRecord<Item extends { id: string }>(
  list: StoredValue<Item[]>,
  record: Item,
  name: string,
  afterwards?: () => void,
  undone?: () => void,
) {
  const isOther = ({ id }: Item) => id !== record.id
  const items = list.read()
  const deleted = items.filter((item) => !isOther(item))
  if (deleted.length === 0) return
  const place = items.indexOf(deleted[0]!)
  void list.change((items) => items.filter(isOther))
  const putBack = () => {
    void list.change((items) => items.filter(isOther).toSpliced(place, 0, ...deleted))
    undone?.()
  }
  offerUndo(`已删除「${abridge(name)}」`, putBack, afterwards)
}

const LONGEST_NAME = 40

/** The offer must not cover the page when somebody has written a whole recipe as a name. */
const abridge = (name: string) => {
  const letters = [...name]
  return letters.length > LONGEST_NAME ? `${letters.slice(0, LONGEST_NAME).join('')}…` : name
}

/** Asks first, where a record takes a long history along. */
export const askToDelete = (question: string, name?: string) =>
  confirmDialog({ title: question, text: name, cancel: '保留', confirm: '删除', danger: true })
