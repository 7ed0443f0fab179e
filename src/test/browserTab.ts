/**
 * Simulates another browser tab: an iframe with its own memory, and the same storage. Imports the module at `moduleUrl`
 * there. `closeBrowserTabs` removes it.
 */
export async function openBrowserTab<Module>(moduleUrl: string) {
  const frame = document.createElement('iframe')
  document.body.append(frame)
  const window = frame.contentWindow as unknown as typeof globalThis
  const module: Module = await window.eval(`import(${JSON.stringify(moduleUrl)})`)
  return { window, module, remove: () => frame.remove() }
}

export function closeBrowserTabs() {
  for (const frame of document.querySelectorAll('iframe')) frame.remove()
}
