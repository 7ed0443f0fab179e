/** A text without marks: each line is a paragraph, and an empty one parts what belongs together. */
export const PlainLines = ({ text }: { text: string }) => (
  <div className="markdown">
    {text.split(/\n\s*\n/).flatMap((part, partIndex) =>
      part.split('\n').map((line, index) => (
        <p key={`${partIndex}-${index}`} className={partIndex > 0 && index === 0 ? 'pt-4' : ''}>
          {line}
        </p>
      )),
    )}
  </div>
)
