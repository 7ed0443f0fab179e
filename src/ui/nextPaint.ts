/** Calls `run` after the next frame has been painted. Returns a function that cancels it. */
export function afterNextPaint(run: () => void): () => void {
  // The first callback runs before the next paint, the second one after it.
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(run)
  })
  return () => cancelAnimationFrame(frame)
}
