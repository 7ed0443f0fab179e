/** Runs something once the picture that is being drawn can be seen; the answer calls it off. */
export function afterNextPaint(run: () => void): () => void {
  // The first frame shows the picture, the second one follows it.
  let frame = requestAnimationFrame(() => {
    frame = requestAnimationFrame(run)
  })
  return () => cancelAnimationFrame(frame)
}
