/**
 * Unsaved edits of documents, shared by all screens. They survive a restart, but are written with a debounce, as a text
 * can be as long as a book.
 */

import { createDraft } from '@/ui/hooks/useDraft'
import { observable } from '@/utils/observable'

export type Edit = { name: string; content: string }

const WRITE_DEBOUNCE_MS = 500
const EMPTY_EDIT: Edit = { name: '', content: '' }

const draftOf = (id: string) => createDraft(EMPTY_EDIT, `reader_${id}`)

/** Read from the drafts on first use; `undefined` if the document has no unsaved edit. */
const edits = new Map<string, Edit | undefined>()
const unwrittenIds = new Set<string>()
const changes = observable({})
let timer: ReturnType<typeof setTimeout> | undefined

export function readEdit(id: string): Edit | undefined {
  if (!edits.has(id)) {
    // Without a saved draft, the value is `EMPTY_EDIT` itself. An edit that the user has emptied is another object.
    const { value } = draftOf(id)
    edits.set(id, value === EMPTY_EDIT ? undefined : value)
  }
  return edits.get(id)
}

/** The edit of one document, for `useStored`. */
export const getEditStore = (id: string) => ({ read: () => readEdit(id), subscribe: changes.subscribe })

export function setEdit(id: string, edit: Edit) {
  edits.set(id, edit)
  unwrittenIds.add(id)
  clearTimeout(timer)
  timer = setTimeout(writeEdits, WRITE_DEBOUNCE_MS)
  changes.change(() => ({}))
}

/** Starts with the saved text, unless there is an unsaved edit already. */
export const startEditing = (id: string, saved: Edit) => setEdit(id, readEdit(id) ?? saved)

export function clearEdit(id: string) {
  edits.set(id, undefined)
  unwrittenIds.delete(id)
  draftOf(id).value = EMPTY_EDIT
  changes.change(() => ({}))
}

function writeEdits() {
  for (const id of unwrittenIds) draftOf(id).value = edits.get(id) ?? EMPTY_EDIT
  unwrittenIds.clear()
}

// Capturing, to run before the store's listeners, which save everything when the page is hidden or closes.
const beforeStore = { capture: true }
globalThis.document?.addEventListener('visibilitychange', () => document.hidden && writeEdits(), beforeStore)
globalThis.addEventListener?.('pagehide', writeEdits, beforeStore)
