import { useState } from 'react'

/** For a field that is saved when it loses focus. Shows the typed text until then, and the stored one afterwards. */
export function useSaveOnBlur(stored: string, keep: (text: string) => boolean | Promise<boolean>) {
  const [typed, setTyped] = useState<string>()
  const commit = async (text: string) => {
    if (!(await keep(text))) return
    // The user may have typed more while it was being saved.
    setTyped((current) => (current === text ? undefined : current))
  }
  return { value: typed ?? stored, onChange: setTyped, onCommit: commit }
}
