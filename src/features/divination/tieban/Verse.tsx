/** A poem of four lines, two per row if they fit. Wraps only between lines. */
export const Verse = ({ poem }: { poem: string }) => (
  <p className="font-display text-title leading-loose">
    {poem.split(/(?<=。)/).map((couplet) => (
      <span key={couplet} className="block">
        {couplet.split(/(?<=，)/).map((line) => (
          <span key={line} className="inline-block">
            {line}
          </span>
        ))}
      </span>
    ))}
  </p>
)
