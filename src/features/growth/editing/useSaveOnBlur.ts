import { useState } from 'react'

/**
 * For a field that is saved when it loses focus. Shows the typed text until then, and the stored one afterwards. If
 * `save` returns `false`, the typed text stays.
 */
export function useSaveOnBlur(stored: string, save: (text: string) => boolean | Promise<boolean>) {
  const [typed, setTyped] = useState<string>()
  const commit = async (text: string) => {
    if (!(await save(text))) return
    // The user may have typed more while it was being saved.
    setTyped((current) => (current === text ? undefined : current))
  }
  return { value: typed ?? stored, onChange: setTyped, onCommit: commit }
}
