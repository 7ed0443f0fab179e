/** Puts a text on the clipboard; the answer tells whether it is there. */
export async function copyText(text: string): Promise<boolean> {
  try {
    await navigator.clipboard.writeText(text)
    return true
  } catch {
    return copyBySelection(text)
  }
}

/** For pages and web views without clipboard access: a hidden field, selected, and the browser's copy command. */
function copyBySelection(text: string): boolean {
  const field = document.createElement('textarea')
  const focused = document.activeElement
  field.value = text
  field.readOnly = true
  field.style.cssText = 'position:fixed;top:0;opacity:0'
  // While a dialog is open, everything outside the topmost one is out of reach, the field included.
  const host = [...document.querySelectorAll('dialog:modal')].at(-1) ?? document.body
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

/** Fails where the browser offers no reading, or the person refuses it. */
export async function readClipboardText(): Promise<string> {
  if (!navigator.clipboard?.readText) throw new Error('clipboard_read_not_supported')
  return navigator.clipboard.readText()
}
