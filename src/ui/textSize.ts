const PROBE_LETTERS = 5
/** If fewer letters fit on a line, the text counts as large. */
const LARGE_TEXT_LETTERS = 17
/** In pixels, as `--container-page`. */
export const MAX_PAGE_WIDTH = 480

/**
 * Follows the user's text size. The browser's setting enlarges `rem`; the phone's enlarges only the rendered text, by
 * the factor `--text-zoom`. Multiply lengths that must grow with the text by it; divide font sizes that must not grow.
 * The attribute `data-large-text` is set if few characters fit on a line.
 */
export function watchTextSize() {
  const root = document.documentElement
  const probe = document.createElement('span')
  probe.ariaHidden = 'true'
  probe.className = 'text-probe'
  probe.textContent = '字'.repeat(PROBE_LETTERS)
  document.body.append(probe)

  const measure = () => {
    // The probe contains five letters of 1 rem, and is 5 rem high.
    const { width, height } = probe.getBoundingClientRect()
    if (!width || !height) return
    root.style.setProperty('--text-zoom', (width / height).toFixed(2))
    const lettersPerLine = (Math.min(innerWidth, MAX_PAGE_WIDTH) / width) * PROBE_LETTERS
    root.toggleAttribute('data-large-text', lettersPerLine < LARGE_TEXT_LETTERS)
  }
  new ResizeObserver(measure).observe(probe)
  addEventListener('resize', measure)
}

/** The `font-size` of text in a drawing, which ignores the user's text size. */
export const drawnSize = (pixels: number) => `calc(${pixels}px / var(--text-zoom))`
