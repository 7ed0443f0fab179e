import { vi } from 'vitest'

/** Simulates the system's file picker: the next time that it would open, this file is chosen at once. */
export const chooseNextFile = (file: File) =>
  vi.spyOn(HTMLInputElement.prototype, 'click').mockImplementationOnce(function (this: HTMLInputElement) {
    const chosen = new DataTransfer()
    chosen.items.add(file)
    this.files = chosen.files
    this.dispatchEvent(new Event('change'))
  })
