import { useState } from 'react'
import { pipe, record, string, transform, unknown } from 'valibot'
import { removeText } from '@/platform/keyValueStore'
import { storedValue } from '@/platform/storedValue'

type StoredDraft<Draft> = { readonly empty: Draft; value: Draft }

/**
 * Keeps the input of a half-filled form until it opens again, even if its screen has closed. With a `name`, it is also
 * saved and survives a restart, as phones end applications in the background.
 */
export function createDraft<Draft extends object>(empty: Draft, name?: string): StoredDraft<Draft> {
  if (!name) return { empty, value: empty }
  const Entries = pipe(
    record(string(), unknown()),
    transform((entries) => restoreFields(entries, empty)),
  )
  const stored = storedValue(`solvane_draft:${name}`, Entries, () => empty)
  return {
    empty,
    get value() {
      return stored.read()
    },
    set value(draft) {
      if (draft === empty) void removeText(stored.key)
      else void stored.write(draft)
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

export function useDraft<Draft extends object>(stored: StoredDraft<Draft>) {
  const [draft, setDraft] = useState(stored.value)
  const save = (next: Draft) => {
    stored.value = next
    setDraft(next)
  }
  return {
    draft,
    edit: (change: Partial<Draft>) => save({ ...stored.value, ...change }),
    clear: () => save(stored.empty),
  }
}
