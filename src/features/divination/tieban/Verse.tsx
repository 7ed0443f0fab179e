/** Four lines of verse, two a row where there is room; a row never breaks within a line. */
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
