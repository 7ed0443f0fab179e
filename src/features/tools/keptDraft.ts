import { useState } from 'react'

type KeptDraft<Draft> = { readonly empty: Draft; kept: Draft }

/** A place where the entries of a form wait for its next opening, also when the page has closed meanwhile. */
export const keptDraft = <Draft extends object>(empty: Draft): KeptDraft<Draft> => ({ empty, kept: empty })

export function useDraft<Draft extends object>(place: KeptDraft<Draft>) {
  const [draft, setDraft] = useState(place.kept)
  const put = (next: Draft) => {
    place.kept = next
    setDraft(next)
  }
  return {
    draft,
    edit: (change: Partial<Draft>) => put({ ...place.kept, ...change }),
    clear: () => put(place.empty),
  }
}
