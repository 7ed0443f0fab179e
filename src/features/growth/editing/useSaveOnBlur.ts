import { useState } from 'react'

/** For a field that keeps itself once it is left: it shows what is being typed, and after that what was stored of it. */
export function useSaveOnBlur(stored: string, keep: (text: string) => boolean | Promise<boolean>) {
  const [typed, setTyped] = useState<string>()
  const commit = async (text: string) => {
    if (!(await keep(text))) return
    // Meanwhile somebody may have gone on typing.
    setTyped((current) => (current === text ? undefined : current))
  }
  return { value: typed ?? stored, onChange: setTyped, onCommit: commit }
}
