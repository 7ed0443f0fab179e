/** Copies text to the clipboard; resolves to `false` if that fails. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyBySelection(text)
  }
}

/** Fallback for pages and web views without clipboard access: copies the selection of an invisible field. */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea')
  const focused = document.activeElement
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;top:0;opacity:0'
  // A modal dialog makes everything outside it inert, so the field goes inside the last open one, usually the topmost.
  const host = [...document.querySelectorAll('dialog[open]')].at(-1) ?? document.body
  host.append(field)
  field.select()
  try {
    return document.execCommand('copy')
  } catch {
    return false
  } finally {
    field.remove()
    if (focused instanceof HTMLElement) focused.focus()
  }
}

/** Rejects if the browser can't read the clipboard, or the user denies it. */
export async function readClipboardText(): Promise<string> {
  if (!navigator.clipboard?.readText) throw new Error('clipboard_read_not_supported')
  return navigator.clipboard.readText()
}
