import { keptDraft } from '@/ui/hooks/keptDraft'
import { observable } from '@/utils/observable'

/**
 * What is being written in a document and is not saved yet. All screens see the same edit, and it outlives a restart.
 * The text can be a whole book, so that it is written down when the person pauses and not at every letter.
 */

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

/** The edit of one document, for screens that follow it. */
export const editOf = (id: string) => ({ read: () => readEdit(id), subscribe: changes.subscribe })

export function putEdit(id: string, edit: Edit) {
  edits.set(id, edit)
  unwritten.add(id)
  clearTimeout(timer)
  timer = setTimeout(writeEdits, PAUSE_MS)
  changes.change(() => ({}))
}

/** Begins with the saved text, unless an edit is open already. */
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

// Before the store writes out what it has: the application may not come back.
const beforeStore = { capture: true }
globalThis.document?.addEventListener('visibilitychange', () => document.hidden && writeEdits(), beforeStore)
globalThis.addEventListener?.('pagehide', writeEdits, beforeStore)
