/** Renders text without Markdown: each line is a paragraph, and blank lines become larger gaps. */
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
