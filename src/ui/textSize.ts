const LETTERS = 5
const FEW_LETTERS = 17
const PAGE_WIDTH = 480

/**
 * A person enlarges text in two ways: with the browser's setting `rem` grows, with the phone's the text alone. For what
 * must follow the text, `--text-zoom` says by how much it is drawn larger than its `font-size`, and `data-large-text`
 * marks a page whose lines have room for few characters. Drawings divide by the zoom and keep their size.
 */
export function watchTextSize() {
  const root = document.documentElement
  const probe = document.createElement('span')
  probe.ariaHidden = 'true'
  probe.className = 'text-probe'
  probe.textContent = '字'.repeat(LETTERS)
  document.body.append(probe)

  const measure = () => {
    // As many letters wide as it is `rem` high.
    const { width, height } = probe.getBoundingClientRect()
    if (!width || !height) return
    root.style.setProperty('--text-zoom', (width / height).toFixed(2))
    root.toggleAttribute('data-large-text', (Math.min(innerWidth, PAGE_WIDTH) / width) * LETTERS < FEW_LETTERS)
  }
  new ResizeObserver(measure).observe(probe)
  addEventListener('resize', measure)
}

/** The `font-size` of text that belongs to a drawing. */
export const drawnSize = (pixels: number) => `calc(${pixels}px / var(--text-zoom))`
