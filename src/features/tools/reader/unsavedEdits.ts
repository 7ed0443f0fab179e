/**
 * Unsaved edits of documents, shared by all screens. They survive a restart, but are written with a debounce, as a text
 * can be as long as a book.
 */

import { keptDraft } from '@/ui/hooks/keptDraft'
import { observable } from '@/utils/observable'

export type Edit = { name: string; content: string }

const PAUSE_MS = 500
const NOTHING: Edit = { name: '', content: '' }

const placeOf = (id: string) => keptDraft(NOTHING, `reader_${id}`)

const edits = new Map<string, Edit | undefined>()
const unwritten = new Set<string>()
const changes = observable({})
let timer: ReturnType<typeof setTimeout> | undefined

export function readEdit(id: string): Edit | undefined {
  if (!edits.has(id)) {
    const { kept } = placeOf(id)
    edits.set(id, kept === NOTHING ? undefined : kept)
  }
  return edits.get(id)
}

/** The edit of one document, for `useStored`. */
export const editOf = (id: string) => ({ read: () => readEdit(id), subscribe: changes.subscribe })

export function putEdit(id: string, edit: Edit) {
  edits.set(id, edit)
  unwritten.add(id)
  clearTimeout(timer)
  timer = setTimeout(writeEdits, PAUSE_MS)
  changes.change(() => ({}))
}

/** Starts with the saved text, unless there is an unsaved edit already. */
export const startEditing = (id: string, saved: Edit) => putEdit(id, readEdit(id) ?? saved)

export function endEdit(id: string) {
  edits.set(id, undefined)
  unwritten.delete(id)
  placeOf(id).kept = NOTHING
  changes.change(() => ({}))
}

function writeEdits() {
  for (const id of unwritten) placeOf(id).kept = edits.get(id) ?? NOTHING
  unwritten.clear()
}

// Capturing, to run before the store's listeners, which save everything when the page is hidden or closes.
const beforeStore = { capture: true }
globalThis.document?.addEventListener('visibilitychange', () => document.hidden && writeEdits(), beforeStore)
globalThis.addEventListener?.('pagehide', writeEdits, beforeStore)
