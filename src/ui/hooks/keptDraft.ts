import { useState } from 'react'
import { pipe, record, string, transform, unknown } from 'valibot'
import { removeText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'

type KeptDraft<Draft> = { readonly empty: Draft; kept: Draft }

/**
 * Keeps the input of a half-filled form until it opens again, even if its screen has closed. With a `name`, it is also
 * saved and survives a restart, as phones end applications in the background.
 */
export function keptDraft<Draft extends object>(empty: Draft, name?: string): KeptDraft<Draft> {
  if (!name) return { empty, kept: empty }
  const Entries = pipe(
    record(string(), unknown()),
    transform((entries) => restoreFields(entries, empty)),
  )
  const stored = storedValue(`solvane_draft:${name}`, Entries, () => empty)
  return {
    empty,
    get kept() {
      return stored.read()
    },
    set kept(draft) {
      void (draft === empty ? removeText(stored.key) : stored.write(draft))
    },
  }
}

/** Restores the saved fields. Missing ones, and those whose type has changed in a new version, are reset. */
const restoreFields = <Draft extends object>(entries: Record<string, unknown>, empty: Draft) =>
  Object.fromEntries(
    Object.entries(empty).map(([field, defaultValue]) => [
      field,
      getType(entries[field]) === getType(defaultValue) ? entries[field] : defaultValue,
    ]),
  ) as Draft

const getType = (value: unknown) => (Array.isArray(value) ? 'list' : typeof value)

export function useDraft<Draft extends object>(stored: KeptDraft<Draft>) {
  const [draft, setDraft] = useState(stored.kept)
  const save = (next: Draft) => {
    stored.kept = next
    setDraft(next)
  }
  return {
    draft,
    edit: (change: Partial<Draft>) => save({ ...stored.kept, ...change }),
    clear: () => save(stored.empty),
  }
}
