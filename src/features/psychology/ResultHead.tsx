type ResultHeadProps = {
  icon: string
  /** The CSS background of the icon. */
  background: string
  caption?: string
  title: string
  /** A second name of the result, such as the English one. */
  note?: string
}

/** The main result of a test, at the top of its result page. A long title wraps below the icon. */
export const ResultHead = ({ icon, background, caption, title, note }: ResultHeadProps) => (
  <section className="mt-6 flex flex-wrap items-center gap-5">
    <span
      aria-hidden
      className="grid size-[calc(5rem*var(--text-zoom))] flex-none place-items-center rounded-panel text-display"
      style={{ background }}
    >
      {icon}
    </span>
    <div>
      {caption && <p className="mb-2 text-label text-soft">{caption}</p>}
      <h2 className="text-balance font-display font-semibold text-display leading-tight">{title}</h2>
      {note && <p className="mt-1 font-display text-heading text-soft">{note}</p>}
    </div>
  </section>
)

/** A type's own colour at 28 % opacity (`47`), so that its icon stands out. */
export const getDimmedBackground = (color: string) => `linear-gradient(${color}47 0 0), var(--color-surface)`
